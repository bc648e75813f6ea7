import { HintList } from '../landlord/logic/HintList.ts';

/** The hints of the two-player table: one list for the whole process. */
export const HintData = new HintList();
