/** The gold in the purse and in the safe box, and moving it between them. */
import {
  CMD_GP_AskGold,
  CMD_GP_TranGameGold,
  CMD_GP_TranGameGoldR,
  MDM_GP_LOGON,
  SUB_GP_ASK_GOLD,
  SUB_GP_TRAN_GAMEGOLD_NEW,
} from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { onVerified, refuse } from '../auxServer.ts';
import { on } from '../channel.ts';
import type { Service } from '../service.ts';

/** By their number on the wire. */
const SIDES = ['safeBox', 'gold'] as const;

export const service: Service = ({ accounts, roomUsers }) => ({
  aux: {
    // This one request has no room for a digest.
    [SUB_GP_ASK_GOLD]: on(CMD_GP_AskGold, ({ dwUserID, wKindID }, channel) => {
      // Side 0 is the safe box and 1 the purse. Any other number, like an unknown user, gives
      // undefined, while an amount of 0 is a proper answer.
      const lGold = accounts.byId(dwUserID)?.[SIDES[wKindID]];
      if (lGold === undefined) return refuse(channel, '查询失败，请重试');
      channel.send(MDM_GP_LOGON, SUB_GP_ASK_GOLD, new CMD_GP_AskGold({ dwUserID, wKindID, lGold }));
    }),

    [SUB_GP_TRAN_GAMEGOLD_NEW]: onVerified(accounts, CMD_GP_TranGameGold, ({ wKindID, wToKindID, lGold }, call) => {
      const { account } = call;
      const [from, to] = [SIDES[wKindID], SIDES[wToKindID]];
      // A negative amount would turn the direction round and pass by the check on gold at stake.
      if (!from || !to || from === to || lGold <= 0) return call.refuse('请输入正确的金额');
      // Only gold leaving the purse is held back during a hand; taking gold out of the box stays
      // possible.
      if (from === 'gold' && roomUsers.get(account.id)?.hasGoldAtStake) {
        return call.refuse('牌局还没有结束，不能存入金币');
      }
      // Both sides go into one booking: moving 300 into the box books gold -300 and safeBox +300.
      if (!accounts.book(account, { [from]: -lGold, [to]: lGold })) {
        return call.refuse(from === 'gold' ? '您携带的金币不足' : '保险箱中的金币不足');
      }
      // Read after the booking; the first total is the source's and the second the target's.
      const totals = new CMD_GP_TranGameGoldR({ wKindID, wToKindID, lGold1: account[from], lGold2: account[to] });
      call.reply(SUB_GP_TRAN_GAMEGOLD_NEW, totals);
    }),
  },
});
