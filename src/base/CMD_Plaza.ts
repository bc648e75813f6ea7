// The messages of the logon server and the aux server.
export * from './cmdPlaza/auxContest.ts';
export * from './cmdPlaza/auxPromotion.ts';
export { MDM_GP_AUXI } from './cmdPlaza/auxRequests.ts';
export * from './cmdPlaza/auxWealth.ts';
export * from './cmdPlaza/logon.ts';
