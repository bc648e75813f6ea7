/** What the settings page needs of the scene that carries it. */
import type { LoadingLayer } from '../dialogs/LoadingLayer.ts';
import type { TipNode } from '../dialogs/TipScript.ts';

export interface SettingsHost {
  readonly box: TipNode;
  readonly overlay: LoadingLayer;
  readonly toast: { ShowMsg(text: string): void };
  /** Opens the shop's membership page; only in the lobby. */
  readonly toMembership?: () => void;
}
