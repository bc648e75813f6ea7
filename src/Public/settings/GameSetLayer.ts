/** A table's three switches: card counter, blessing button, and voice messages that play by themselves. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { MSG_HIDE_BLESS_UPDATE, MSG_HIDE_JPQ_UPDATE } from '../../base/vocabulary/index.ts';
import { bind, type Node, node, Toggle } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { listRow, note, onOff } from '../kit/index.ts';
import type { SettingsHost } from './host.ts';
import { COLUMN, line, PANEL } from './rows.ts';

/**
 * Only '1' counts as on; a missing or different value reads as off.
 */
const isSet = (key: string) => g_the_global_data.get_config_value(key) === '1';
const isMember = () => g_the_global_data.getVIPLevel() !== 0;

export class GameSetLayer extends SlideLayer {
  host!: SettingsHost;
  m_pHideJPQ!: Toggle;
  m_pHideBless!: Toggle;
  autoPlay!: Toggle;
  autoPlayRow!: Node;

  /**
   * Opening fills the switches from the stored values, and closing writes them back. In between, a
   * flipped switch changes nothing stored.
   */
  override ShowLayer(show: boolean) {
    super.ShowLayer(show);
    if (show) this.showStored();
    else this.store();
  }

  /**
   * The switch has already flipped when this runs, so for a player without membership it is put
   * back, silently in order not to set off another change.
   */
  onAutoPlay() {
    if (isMember()) return;
    this.autoPlay.setSilently(false);
    this.host.box.notice('只有会员才能使用该功能');
  }

  private showStored() {
    this.m_pHideJPQ.setSilently(isSet('hideJPQ'));
    this.m_pHideBless.setSilently(isSet('hideBless'));
    // A stored '1' is shown as off to a player who is no member, and closing the panel then stores
    // '0'.
    this.autoPlay.setSilently(isSet('autoRecord') && isMember());
    // Hides only the row. The switch behind it is still filled and stored.
    this.autoPlayRow.active = !isWeChatGame();
  }

  private store() {
    const switches = { hideJPQ: this.m_pHideJPQ, hideBless: this.m_pHideBless, autoRecord: this.autoPlay };
    for (const [key, { checked }] of Object.entries(switches))
      g_the_global_data.set_config_value(key, checked ? '1' : '0');
    // Sent after all three values are written, so a listener that reads the settings finds the new
    // ones. Both go out on every closing, even when nothing was changed.
    NotificationCenter.postNotification(MSG_HIDE_JPQ_UPDATE);
    NotificationCenter.postNotification(MSG_HIDE_BLESS_UPDATE);
  }
}

export function gameSetPrefab(host: SettingsHost) {
  const layer = new GameSetLayer();
  // `place` counts rows from the top: 0, 1 and 2 give y = 164, 56 and -52. At a height of 96 that
  // leaves a gap of 12 between rows.
  const row = (name: string, place: number, sign: string, text: string, hint: string, onChange?: () => void) =>
    listRow(name, { y: 164 - 108 * place, w: COLUMN, h: 96 }, [
      line('Line', { y: 16, sign, text }, []),
      note('Hint', { x: 62 - COLUMN / 2, y: -20, align: 'left', text: hint }),
      onOff('Switch', { x: COLUMN / 2 - 62, sound: 'click', onChange }),
    ]);
  const tree = slidePanel('gameSetLayer', { w: PANEL, title: '界面显示', order: 10 }, [
    node('Rows', { edge: 'top' }, [
      row('jipaiqi', 0, 'counter', '隐藏记牌器', '斗地主牌桌上不显示记牌器'),
      row('bless', 1, 'blessing', '隐藏祈福', '牌桌上不显示祈福按钮'),
      row('record', 2, 'voice', '自动播放语音', '收到语音立即播放，会员专享', () => layer.onAutoPlay()),
    ]),
  ]);
  // The paths name the row as well, because each of the three rows has a child called 'Switch'.
  return bind(tree, layer, (at) => ({
    host,
    m_pHideJPQ: at('jipaiqi/Switch', Toggle),
    m_pHideBless: at('bless/Switch', Toggle),
    autoPlay: at('record/Switch', Toggle),
    autoPlayRow: at('record'),
  }));
}
