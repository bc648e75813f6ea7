/*
 * Gives the lobby and the tables their settings page as m_pSetLayer, built when first read. The
 * page gets its message box, overlay and toast from the scene; the lobby adds a way to the
 * membership page.
 */
import { RELOAD_IF_LONG } from '../../base/frame/background.ts';
import { bindLater, type Component } from '../../engine/index.ts';
import type { LoadingLayer } from '../dialogs/LoadingLayer.ts';
import type { TipNode } from '../dialogs/TipScript.ts';
import type { TableScene } from '../table/index.ts';
import type { SettingsHost } from './host.ts';
import { settingsPrefab } from './page.ts';
import { SettingLayer } from './SettingLayer.ts';

interface Scene extends Component {
  m_pSetLayer: SettingLayer | null;
  m_pTIpNodeComponent: TipNode;
  m_pLoadingLayer: LoadingLayer;
}

interface Lobby extends Scene {
  m_pToastLayer: SettingsHost['toast'];
  reloadFlag: number;
  goShopLayer(): void;
}

/**
 * Box and overlay are read now, not when the page is built, so the scene must already have them.
 */
function bindPage(scene: Scene, own: Omit<SettingsHost, 'box' | 'overlay'>) {
  const host = { box: scene.m_pTIpNodeComponent, overlay: scene.m_pLoadingLayer, ...own };
  bindLater(scene, { m_pSetLayer: () => settingsPrefab(host).need(SettingLayer) });
}

export function inLobby(lobby: Lobby) {
  const toMembership = () => {
    lobby.reloadFlag = RELOAD_IF_LONG;
    lobby.goShopLayer();
  };
  bindPage(lobby, { toast: lobby.m_pToastLayer, toMembership });
}

/**
 * A table without 'settings' gets no page bound.
 */
export function atTable(table: TableScene) {
  if (table.has('settings')) bindPage(table, { toast: table.m_pTastLayer });
}
