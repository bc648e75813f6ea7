/** What only the two-player table says: its bids, the plays with pairs or wings, and the warnings. */
import type { OwnVoices } from '../landlord/AudioUtils.ts';
import { Audio_Type, CARD_TYPE, Opt_Type } from './logic/GameDefine110.ts';

export { AudioUtils } from '../landlord/AudioUtils.ts';

export const VOICES: OwnVoices = {
  folder: 'sound/landlord2',
  calls: {
    [Audio_Type.Audio_Card]: {
      [CARD_TYPE.CT_THREE_TAKE_TWO]: 'ac_1_7',
      [CARD_TYPE.CT_THREE_LINE_TAKE_ONE]: 'ac_1_10',
      [CARD_TYPE.CT_THREE_LINE_TAKE_TWO]: 'ac_1_10',
    },
    [Audio_Type.Opt_Card]: {
      [Opt_Type.Opt_Jiao]: 'ac_3_1',
      [Opt_Type.Opt_BuJiao]: 'ac_3_2',
      [Opt_Type.Opt_Qiang]: 'ac_3_3',
      [Opt_Type.Opt_BuQiang]: 'ac_3_4',
    },
    [Audio_Type.Audio_Warn]: { 1: 'ac_5_1', 2: 'ac_5_2' },
  },
};
