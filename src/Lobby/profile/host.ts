/** What the profile page and its parts need of the lobby. */
import type { SettingLayer } from '../../Public/settings/SettingLayer.ts';
import type { LobbyHost } from '../host.ts';

export interface ProfileHost extends LobbyHost {
  reloadFlag: number;
  readonly m_pSetLayer: Pick<SettingLayer, 'ShowLayer'>;
  openShop(page: number): void;
  showSyncWXNode(show: boolean, closable: number): void;
}
