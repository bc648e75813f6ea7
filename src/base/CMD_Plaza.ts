// The messages of the logon server and the aux server.
export * from './cmd_plaza/aux_contest.ts';
export * from './cmd_plaza/aux_promotion.ts';
export { MDM_GP_AUXI } from './cmd_plaza/aux_requests.ts';
export * from './cmd_plaza/aux_wealth.ts';
export * from './cmd_plaza/logon.ts';
