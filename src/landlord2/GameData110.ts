export { GameData } from '../landlord/GameData.ts';
