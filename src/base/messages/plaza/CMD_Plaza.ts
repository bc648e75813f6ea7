// The messages of the logon server and the aux server.
export * from './auxContest.ts';
export * from './auxPromotion.ts';
export { MDM_GP_AUXI } from './auxRequests.ts';
export * from './auxWealth.ts';
export * from './logon.ts';
