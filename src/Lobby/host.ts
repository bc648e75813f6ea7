/** What the lobby's windows may touch of it. A window that needs more says so in a type of its own, beside it. */
import type { BusyHost } from '../Public/dialogs/LoadingLayer.ts';
import type { ToastLayer } from '../Public/dialogs/ToastLayer.ts';

/** The message box, the busy overlay and the toast. */
export interface LobbyHost extends BusyHost {
  readonly m_pToastLayer: Pick<ToastLayer, 'ShowMsg'>;
}
