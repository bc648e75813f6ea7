/** A shared panel has no sounds of its own: its host plays the click. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { MSG_PLAY_CLICK_BTN } from '../../base/vocabulary/index.ts';

export const postClick = (data = 'justclock') => NotificationCenter.postNotification(MSG_PLAY_CLICK_BTN, data);
