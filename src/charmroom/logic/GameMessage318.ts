// The charm room's scene messages. All else that it hears are frame messages.
export { CMD_S_StatusFree, CMD_S_StatusPlay } from '../../base/messages/frame/gameRecords.ts';
