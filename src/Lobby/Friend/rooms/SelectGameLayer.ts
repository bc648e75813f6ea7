/** The second step to a room with friends: the game. The lobby does the rest. */
import { NotificationCenter } from '../../../base/events/NotificationCenter.ts';
import { g_config } from '../../../base/global/class_config.ts';
import { KeyedSet } from '../../../base/util/keyed.ts';
import { OPENROOMMESSAGE } from '../../../base/vocabulary/index.ts';
import { ScrollView, Toggle } from '../../../engine/index.ts';
import { button, chip, label, list, type Press, pressable, radio, type } from '../../../Public/kit/index.ts';
import { ownDiamonds } from '../../../Public/ownDiamonds.ts';
import { creatableGames, openableKind, SOON, tableSceneOf } from '../../plaza/roomList.ts';
import { gameRow } from '../gameRow.ts';
import { between, FOOT, FriendPanel } from '../panel.ts';

/**
 * The choice lives in two public fields, the game and the guests, because the layer itself is what
 * `OnBtnOK` posts: whoever hears the message reads them from it.
 */
export class SelectGameLayer extends FriendPanel {
  protected override readonly sound = 'click';
  /** 0 while no game is chosen. */
  m_iSelectKindID = 0;
  /**
   * A copy of the ids, for `SetValue` may be handed the first step's own set, which that step
   * clears when it begins again.
   */
  readonly m_sSelectNumids = new KeyedSet<number>();

  private readonly m_pSVGameList = list('Games', between(160, -232)).need(ScrollView);
  private readonly m_pBtnOK = button('OK', {
    ...FOOT,
    x: 116,
    w: 220,
    text: '确定',
    sound: 'click',
    onClick: () => this.OnBtnOK(),
  });

  built() {
    return this.frame('SelectGameLayer', '和朋友开房', [
      label('Caption', { x: -218, y: 196, edge: 'top', align: 'left', size: type.label, text: '选择游戏' }),
      ownDiamonds({ x: 138, y: 196, edge: 'top' }),
      this.m_pSVGameList.node,
      this.cancelButton(),
      this.m_pBtnOK,
    ]);
  }

  /** Opens it for these guests. */
  SetValue(guests: Iterable<number>) {
    const { content } = this.m_pSVGameList;
    this.m_sSelectNumids.clear();
    for (const id of guests) this.m_sSelectNumids.add(id);
    for (const game of [...content.children]) game.destroy();
    // `reverse` turns the new array that `map` made, so the list behind `creatableGames` keeps its
    // order.
    for (const kind of creatableGames().map(openableKind).reverse()) {
      const hasTable = !!tableSceneOf(kind);
      // Compared at the time of the tap, so a second tap on the chosen game takes it back: with
      // 106 chosen, tapping 106 gives 0 and `OK` goes away.
      const press: Press = { sound: 'click', onClick: () => this.choose(kind === this.m_iSelectKindID ? 0 : kind) };
      const sign = hasTable
        ? radio('Chosen', { x: 190, ...press })
        : chip('Soon', { x: 160, look: 'ivory', text: SOON });
      const game = gameRow(kind, g_config.m_MapSelectGame.find(kind) ?? '', 0, [sign]);
      // A game without a table gets neither a press nor a radio, so it can be seen but not chosen.
      content.add(hasTable ? pressable(game, press) : game);
    }
    // Only after the rows are there, so that the reset reaches their radios as well as the field
    // and the button.
    this.choose(0);
    this.ShowLayer(true);
  }

  OnBtnOK() {
    // Posted with the choice still in place; the fields are reset by the next `SetValue`, not by
    // closing.
    NotificationCenter.postNotification(OPENROOMMESSAGE, this);
    this.close();
  }

  private choose(kind: number) {
    this.m_iSelectKindID = kind;
    this.m_pBtnOK.active = kind !== 0;
    // A row is recognised by its node's name, which has to be the kind as text. Rows with a chip
    // have no `Toggle` and are passed over.
    for (const game of this.m_pSVGameList.content.children)
      game.getComponentsBelow(Toggle)[0]?.setSilently(game.name === `${kind}`);
  }
}
