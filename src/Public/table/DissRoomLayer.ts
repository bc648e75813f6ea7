/**
 * The vote on dissolving a friend room, or the server's own question about it. It stands under the upper edge, clear of
 * the player's cards and buttons, and lets all other touches through: the turn's clock runs on.
 */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { state } from '../../base/global/state.ts';
import { CMD_GF_ReqDissTableInfo } from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_AGREE_DISSMISS_TABLE, MSG_CANCEL_DISSMISS_TABLE } from '../../base/vocabulary/index.ts';
import { type Button, bind, Component, finder, Label, type Node, node, noteChange, row } from '../../engine/index.ts';
import { Countdown } from '../Countdown.ts';
import type { Choice } from '../dialogs/DialogLayer.ts';
import { figures, label, note, PopIn, palette, panel, smallButton, type } from '../kit/index.ts';
import { type Place, USUAL_PLACES } from './places.ts';

const SIZE = { w: 442, h: 156 };
/**
 * The room for the text: lines wrap at this width, and `open` shrinks whatever grows beyond this
 * height.
 */
const WORDS = { w: 286, h: 122 };

type Choices = readonly [yes: Choice, no: Choice];

/**
 * This very array marks a vote: `showsVote`, `OnClickEvent` and `open` compare by identity, so a
 * copy with the same entries would be taken for a plain question.
 */
const VOTES: Choices = [
  ['同意', () => NotificationCenter.postNotification(MSG_AGREE_DISSMISS_TABLE, 0)],
  ['拒绝', () => NotificationCenter.postNotification(MSG_CANCEL_DISSMISS_TABLE, 0)],
];

/**
 * Serves two uses through `open`: `showVote` with the fixed `VOTES` and a clock, and `ask` with
 * the caller's own choices and no clock. Whichever opens last replaces the other.
 */
export class DissRoomLayer extends Component {
  static override id = 'DissRoomLayer';

  m_pTxtMsg!: Label;
  clock!: Node;
  clockTxt!: Label;
  m_pBtnYes!: Node;
  m_pBtnNo!: Node;
  m_pDissInfo = new CMD_GF_ReqDissTableInfo();
  private readonly countdown = new Countdown(this);
  private choices = VOTES;

  get showsVote() {
    return this.node.active && this.choices === VOTES;
  }

  SetDissInfo(info: CMD_GF_ReqDissTableInfo) {
    // A new object, because the countdown writes the seconds left into it. `DissolveVote` reads
    // the asker's chair and the total time from here.
    this.m_pDissInfo = new CMD_GF_ReqDissTableInfo(info);
    this.countdown.start({ seconds: info.curWaitTime, show: (left) => this.showSeconds(left) });
  }

  /** Opens it; the buttons are for a player who has still to choose. */
  showVote(text: string, mayChoose: boolean) {
    this.open(text, VOTES, mayChoose);
  }

  /** A question without a time. Nobody is asked during a replay. */
  ask(text: string, ...choices: Choices) {
    if (!state._bool_replay) this.open(text, choices, true);
  }

  /** A vote stays as it is until the server tells its new state. */
  OnClickEvent(_event: Button | null, data: string) {
    // Closed before the choice runs, so that a choice which opens the layer again is not undone. A
    // choice without an action merely closes the question.
    if (this.choices !== VOTES) this.node.active = false;
    this.choices[data === 'Yes' ? 0 : 1][1]?.();
  }

  private open(text: string, choices: Choices, mayChoose: boolean) {
    const { m_pTxtMsg: words } = this;
    // Only a switch of choices on an open layer is noted, since the same buttons then mean
    // something else. News of a running vote passes `VOTES` again and is not noted, while each
    // `ask` brings a new array and is.
    if (this.node.active && choices !== this.choices) noteChange(this.node);
    this.choices = choices;
    words.text = text;
    // Measured after the new text is set. Words 244 high are halved to fit the 122 allowed;
    // shorter ones keep their full size.
    words.node.scale = Math.min(1, WORDS.h / words.node.height);
    this.clock.active = choices === VOTES;
    // The first button takes the first choice and the second the other, in step with the index
    // that `OnClickEvent` picks.
    for (const [i, button] of [this.m_pBtnYes, this.m_pBtnNo].entries()) {
      button.active = mayChoose;
      finder(button)('Label', Label).text = choices[i][0];
    }
    this.node.active = true;
  }

  /**
   * Keeps the stored info in step with the clock shown.
   */
  private showSeconds(seconds: number) {
    this.m_pDissInfo.curWaitTime = seconds;
    this.clockTxt.text = seconds;
  }
}

export function dissRoomPrefab(place: Place = USUAL_PLACES.vote) {
  const layer = new DissRoomLayer();
  // Both buttons share these settings and hidden start. The handler is bound because it is passed
  // on as a bare function and needs the layer as its `this`; the buttons differ by `data`, where
  // 'Yes' picks the first choice and anything else the second.
  const press = { x: 150, w: 112, active: false, sound: 'button' as const, onClick: layer.OnClickEvent.bind(layer) };
  const sheet = panel('Image_Dialog', SIZE, [
    label('Text_Msg', {
      x: -60,
      y: 7,
      size: type.small,
      lineHeight: 20,
      wrap: WORDS.w,
      align: 'left',
      anchor: [0.5, 0.5],
    }),
    row('Clock', { x: 150, y: 58, gap: 4 }, [
      figures('Seconds', { size: type.label, color: palette.lacquer }),
      note('Unit', { text: '秒' }),
    ]),
    smallButton('Button_Yes', { ...press, y: 20, data: 'Yes', text: '同意' }),
    smallButton('Button_No', { ...press, y: -32, data: 'No', text: '拒绝', kind: 'secondary' }),
  ]);
  // Added to the sheet and not to the outer node, whose position comes from `place`.
  sheet.addComponent(PopIn);
  const tree = node('DissRoomLayer', { ...place, order: 99, active: false }, [sheet]);
  return bind(tree, layer, (at) => ({
    m_pTxtMsg: at('Text_Msg', Label),
    clock: at('Clock'),
    clockTxt: at('Seconds', Label),
    m_pBtnYes: at('Button_Yes'),
    m_pBtnNo: at('Button_No'),
  }));
}
