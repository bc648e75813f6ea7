import { HintList } from '../landlord3/logic/HintList.ts';

/** The hints of the two-player table: one list for the whole process. */
export const HintData = new HintList();
