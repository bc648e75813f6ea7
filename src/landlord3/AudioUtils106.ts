/** What only the three-player table says: its bids. */
import type { OwnVoices } from '../landlord/AudioUtils.ts';
import { Audio_Type } from './logic/GameDefine106.ts';

export { AudioUtils } from '../landlord/AudioUtils.ts';

export const VOICES: OwnVoices = {
  folder: 'sound/landlord3',
  calls: { [Audio_Type.Opt_Card]: Array.from({ length: 8 }, (_, bid) => `ac_3_${bid + 1}`) },
};
