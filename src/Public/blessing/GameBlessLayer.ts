/** The blessing button that can be dragged, its panel, and what a blessing shows on the screen and at a seat. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { state } from '../../base/global/state.ts';
import { get_config_value } from '../../base/global/store.ts';
import { PlayEffect } from '../../base/util/PlayEffect.ts';
import { BLESSINGS, MOST_BLESSINGS } from '../../base/vocabulary/blessings.ts';
import { MSG_HIDE_BLESS_UPDATE, MSG_PLAY_CLICK_BTN, MSG_SHOW_TOOLBAR } from '../../base/vocabulary/index.ts';
import {
  animation,
  Button,
  bind,
  type Children,
  type Clip,
  ClipPlayer,
  Component,
  Label,
  type Node,
  node,
  type Point,
  sprite,
} from '../../engine/index.ts';
import { amount, dialog, fadeIn, figures, note, roundButton, shade, type, well } from '../kit/index.ts';
import { type Place, TABLE_BUTTON, type TableScene } from '../table/index.ts';
import { holdHint, Movable } from '../table/Movable.ts';
import { DIAMONDS } from '../table/purses.ts';
import { BlessingCard, blessingCard } from './BlessingCard.ts';
import { blessed, ceremony, praying } from './clips.ts';

/**
 * Multiplied by 1, 2, 3 and so on along the cards, so three cards get 0.025, 0.05 and 0.075.
 */
const TURN_SECONDS = 0.025;

/**
 * A tap on the knob opens the panel with a count of 1, the steppers change that count for all
 * cards, and a card's button spends it through the table. A ceremony then plays over the screen,
 * followed by a stamp at the user's own seat. `setParentComponent` has to come before any of this,
 * as `open` and `take` use the table without a check.
 */
export class GameBlessLayer extends Component {
  moveNode!: Movable;
  bgNode!: Node;
  cards!: BlessingCard[];
  addBtn!: Button;
  decBtn!: Button;
  txtUseCnt!: Label;
  txtDiamond!: Label;

  private m_pParentComponent!: TableScene;
  private count = 1;
  /**
   * Where the user's own stamp goes once the ceremony ends. Without a call of
   * `setSelfUseAniPosition` it would appear at the origin.
   */
  private useAniPosition: Point = { x: 0, y: 0 };
  private useAniSelfView = 0;

  private readonly events = { [MSG_HIDE_BLESS_UPDATE]: () => this.checkShow() };

  /**
   * The keys are the `data` strings of the buttons. The `n`th blessing takes the `n`th card, so
   * both lists have to keep one order.
   */
  private readonly commands: Partial<Record<string, () => void>> = {
    open: () => this.open(),
    close: () => this.close(),
    add: () => this.change(1),
    dec: () => this.change(-1),
    ...Object.fromEntries(BLESSINGS.map(({ stem }, n) => [`use${stem}`, () => this.take(this.cards[n])])),
  };

  setParentComponent(table: TableScene) {
    this.m_pParentComponent = table;
    this.checkShow();
  }

  override onEnable() {
    addObservers(this, this.events);
  }

  override onDisable() {
    removeObservers(this, this.events);
  }

  /**
   * Only the value '1' hides the button, so a setting that was never made leaves it visible. The
   * knob is hidden and not the layer, because a disabled layer drops its observers and would miss
   * the message that brings the button back.
   */
  checkShow() {
    this.moveNode.node.active = get_config_value('hideBless') !== '1';
  }

  /**
   * Each kind of game has its own key, such as `blessPos106`. It is set first, so that `restore`
   * works with the place for this kind.
   */
  setGameIdAndPos(kind: number) {
    this.moveNode.key = `blessPos${kind}`;
    this.moveNode.restore();
  }

  setSelfUseAniPosition(at: Point, view: number) {
    this.useAniPosition = at;
    this.useAniSelfView = view;
  }

  /**
   * The view is part of the node's name, so several seats can pray at once, while a second call
   * for one seat replaces the first.
   */
  showPlayerBlessing(_userId: number, view: number, at: Point) {
    this.play(`Praying${view}`, praying).node.position = this.node.toLocal(at);
  }

  showBlessingFinishAni(view: number, at: Point) {
    this.play(`Blessed${view}`, blessed).node.position = this.node.toLocal(at);
  }

  onClick(_event: unknown, data: string) {
    this.commands[data]?.();
  }

  private open() {
    // The knob is both a button and movable, and a drag must not open the panel when it is let go.
    if (this.moveNode.wasMoved) return;
    NotificationCenter.postNotification(MSG_PLAY_CLICK_BTN, 'open');
    this.bgNode.active = true;
    // Lettering all cards at once would overrun a frame, so they take turns while the panel fades in.
    for (const [turn, card] of this.cards.entries()) fadeIn(card.node, TURN_SECONDS, (turn + 1) * TURN_SECONDS);
    this.txtDiamond.text = DIAMONDS.holds();
    // Each opening starts again from 1, whatever was chosen before. This also fills in the cards'
    // texts.
    this.setOperateView(1);
    this.m_pParentComponent.send_open_blessing();
  }

