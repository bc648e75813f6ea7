/** What the events of a hand look and sound like: the played tile and its flight, calls, scores and fans. */
import { act, Component, ease, inBackground, type Node, onApp, type Sprite } from '../engine/index.ts';
import { isFriendRoom } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils.ts';
import type { CVLMJScene } from './CVLMJScene.ts';
import { GetFanTypeRes } from './common/fanPictures.ts';
import { AT_AKONG, AT_BKONG, AT_HU, AT_MKONG, AT_MTING, AT_PENG, AT_TING } from './common/GameData.ts';
import { type CMD_S_GameEnd2, EndTYPE } from './common/GameMessage.ts';
import { GET_MAH_TYPE, GET_MAH_VALUE, INVALID_MAH, IS_VALID_MAH } from './MJDef.ts';
import type { PlayerUI } from './PlayerUI.ts';
import { MELD_PLACES, type PlayMahUI } from './PlayMahUI.ts';
import { DRAWN_SLOT } from './slots.ts';
import { showTile } from './TileRow.ts';

type Pictures = Partial<Record<number, string>>;
const CLAIMS: Pictures = { [AT_PENG]: 'peng', [AT_MKONG]: 'gang', [AT_AKONG]: 'gang', [AT_BKONG]: 'gang' };
const DECLARATIONS: Pictures = { [AT_TING]: 'anim_cg', [AT_MTING]: 'anim_tw' };
const WINS: Pictures = { [EndTYPE.FANGPAO]: 'hu', [EndTYPE.ZIMO]: 'zimo' };

const FLIGHT_SECONDS = 0.5;
/** An unclaimed tile stays in view for so long. */
const LINGER_SECONDS = 1;
/** A tile that lies across has another one close above it. */
const POINTER_LIFT = { upright: 25, across: 8 };
const FADED = 56;

/** `position` counts from 1; one beyond the row stands for its first place. */
function landingOf(view: PlayMahUI, action: number, position: number) {
  const [melds, pile] = [view.m_pComboMahNode.places, view.m_pPlayedMahNode.places];
  if (action & (AT_PENG | AT_MKONG)) return { place: melds[MELD_PLACES * (position - 1)] ?? melds[0], wait: 0 };
  if (action & AT_HU) return { place: view.m_pMingMahNode.places[DRAWN_SLOT], wait: 0 };
  return { place: pile[position - 1] ?? pile[0], wait: LINGER_SECONDS };
}

/** Whether another chair's line has an entry against this one. */
const isCharged = (lines: number[][], chair: number) => lines.some((line, other) => other !== chair && line[chair]);

export class TableEffects extends Component {
  /** The flying tile. */
  m_pImgPlayingAction!: Sprite;
  /** Hops over the newest discard. */
  m_pDiamondArrow!: Node;
  /** The piles and the rule. */
  middle!: Node[];

  /** The tile shown last as being played, and the view that played it. */
  m_bPlayingMah = INVALID_MAH;
  private m_enPlayingDir = -1;
  private newest?: Node;

  constructor(private readonly table: CVLMJScene) {
    super();
  }

  /** The pointer follows the piles, which have heard of the new size before. */
  override start() {
    onApp('resize', () => this.newest && this.m_pDiamondArrow.active && this.pointAt(this.newest), this);
  }

  PlayingMahSet(view: number, tile: number) {
    const { seatViews } = this.table;
    // Only one tile is ever being played, whether or not the last one has flown.
    if (view !== this.m_enPlayingDir) seatViews[this.m_enPlayingDir]?.m_pMahNode.showPlaying();
    this.m_bPlayingMah = tile;
    this.m_enPlayingDir = view;
    seatViews[view].m_pMahNode.showPlaying(tile);
  }

