/** A head at a landlord table. */
import { SeatHead } from '../Public/table/SeatHead.ts';

export class HeadNodeUI extends SeatHead {
  static override id = 'HeadNodeUI';
}
