/** The More menu: help, recommendations, rules, download and update. */
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { Button, bind, bindLater, type Children, column, Label, type Node, sprite } from '../../engine/index.ts';
import { SlideLayer, slidePanel } from '../../Public/dialogs/SlideLayer.ts';
import { hintDot, label, lineMark, listRow, note, palette, pressable, type } from '../../Public/kit/index.ts';
import { isAndroid, isWeChatGame } from '../../platform/index.ts';
import { COLUMN, downloadPanel, gameListPanel, helpPanel, type InfoHost, type InfoPanel, PANEL } from './infoPanels.ts';

/**
 * The two panels that the lobby owns itself. The other three belong to the menu and are made from
 * infoPanels.
 */
interface MoreHost extends InfoHost {
  readonly m_pGameRuleLayer: { Show(): void };
  readonly m_pUpdateLayer: { ShowLayer(mode: number): void };
}

/**
 * A click on a row reaches OnClick with the row's data, which picks the deed from entries. The
 * fields are filled by morePrefab, so a MoreLayer made without it cannot be shown.
 */
export class MoreLayer extends SlideLayer {
  static override id = 'MoreLayer';

  lobby!: MoreHost;
  m_pTextVersion!: Label;
  m_pRedHintNode!: Node;
  m_pBntUpdate!: Button;
  /**
   * These three are only declared, which creates no property: bindLater supplies them in
   * morePrefab.
   */
  declare m_pHelpLayer: InfoPanel;
  declare m_pGameListLayer: InfoPanel;
  declare m_pDownLoadLayer: InfoPanel;

  /**
   * Each deed looks up its panel when clicked. That matters because lobby and the panels are bound
   * after the constructor has run. The keys must match the data given to the rows in morePrefab.
   */
  private readonly entries: Partial<Record<string, () => void>> = {
    help: () => this.m_pHelpLayer.Show(),
    list: () => this.m_pGameListLayer.Show(),
    rule: () => this.lobby.m_pGameRuleLayer.Show(),
    download: () => this.m_pDownLoadLayer.Show(),
    update: () => this.lobby.m_pUpdateLayer.ShowLayer(data.m_bMustUpdate ? 1 : 0),
  };

  Show() {
    const isNew = data.m_bHasNewVersion;
    this.m_pTextVersion.text = isNew ? `更新版本(${data._str_app_server_version})` : `最新版本(${data.get_version()})`;
    // Elsewhere the host brings the new version by itself.
    this.m_pRedHintNode.active = this.m_pBntUpdate.enabled = isNew && isAndroid();
    this.ShowLayer(true);
  }

  /**
   * An entry without a deed is ignored.
   */
  OnClick(_event: Button | null, entry: string) {
    this.entries[entry]?.();
  }
}

export function morePrefab(lobby: MoreHost) {
  const menu = new MoreLayer();
  // Here data is the row's own key and hides the imported global data. It names both the picture
  // and the deed. Offsets count from the middle of the row: with COLUMN at 424, the icon stands at
  // 50 - 212 = -162.
  const entry = (name: string, data: string, text: string, more: Children = []) =>
    pressable(
      listRow(name, { w: COLUMN, h: 88 }, [
        sprite('Icon', { picture: `daily/${data}`, x: 50 - COLUMN / 2, w: 56, h: 56 }),
        label('Label', { x: 96 - COLUMN / 2, align: 'left', size: type.label, text }),
        lineMark('Arrow', { mark: 'next', x: COLUMN / 2 - 28, size: 22, color: palette.inkSoft }),
        more,
      ]),
      { data, sound: 'button', onClick: menu.OnClick.bind(menu) },
    );
  const tree = slidePanel('MoreLayer', { w: PANEL, title: '更多', order: 60 }, [
    column('Entries', { y: 208, w: COLUMN, anchor: [0.5, 1], gap: 12, edge: 'top' }, [
      entry('BtnHelpBg', 'help', '寻求帮助'),
      entry('BtnListBg', 'list', '游戏推荐'),
      entry('BtnRuleBg', 'rule', '游戏规则'),
      !isWeChatGame() && entry('BtnDownBg', 'download', '下载地址'),
      entry('BtnUpdateBg', 'update', '检查更新', [
        note('TextVersion', { x: COLUMN / 2 - 50, align: 'right' }),
        hintDot('RedHint', { x: 76 - COLUMN / 2, y: 24 }),
      ]),
    ]),
  ]);
  bind(tree, menu, (at) => ({
    lobby,
    m_pTextVersion: at('TextVersion', Label),
    m_pRedHintNode: at('RedHint'),
    m_pBntUpdate: at('BtnUpdateBg', Button),
  }));
  // Handed over as makers, so that morePrefab itself builds none of the three panels.
  bindLater(menu, {
    m_pHelpLayer: () => helpPanel(lobby),
    m_pGameListLayer: () => gameListPanel(lobby),
    m_pDownLoadLayer: () => downloadPanel(lobby),
  });
  return tree;
}