  /** Flies the played tile to the seat that gets it. Behind a hidden page it is there at once. */
  PlayingMahAction({ m_pMahNode }: PlayerUI, action: number, position: number) {
    const source = this.table.seatViews[this.m_enPlayingDir]?.m_pMahNode;
    if (!source || !IS_VALID_MAH(this.m_bPlayingMah)) return;
    const { node } = this.m_pImgPlayingAction;
    const { place, wait } = landingOf(m_pMahNode, action, position);
    source.showPlaying();
    showTile(this.m_pImgPlayingAction, inBackground() ? undefined : this.m_bPlayingMah);
    if (!node.active) return;
    Object.assign(node, { position: this.placeOf(source.m_pImgPlayingMah.node), scale: 1, opacity: 255 });
    node.stopActions();
    node.run([
      act.wait(wait),
      act.together(
        act.moveTo(FLIGHT_SECONDS, this.placeOf(place.node), ease.soft),
        act.scaleTo(FLIGHT_SECONDS, 0, ease.in),
        act.fadeOut(FLIGHT_SECONDS, ease.in),
      ),
      act.hide(),
    ]);
  }

  pointAt(discard: Node) {
    const pointer = this.m_pDiamondArrow;
    this.newest = discard;
    const { x, y } = this.placeOf(discard);
    pointer.active = true;
    pointer.setPosition(x, y + POINTER_LIFT[discard.width > discard.height ? 'across' : 'upright']);
    pointer.stopActions();
    pointer.run(act.forever(act.hopBy(1.5, {}, discard.height / 3)));
  }

  /** The tile meets the table as its name is called. */
  PlayMahSound(chair: number, tile: number) {
    const user = this.table.get_user_data(chair);
    AudioUtils.playMusic('clack');
    if (user) AudioUtils.playMahEffect(user.cbGender, GET_MAH_VALUE(tile), GET_MAH_TYPE(tile));
  }

  PlayActionAnim({ animPos }: PlayerUI, action: number) {
    const [claim, declaration] = [CLAIMS[action], DECLARATIONS[action]];
    if (claim) this.table.m_pAniNode.PlayCommonAnimate(animPos, claim);
    if (declaration) this.table.m_pAniNode.PlayFadeOutAnimate(animPos, 1.5, declaration, 1.5, 0.5);
  }

  /** A payment that is no win is not announced. */
  announceWin(chair: number, kind: number) {
    const { table } = this;
    const [seat, user, picture] = [table.seatOf(chair), table.get_user_data(chair), WINS[kind]];
    if (user) AudioUtils.PlayHuEffect(user.cbGender, kind);
    if (!seat || !picture) return;
    table.m_pAniNode.PlayCommonAnimate(seat.animPos, picture);
    table.m_pAniNode.scatterSparks(seat.animPos);
  }

  /** At the wall's end: a flower pig, or else a hand that was not ready. */
  showCharges({ nHuaZhu, nDaJiao }: CMD_S_GameEnd2) {
    for (const chair of nHuaZhu.keys()) {
      const picture = isCharged(nHuaZhu, chair) ? 'chahuazhu' : isCharged(nDaJiao, chair) && 'chadajiao';
      const seat = this.table.seatOf(chair);
      if (seat && picture) this.table.m_pAniNode.PlayCommonAnimate(seat.animPos, picture);
    }
  }

  ShowWinLose(amounts: number[], seconds = 2) {
    if (isFriendRoom()) return;
    for (const [chair, amount] of amounts.entries()) if (amount) this.table.seatOf(chair)?.showScore(amount, seconds);
  }

  ShowFanType(masks: string[]) {
    for (const [chair, picture] of masks.map(GetFanTypeRes).entries())
      if (picture) this.table.seatOf(chair)?.m_pMahNode.showFan(picture);
  }

  /** The hand's sums and fans are shown over the piles and the rule, which step back until the table is cleared. */
  fadeMiddle() {
    this.m_pDiamondArrow.active = false;
    for (const node of this.middle) node.run(act.fadeTo(FLIGHT_SECONDS, FADED));
  }

  Clear() {
    for (const node of this.middle) {
      node.stopActions();
      node.opacity = 255;
    }
    this.m_bPlayingMah = INVALID_MAH;
    this.m_pImgPlayingAction.node.active = false;
    this.m_pDiamondArrow.active = false;
  }

  private placeOf(other: Node) {
    return this.node.toLocal(other.toWorld());
  }
}
