export { HeadNodeUI } from '../landlord/HeadNodeUI.ts';
