/** The user card: somebody's standing, and the eight items to throw at them. The room checks, pays and throws. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { addObservers, removeObservers } from '../base/events/observers.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { convert_gold_tostring2 } from '../base/text/moneyText.ts';
import * as Words from '../base/vocabulary/index.ts';
import { bind, Component, finder, Label, type Node, node, sprite, Toggle } from '../engine/index.ts';
import { CharmHead, nameLine, portrait, withCharmHead } from '../Public/charm/CharmHead.ts';
import type { struct_user_data } from '../Public/charm/charmUser.ts';
import { BROWN, goldInk } from '../Public/charm/inks.ts';
import { closingDialog } from '../Public/charm/surfaces.ts';
import * as kit from '../Public/kit/index.ts';
import type { PresentRequest } from '../Public/table/index.ts';
import { charmPill } from './heads.ts';

/**
 * Read by both throwItem and the label beside the checkbox, so the number shown and the number
 * sent agree.
 */
const BURST = 5;
const { palette, material, type } = kit;

/** What raises above what lowers, and in each line the dear before the cheap. */
const TILES = [...Words.CHARM_PROPS].sort((a, b) => Math.sign(b.charm) - Math.sign(a.charm) || a.item - b.item);

/**
 * ShowLayer sets whom the card is about, and a tap on a tile calls throwItem, which posts a
 * request for that user and closes the card. While enabled, the card follows the player's purse
 * and stock through notifications.
 */
export class CharmUserInfoLayer extends Component {
  head!: CharmHead;
  m_pDiamondTxt!: Label;
  m_pGoldTxt!: Label;
  m_pToggWuLian!: Toggle;
  /** In the order of `TILES`. */
  m_pPropNode: Node[] = [];

  /**
   * One table for both adding and removing, so that onDisable takes off exactly what onEnable put
   * on. The methods are listed unbound, so the component is handed over along with them.
   */
  private readonly observers = {
    [Words.MSG_UPDATE_SELF_DIAMOND]: this.showPurse,
    [Words.MSG_UPDATE_SELF_GOLD]: this.showPurse,
    [Words.MSG_UPDATE_SELF_PROPS]: this.update_self_charmprops,
  };

  /**
   * Notices posted while the card was disabled did not reach it, so the purse and the stock are
   * read anew each time.
   */
  override onEnable() {
    addObservers(this, this.observers);
    this.showPurse();
    this.update_self_charmprops();
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  /**
   * throwItem takes its target from the head set here, so this must run before an item can be
   * thrown.
   */
  ShowLayer(show: boolean, user: struct_user_data) {
    this.node.active = show;
    this.head.SetValue(user);
  }

  /**
   * Sends one request with a count of 1 or 5, not five requests. The card closes at once, without
   * waiting for an outcome.
   */
  throwItem(item: number) {
    const m_nSendTimes = this.m_pToggWuLian.checked ? BURST : 1;
    const request: PresentRequest = { m_iNumID: this.head.user.m_NumId, m_nSelIndex: item, m_nSendTimes };
    NotificationCenter.postNotification(Words.GAMECHARMPROPSEND, request);
    this.node.active = false;
  }

  private showPurse() {
    this.m_pDiamondTxt.text = g_the_global_data.get_self_diamond();
    this.m_pGoldTxt.text = convert_gold_tostring2(g_the_global_data.get_self_gold());
  }

  /**
   * Tile i belongs to TILES[i], so both lists must keep the same order. A stock of -1 shows the
   * price; any other value, 0 included, shows the number owned. Both labels sit at the same place,
   * so just one of them may be active.
   */
  private update_self_charmprops() {
    for (const [i, tile] of this.m_pPropNode.entries()) {
      const at = finder(tile);
      const stock = g_the_global_data.getPropCntEndTimeByID(TILES[i].item);
      at('HasTxt', Label).text = `已拥有: ${stock}`;
      at('HasTxt').active = stock !== -1;
      at('Price').active = stock === -1;
    }
  }
}

/**
 * Tiles stand four to a line: the sixth has i = 5 and so x -83 and y -98, the second place in the
 * lower line. A plus sign is written only for a gain, as a negative number brings its own sign.
 */
function tile({ item, name, picture, currency, price, charm }: Words.CharmProp, i: number, card: CharmUserInfoLayer) {
  const look = charm > 0 ? 'lacquer' : 'leaf';
  const color = charm > 0 ? palette.lacquer : material.leaf.base;
  const place = { x: ((i % 4) - 1.5) * 166, y: i < 4 ? 50 : -98, w: 158, h: 142 };
  const made = kit.piece(`Item${item}`, place, [
    kit.patch('Wall', { y: 23, w: 146, h: 84, color: material[look].light, opacity: 70 }),
    sprite('Picture', { picture, x: -37, y: 23, scale: 0.9 }),
    kit.label('Title', { x: 34, y: 43, text: name }),
    kit.figures('Change', { x: 34, y: 9, size: 22, text: charm > 0 ? `+${charm}` : charm, color }),
    kit.amount('Price', { y: -39, money: currency === 'gold' ? 'coin' : 'diamond', text: price }),
    kit.label('HasTxt', { y: -39, color: palette.jade }),
  ]);
  return kit.pressable(made, { sound: 'scene', onClick: () => card.throwItem(item) });
}

/**
 * A rank from 1 to LAST_RANK is shown as it is; 0 and anything larger read as 500+.
 */
const rankText = (rank: number) => `当前排名 ${rank >= 1 && rank <= Words.LAST_RANK ? rank : '500+'}`;

export function userCardPrefab() {
  // The tiles' click handlers need the card, so it comes before them; bind attaches it to the tree
  // at the end.
  const card = new CharmUserInfoLayer();
  const tiles = TILES.map((prop, i) => tile(prop, i, card));
  const user = node('User', { y: 180 }, [
    portrait({ x: -282, size: 84, online: true }),
    nameLine({ x: -224, y: 22, size: type.label }),
    charmPill({ x: -226, y: -20, w: 170, size: type.label }),
    kit.label('Rank', { x: 322, y: -20, align: 'right', size: type.label, color: palette.plum }),
  ]);
  const onClose = () => (card.node.active = false);
  const tree = closingDialog(
    'CharmUserInfoLayer',
    { w: 720, h: 540, order: 80, title: '魅力道具', sound: 'scene', onClose },
    [
      withCharmHead(user, { nameWidth: 420, memberColor: BROWN, ink: goldInk, rankText }),
      kit.well('Tray', { y: -22, w: 676, h: 304 }),
      tiles,
      kit.counter('Diamonds', { x: -244, y: -206, w: 160, money: 'diamond' }),
      kit.counter('Gold', { x: -66, y: -206 }),
      kit.checkbox('Burst', { x: 176, y: -206, text: '连发', size: type.label, sound: 'scene' }),
      kit.note('Times', { x: 290, y: -207, text: `× ${BURST}`, size: type.label }),
    ],
  );
  // The tiles are handed over as the array built above, which keeps them in the order that
  // update_self_charmprops relies on.
  return bind(tree, card, (at) => ({
    head: at('User', CharmHead),
    m_pDiamondTxt: at('Diamonds/Label', Label),
    m_pGoldTxt: at('Gold/Label', Label),
    m_pToggWuLian: at('Burst', Toggle),
    m_pPropNode: tiles,
  }));
}
