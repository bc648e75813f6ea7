/** A seat of the staring table: who sits there, their marks, and how many cards they hold. */
import { act, inBackground, type Label, type Node, type Point } from '../engine/index.ts';
import { HN_MODE_NORMAL } from '../Public/Constant.ts';
import { palette } from '../Public/kit/index.ts';
import { SeatHead } from '../Public/table/SeatHead.ts';

/** By view seat: the angle at which a drawn card sets out. */
const DRAW_ANGLES = [75, 45, 0, 270, 180, 135];
const DRAW = [act.moveTo(0.2, { x: 0, y: 0 }), act.fadeIn(0.2), act.scaleTo(0.2, 1), act.rotateTo(0.2, 0), act.hide()];

export class HeadNodeUI extends SeatHead {
  /** All that an empty seat hides. */
  m_pheadFrame!: Node;
  m_pImgReady!: Node;
  m_pImgBanker!: Node;
  /** Somebody waits for this chair. */
  m_pImageWait!: Node;
  m_pCardBack!: Node;
  m_pSingleCard!: Node;
  cardNum!: Label;
  /** Behind the count, when one card is left. */
  alarm!: Node;
  /** Around the face, while it is this seat's turn. */
  halo!: Node;

  override SetMode(mode: number) {
    super.SetMode(mode);
    this.m_pheadFrame.active = mode === HN_MODE_NORMAL;
  }

  /** This table shows nobody's dress. */
  override setGameTXKView() {}

  Clear() {
    for (const mark of [this.m_pImgReady, this.m_pImgBanker, this.m_pImageWait, this.m_pCardBack, this.halo])
      mark.active = false;
  }

  showReady(shown: boolean) {
    this.m_pImgReady.active = shown;
  }

  SetBankFlagVisable(shown: boolean) {
    this.m_pImgBanker.active = shown;
  }

  showHandBack(count: number, shown: boolean) {
    this.m_pCardBack.active = shown;
    this.cardNum.text = count;
    this.alarm.color = count === 1 ? palette.lacquer : palette.night;
    this.alarm.stopActions();
    this.alarm.scale = 1;
    if (count === 1) this.alarm.run(act.repeat(4, act.scaleTo(0.35, 1.5), act.scaleTo(0.35, 1.15)));
  }

  ShowLookWait(shown: boolean) {
    const mark = this.m_pImageWait;
    if (!mark.active) mark.opacity = 0;
    mark.active ||= shown;
    mark.stopActions();
    if (mark.active) mark.run(shown ? act.fadeIn(0.4) : [act.fadeOut(0.3), act.hide()]);
  }

  /** A drawn card flies to the stack from a point of the world, unless the page is hidden. */
  playOneCardAni(from: Point) {
    if (inBackground()) return;
    const card = this.m_pSingleCard;
    card.stopActions();
    card.position = this.m_pCardBack.toLocal(from);
    Object.assign(card, { angle: DRAW_ANGLES[this.viewChair], opacity: 150, scale: 0.3, active: true });
    card.run(DRAW);
  }
}