  private close() {
    NotificationCenter.postNotification(MSG_PLAY_CLICK_BTN, 'close');
    this.bgNode.active = false;
  }

  /**
   * There is no range check here: `setOperateView` disables the stepper at either end, which keeps
   * the count between 1 and `MOST_BLESSINGS`.
   */
  private change(by: number) {
    for (const card of this.cards) card.flash();
    this.setOperateView(this.count + by);
  }

  private setOperateView(count: number) {
    // The number goes into the field and onto the label in one step, so the two cannot differ.
    this.txtUseCnt.text = this.count = count;
    this.addBtn.enabled = count < MOST_BLESSINGS;
    this.decBtn.enabled = count > 1;
    for (const card of this.cards) card.showCount(count);
  }

  /**
   * The order matters: the purse is checked first, then the item is requested, and only then does
   * the panel close and the show begin. Whichever step fails leaves the panel open.
   */
  private take(card: BlessingCard) {
    const { blessing } = card;
    const table = this.m_pParentComponent;
    // Only the part that the stock does not cover has to be paid. With 2 held and 3 chosen at a
    // price of 10, the purse needs 10 diamonds.
    if (card.costOf(this.count) > DIAMONDS.holds()) return table.m_pTIpNodeComponent.notice(DIAMONDS.tooLittle);
    // A watcher's blessing is for show.
    if (!table.is_look_mode() && !table.send_deduct_item(blessing.item, this.count)) return;
    // Hidden directly and not through `close`, which would also post the click message for
    // 'close'.
    this.bgNode.active = false;
    PlayEffect(`sound/Blessings/${blessing.stem}`, state._float_effects_volume);
    // The shade does not block, so the table below can still be used during the ceremony.
    this.play('Ceremony', ceremony(blessing), [shade('Shade', { opacity: 170, block: false })], () => {
      // Their seat is another's.
      if (!table.is_look_mode()) this.showBlessingFinishAni(this.useAniSelfView, this.useAniPosition);
      // Posted for watchers too, once the ceremony has ended.
      NotificationCenter.postNotification(MSG_SHOW_TOOLBAR);
    });
  }

  /** On a node that lasts as long as the clip, and takes the place of one of its name. */
  private play(name: string, clip: Clip, behind: Children = [], then?: () => void) {
    this.node.child(name)?.destroy();
    const player = this.node.add(animation(name, { clips: [clip], isolated: true }, behind)).need(ClipPlayer);
    // The node goes before `then` runs, so `then` may start another clip without this one still
    // lying there.
    player.onEnd = () => {
      player.node.destroy();
      then?.();
    };
    player.play();
    // Callers use the returned player to put its node at a seat.
    return player;
  }
}

/**
 * The layer comes first because the click handlers refer to it, and its members are filled in by
 * the `bind` at the end. The cards stand at steps of 230 around the second one, so a list of three
 * is centred.
 */
export function blessPrefab(place: Place) {
  const layer = new GameBlessLayer();
  const onClick: Button['onClick'] = (event, data) => layer.onClick(event, data);
  const knob = sprite('Move', { ...place, picture: 'panels/blessing', w: TABLE_BUTTON, h: TABLE_BUTTON }, [
    holdHint({ y: -42 }),
  ]);
  const stepper = { kind: 'secondary', size: 52, y: -2, sound: 'button', onClick } as const;
  const tree = node('GameBlessLayer', { order: 62 }, [
    bind(bind(knob, Button, { data: 'open', onClick }), Movable),
    dialog(
      'Bg',
      { w: 740, h: 520, title: '祈福', active: false, order: 1, onClose: (event) => onClick(event, 'close') },
      [
        BLESSINGS.map((blessing, n) => blessingCard(blessing, (n - 1) * 230, onClick)),
        amount('Diamonds', { x: -330, y: -190, anchor: [0, 0.5], money: 'diamond', size: type.label }),
        node('Count', { x: -24, y: -190 }, [
          well('Well', { w: 150, h: 44 }, [figures('Num')]),
          roundButton('Dec', { ...stepper, x: -76, mark: 'minus', data: 'dec' }),
          roundButton('Add', { ...stepper, x: 76, mark: 'plus', data: 'add' }),
        ]),
        note('Notice', { x: 338, y: -190, align: 'right', text: '仅供娱乐，不对游戏产生影响' }),
      ],
    ),
  ]);
  // The cards are collected from the tree, where they were made in the order of `BLESSINGS`. The
  // commands rely on that order.
  return bind(tree, layer, (at) => ({
    moveNode: at('Move', Movable),
    bgNode: at('Bg'),
    cards: tree.getComponentsBelow(BlessingCard),
    addBtn: at('Add', Button),
    decBtn: at('Dec', Button),
    txtUseCnt: at('Num', Label),
    txtDiamond: at('Diamonds/Label', Label),
  }));
}
