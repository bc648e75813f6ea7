/** The player card's page of charm props. It only asks: the table checks, pays and throws. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import {
  CHARM_PROPS,
  type CharmProp,
  GAMEPROPSEND,
  GAMEPROPSENDALL,
  MSG_UPDATE_SELF_PROPS,
  SCENE_ROOM,
} from '../../base/vocabulary/index.ts';
import { Button, bind, Component, finder, Label, node, sprite, Toggle } from '../../engine/index.ts';
import { button, checkbox, figures, label, material, note, palette, type } from '../kit/index.ts';
import type { PresentRequest } from '../table/props.ts';
import { GiftChoice, giftSlots } from './slots.ts';

const BURST = 5;
const EVERYBODY = 0;

export class GamePropLayer extends Component {
  choice!: GiftChoice;
  /** None where gifts are plain: free, single and without charm. */
  m_pToggWuLianFa: Toggle | undefined;
  private m_pSrc = { m_iNumid: 0 };

  /** The card, whose user is the target. */
  SetSourcePtr(card: { m_iNumid: number }) {
    // The card itself is kept, not its number, so a click reads the user whom the card shows at
    // that moment.
    this.m_pSrc = card;
  }

  /** Each time that the card turns to this page. */
  init() {
    // The first prop is chosen and the burst switched off, so that neither choice carries over
    // from the card's last use.
    this.choice.choose(0);
    if (this.m_pToggWuLianFa) this.m_pToggWuLianFa.checked = false;
    // In the lobby there is no table to throw them.
    for (const key of this.choice.sendButtons)
      key.need(Button).enabled = g_the_global_data.get_curr_scene() !== SCENE_ROOM;
    // Changes are observed only while the page is enabled, so the counts are read anew here.
    this.update_self_charmprops();
  }

  override onEnable() {
    NotificationCenter.addObserver(MSG_UPDATE_SELF_PROPS, this, this.update_self_charmprops);
  }

  override onDisable() {
    NotificationCenter.removeObserver(MSG_UPDATE_SELF_PROPS, this);
  }

  /**
   * Shows in each slot either how many the player owns or the price. Slot i belongs to
   * CHARM_PROPS[i], since the prefab builds the slots in that order.
   */
  update_self_charmprops() {
    // A missing toggle marks the plain page, whose slots have none of the nodes looked up below.
    if (!this.m_pToggWuLianFa) return;
    for (const [i, { item }] of CHARM_PROPS.entries()) {
      const at = finder(this.choice.slots[i].node);
      const count = g_the_global_data.getPropCntEndTimeByID(item);
      at('HasTxt', Label).text = `已拥有: ${count}`;
      at('HasTxt').active = count !== -1;
      // Only a count of -1 shows the price; a count of 0 still shows as owned. Both stand on the
      // same line of the slot, so one must be off.
      at('diamond').active = at('DiaTxt').active = count === -1;
    }
  }

  /**
   * Both send buttons end here, and data tells them apart. With no prop chosen nothing is posted.
   * The request names the prop by its item, not by its place in the list, and the burst applies to
   * the whole table as well as to one user.
   */
  onClickBtn(_sender: unknown, data: string) {
    const prop = CHARM_PROPS[this.choice.index];
    if (!prop) return;
    const toAll = data === 'OnClickSendAll';
    const request: PresentRequest = {
      m_iNumID: toAll ? EVERYBODY : this.m_pSrc.m_iNumid,
      m_nSelIndex: prop.item,
      m_nSendTimes: this.m_pToggWuLianFa?.checked ? BURST : 1,
    };
    NotificationCenter.postNotification(toAll ? GAMEPROPSENDALL : GAMEPROPSEND, request);
  }
}

/**
 * The price icon is called diamond even when it shows a coin, because update_self_charmprops finds
 * it by that name.
 */
function propSlot({ name, picture, currency, price, charm }: CharmProp) {
  const line = { x: -24, align: 'left', size: type.small } as const;
  const color = charm > 0 ? palette.lacquer : material.leaf.base;
  return [
    sprite('Picture', { picture, x: -61, w: 60, h: 60 }),
    label('Name', { ...line, text: name, y: 23, size: type.body }),
    note('Caption', { ...line, text: '魅力值', y: 0 }),
    figures('Charm', { ...line, text: charm > 0 ? `+${charm}` : charm, x: 33, y: 0, color }),
    sprite('diamond', { picture: currency === 'gold' ? 'ui/coin' : 'ui/diamond', x: -14, y: -22, w: 20, h: 20 }),
    figures('DiaTxt', { ...line, text: price, x: 0, y: -22 }),
    note('HasTxt', { ...line, y: -22, color: palette.jade, weight: 700 }),
  ];
}

const plainSlot = ({ name, picture }: CharmProp) => [
  sprite('Picture', { picture, x: -50, w: 64, h: 64 }),
  label('Name', { text: name, x: 30, size: type.label }),
];

/** 400 x 400, for ivory. Plain gifts show neither price nor charm, and go one by one. */
export function gamePropPrefab(arePlain = false) {
  // The page is made before its tree because the buttons' onClick needs it; bind then joins this
  // same instance to the tree.
  const page = new GamePropLayer();
  const onClick: Button['onClick'] = (sender, data) => page.onClickBtn(sender, data);
  const send = { y: -172, w: 126, h: 62, size: type.label, sound: 'click', onClick } as const;
  // The pair moves right to leave room for the burst checkbox: the centres are at 3 and 137 with
  // it, and at -67 and 67 without. At a width of 126 that leaves a gap of 8.
  const middle = arePlain ? 0 : 70;
  const buttons = [
    button('ButtonSendAll', { ...send, x: middle - 67, text: '全桌', kind: 'secondary', data: 'OnClickSendAll' }),
    button('ButtonSend', { ...send, x: middle + 67, text: '使用', data: 'OnClickSend' }),
  ];
  const tree = node('GamePropLayer', { w: 400, h: 400 }, [
    giftSlots({ y: 34, slotHeight: 79 }, CHARM_PROPS.map(arePlain ? plainSlot : propSlot), buttons),
    !arePlain && checkbox('WuLianFa', { text: '五连发', x: -182, y: -169, sound: 'button' }),
    buttons,
  ]);
  return bind(tree, page, (at) => ({
    choice: at('Slots', GiftChoice),
    m_pToggWuLianFa: arePlain ? undefined : at('WuLianFa', Toggle),
  }));
}
