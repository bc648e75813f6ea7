/** A landlord series' bill as a text: the names and totals go by chair. */
export { billText as landlordBillText, signed } from '../Public/bill/billText.ts';
