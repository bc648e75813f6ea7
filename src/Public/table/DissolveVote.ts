/** Dissolving a friend room or a match group: proposing it, and the vote that follows. */
import { type MessageTable, on, onWhole } from '../../base/codec/dispatch.ts';
import * as Frame from '../../base/messages/frame/GlobalFrame.ts';
import { gbkText } from '../../base/text/textCodings.ts';
import { MSG_AGREE_DISSMISS_TABLE, MSG_CANCEL_DISSMISS_TABLE } from '../../base/vocabulary/index.ts';
import type { CardTable } from './CardTable.ts';
import { nicknameOf } from './room.ts';
import type { TableService } from './service.ts';

/**
 * The three answers that a chair can have in a vote, as far as they matter here.
 */
const { STATE_REPLYING, STATE_REPLY_DISSMIS, STATE_REPLY_CONTINUE_GAME } = Frame.DismissState;
const REFUSE = 0;
const AGREE = 1;
const USER_ID_SIZE = 4;
/**
 * A state without an entry leaves only the player's name on the line.
 */
const CHOICES: Partial<Record<number, string>> = { [STATE_REPLYING]: '等待选择', [STATE_REPLY_DISSMIS]: '同意解散' };

/**
 * Proposals go out through the table's dialog. The server's news then comes in through `messages`
 * and is shown on the vote layer, whose buttons post the notifications that `events` turns into an
 * answer. The layer never settles a vote itself.
 */
export class DissolveVote implements TableService {
  /** As told last, by chair. */
  private answers: number[] = [];

  constructor(private readonly table: CardTable) {}

  /**
   * These are arrow fields so that they can be handed over as handlers without losing `this`. They
   * must stand before `events`, which reads them while the object is being built.
   */
  readonly on_btn_diss_ok = () => void this.table.send_req_diss();
  readonly on_btn_diss_game = () => void this.table.send_resp_diss(AGREE);
  readonly on_btn_cont_game = () => void this.table.send_resp_diss(REFUSE);

  readonly events = {
    [MSG_AGREE_DISSMISS_TABLE]: this.on_btn_diss_game,
    [MSG_CANCEL_DISSMISS_TABLE]: this.on_btn_cont_game,
  };

  readonly messages: MessageTable = {
    [Frame.SUB_GF_REQ_DISS_TABLE]: on(
      Frame.CMD_GF_ReqDissTable,
      (question) => this.putQuestion(question),
      USER_ID_SIZE,
    ),
    [Frame.SUB_GF_RESP_DISS_TABLE]: onWhole(Frame.CMD_GF_RespDissTable, (answer) => this.tellRefusal(answer)),
    [Frame.SUB_GF_REQ_DISSTABLE_INFO]: onWhole(Frame.CMD_GF_ReqDissTableInfo, (info) => this.describe(info)),
    [Frame.SUB_GF_PLAYER_DISMISS_STATE]: onWhole(Frame.CMD_GF_PlayerDismissState, ({ state }) =>
      this.OnDissState(state),
    ),
  };

  /** A vote that is still running comes again with the table's state. */
  halt() {
    this.table.m_pDissRoomLayer.node.active = false;
  }

  proposeForRoom() {
    if (this.table.is_look_mode()) this.table.m_pTIpNodeComponent.notice('旁观玩家不能申请解散房间');
    else this.propose('是否申请解散房间？');
  }

  proposeForMatch() {
    this.propose('是否申请解散小组赛？');
  }

  /** The vote shows until somebody has refused or every playing chair has agreed. */
  OnDissState(byChair: number[]) {
    const { table } = this;
    this.answers = byChair;
    // Empty or unused chairs are left out, or they would hold the vote open. A playing chair
    // missing from the list gives undefined, which is no consent, so the vote goes on.
    const states = table.seats.chairs.filter((chair) => table.isPlayingChair(chair)).map((chair) => byChair[chair]);
    const layer = table.m_pDissRoomLayer;
    // One refusal ends it at once. With states of two consents and one still choosing, neither
    // test holds and the vote stays. With no playing chairs at all, `every` holds and the layer
    // closes.
    if (states.includes(STATE_REPLY_CONTINUE_GAME) || states.every((state) => state === STATE_REPLY_DISSMIS)) {
      layer.node.active = false;
      return;
    }
    // These come from the last `describe`. If the answers arrive first, the text is built from
    // older or default values and drawn again when the info comes.
    const { dissChairID, totalWaitTime } = layer.m_pDissInfo;
    const asker = table.get_user_data(dissChairID);
    // The asker has no line and no buttons, as the request itself is their answer.
    const voters = table.players().filter((user) => user.wChairID !== dissChairID);
    const lines = [
      `${asker ? `【${nicknameOf(asker.dwUserID)}】` : '有玩家'}申请解散房间，请等待其他玩家选择。超过${totalWaitTime}秒未选择，则默认同意。`,
      ...voters.map(({ dwUserID, wChairID }) => `【${nicknameOf(dwUserID)}】${CHOICES[byChair[wChairID]] ?? ''}`),
    ];
    const own = voters.find((user) => user.dwUserID === table._int_user_id);
    // The buttons go as soon as the server reports the player's own choice, while the text stays
    // for the others.
    layer.showVote(lines.join('\n'), own !== undefined && byChair[own.wChairID] === STATE_REPLYING);
  }

  /** Who asks, and for how long. The answers may have come before it. */
  private describe(info: Frame.CMD_GF_ReqDissTableInfo) {
    const layer = this.table.m_pDissRoomLayer;
    // Stored first, because `OnDissState` reads the asker and the time from the layer. The info
    // alone does not open it: only a vote already showing is redrawn.
    layer.SetDissInfo(info);
    if (layer.showsVote) this.OnDissState(this.answers);
  }

  private propose(question: string) {
    this.table.m_pDialogLayer.ask(question, ['继续游戏'], ['申请解散', this.on_btn_diss_ok]);
  }

  /** Without a user the server offers to start a vote; with one, it asks for an answer to that user's request. */
  private putQuestion({ userid, msg }: Frame.CMD_GF_ReqDissTable) {
    if (!this.table.traits.showsDissolveQuestion) return;
    // An id of 0 means that no vote is running, so playing on sends nothing and just closes the
    // question. With an id such as 7, either button sends an answer.
    const [playOn, dissolve] = userid
      ? [this.on_btn_cont_game, this.on_btn_diss_game]
      : [undefined, this.on_btn_diss_ok];
    this.table.m_pDissRoomLayer.ask(gbkText(msg), ['继续游戏', playOn], ['解散游戏', dissolve]);
  }

  private tellRefusal({ userid, opcode }: Frame.CMD_GF_RespDissTable) {
    if (opcode !== REFUSE) return;
    // A user the table does not know is named by the id.
    const name = this.table.get_user_data_by_user_id(userid) ? nicknameOf(userid) : userid;
    this.table.m_pTIpNodeComponent.notice(`玩家 [${name}]拒绝了解散房间请求`);
  }
}
