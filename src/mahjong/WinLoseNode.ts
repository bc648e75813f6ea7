/** The result of a hand outside friend rooms: a banner, and in its place the player's own account, if asked for. */
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { act, Component, ease, type Label, type Node, type Sprite } from '../engine/index.ts';
import { signed } from '../Public/bill/billText.ts';
import { palette } from '../Public/kit/index.ts';
import { ToolUtils } from '../Public/ToolUtils.ts';
import { maskText } from './common/fanMask.ts';
import { GetFanName } from './common/fanTable.ts';
import { g_GameData } from './common/GameClientData.ts';
import { type CMD_S_RespHuLog, GAME_PLAYER } from './common/GameMessage.ts';
import { showMark } from './HeadNodeUI.ts';

/**
 * Indexed by the number of stars less 1, so a win has to come with 1 to 3 of them.
 */
const STARS = ['onestar', 'twostar', 'threestar'];
const NAME_WIDTH = 124;

interface AccountLine {
  /** How many chairs after the player's own. */
  offset: number;
  node: Node;
  name: Label;
  fanNames: Label;
  multiple: Label;
  factors: Label;
}

/** What singing and dancing made of a win: for the player's own, with each payer; for another's, with the player. */
function factorsText({ nHuFan, bTing }: CMD_S_RespHuLog, chair: number) {
  // The doubling is read from the running hand's `m_bTing`, not from the log, so the text must be
  // made before `Reset` clears it.
  const own = g_GameData.GetMyChair();
  const isOwn = chair === own;
  // The player's own line needs a gain, another's needs a negative entry; otherwise there is no
  // factor to show.
  if (isOwn ? nHuFan[own] <= 0 : nHuFan[chair] >= 0) return '';
  const payers = isOwn ? bTing[own].filter((factor, payer) => factor > 0 && payer !== own) : [bTing[chair][own]];
  // Each factor is doubled once for a winner who sang and twice for one who danced. With own chair
  // 0, `bTing[0]` of [1, 2, 1, 0] and a sung hand, the payers' 2 and 1 give "*(4+2)".
  return `*(${payers.map((factor) => factor * 2 ** g_GameData.m_bTing[chair]).join('+')})`;
}

/**
 * An amount of 0 takes the soft ink, as a loss does.
 */
function showSigned(label: Label, amount: number) {
  label.text = signed(amount);
  label.color = amount > 0 ? palette.lacquer : palette.inkSoft;
}

export class WinLoseNode extends Component {
  static override id = 'WinLoseNode';

  /** The banner. */
  m_pImgBack!: Node;
  outcome!: Sprite;
  stars!: Sprite;
  rays!: Node;

  /** The account. */
  m_pImgEndBack!: Node;
  title!: Label;
  base!: Label;
  kongs!: Label;
  total!: Label;
  gold!: Label;
  lines!: AccountLine[];
  /** Tiles and signs, which would stick out from under the account. */
  covered!: Node[];

  ShowWinLose(hasWon: boolean, stars: number) {
    const { node } = this.stars;
    this.show(this.m_pImgBack);
    this.outcome.load(`textures/scmj/mission/${hasWon ? 'win' : 'lost'}`);
    this.rays.active = hasWon;
    showMark(this.stars, hasWon ? `textures/scmj/mission/${STARS[stars - 1]}` : undefined);
    // A repeated call may find the last growth still running, so it is stopped and the stars start
    // again from nothing.
    node.stopActions();
    node.scale = 0;
    node.run(act.scaleTo(1, 1, ease.back));
  }

  ShowWinLoseDetailResHu(log: CMD_S_RespHuLog, { wTableID, wChairID, dwUserID }: tagUserData) {
    this.show(this.m_pImgEndBack);
    // Table and chair ids count from 0 but are shown from 1: table 4, chair 0 reads as table 5,
    // place 1.
    this.title.text = `第${wTableID + 1}桌 - 第${wChairID + 1}位 - 编号：${dwUserID}`;
    this.base.text = g_GameData.m_wBasePoint;
    showSigned(this.kongs, log.nGangFan);
    showSigned(this.total, log.nAllFan);
    showSigned(this.gold, log.nWinLose);
    for (const { offset, node, name, fanNames, multiple, factors } of this.lines) {
      // The offset wraps round the table: own chair 3 with offset 2 gives chair 1.
      const chair = (g_GameData.GetMyChair() + offset) % GAME_PLAYER;
      // The line of a chair that is not playing is hidden, yet still filled in.
      node.active = g_GameData.m_bPlayingUser[chair];
      ToolUtils.nameToShort(g_GameData.m_strNickName[chair], name, NAME_WIDTH);
      // The fan mask is turned into its text form first, which is what `GetFanName` is given.
      fanNames.text = GetFanName(maskText(log.nHuType[chair]));
      showSigned(multiple, log.nHuFan[chair]);
      factors.text = factorsText(log, chair);
    }
  }

  onClickEvent(_sender: unknown, data: string) {
    if (data === '关闭') this.Clear();
  }

  /**
   * Hiding the node is not enough: what the account had covered must be shown again, or the table
   * would stay without it.
   */
  Clear() {
    this.node.active = false;
    this.uncover(true);
  }

  /**
   * Exactly one of the two parts is visible afterwards. Going from the account to the banner also
   * brings the covered nodes back.
   */
  private show(part: Node) {
    for (const each of [this.m_pImgBack, this.m_pImgEndBack]) each.active = each === part;
    this.node.active = true;
    this.uncover(part !== this.m_pImgEndBack);
  }

  private uncover(shown: boolean) {
    for (const node of this.covered) node.active = shown;
  }
}
