/** The items that fly through the room, and the charm that they and the tasks bring to every head of a user. */
import { onWhole } from '../base/codec/dispatch.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import * as GF from '../base/messages/frame/GlobalFrame.ts';
import { GAMECHARMPROPSEND, propOf } from '../base/vocabulary/index.ts';
import { act, ifBuilt } from '../engine/index.ts';
import { CLICKTYPE } from '../Public/Constant.ts';
import type { CharmHead } from '../Public/charm/CharmHead.ts';
import { flightOf, type PresentRequest, type TableService, tellDailyLimit, throwProps } from '../Public/table/index.ts';
import type { GameScene318 } from './GameScene318.ts';

/** The crowd never stops throwing, so flights keep behind the panels. Only the player's own brings them forward. */
const ORDER = { behind: 50, before: 95 };
const OWN_FLIGHT_SECONDS = 5;

const faceOf = (head: CharmHead) => head.m_pHeadSprite.node.toWorld();

function faceAmong(heads: readonly CharmHead[], userId: number) {
  const head = heads.find(({ user, node }) => user.m_NumId === userId && node.activeInTree);
  return head && faceOf(head);
}

export class Throws implements TableService {
  readonly events = { [GAMECHARMPROPSEND]: this.startCountdown };

  readonly messages = {
    [GF.SUB_GF_SEND_ROOM_ITEM]: onWhole(GF.CMD_GF_SendRoomItem, (echo) => this.PlayItem(echo)),
    [GF.SUB_GF_TASK_REWARD_RESP]: onWhole(GF.CMD_GF_TaskRewardResp, (award) => this.takeAward(award)),
  };

  /** By user: the `CLICKTYPE` of the card from which the player has last thrown at them. The next card may be another's. */
  private readonly origins = new Map<number, number>();

  constructor(private readonly room: GameScene318) {}

  start() {
    this.room.m_pGameAnimationLayer.node.order = ORDER.behind;
  }

  /** By the `CLICKTYPE` of a card that is opened from them. */
  private get heads(): Record<number, readonly CharmHead[]> {
    const { room } = this;
    const lookup = ifBuilt(room, 'm_pCharmEnqureLayer');
    return {
      [CLICKTYPE.SelfClick]: [room.ownHead],
      [CLICKTYPE.Top3Click]: room.m_pLookRankNode,
      [CLICKTYPE.onRankClick]: room.m_pCharmRankNode,
      [CLICKTYPE.onCheckRankClick]: lookup ? [lookup.m_pRetNode] : [],
      [CLICKTYPE.onlineScroll]: ifBuilt(room, 'm_pCharmLookLayer')?.heads ?? [],
      [CLICKTYPE.onRecodClick]: ifBuilt(room, 'm_pCharmRecordLayer')?.heads ?? [],
    };
  }

  private startCountdown(request: PresentRequest) {
    this.origins.set(request.m_iNumID, g_the_global_data.m_nCharmPropFrom);
    throwProps(this.room, request, () => this.room.send_item(request.m_iNumID, request.m_nSelIndex));
  }

  private PlayItem(echo: GF.CMD_GF_SendRoomItem) {
    const { room } = this;
    const own = room.get_self_user_data();
    if (!own) return;
    tellDailyLimit(room, echo);
    const isOwn = echo.fromUserId === own.dwUserID;
    const from = isOwn ? faceOf(room.ownHead) : this.placeOfOther(echo.fromUserId);
    // A throw may move its target up the ranking before it has landed.
    const target = () => faceAmong(this.targets(isOwn, echo.toUserId), echo.toUserId);
    const to = target() ?? (isOwn ? room.node.toWorld() : undefined);
    this.update_charm_value(echo.toUserId, echo.charmAdd);
    if (to && propOf(echo.itemId)) this.flights(isOwn).PlayAnim(from, to, flightOf(echo.itemId), echo.charmAdd, target);
  }

  private flights(isOwn: boolean) {
    const layer = this.room.m_pGameAnimationLayer;
    const { node } = layer;
    if (!isOwn) return layer;
    node.order = ORDER.before;
    node.stopActions();
    node.run([act.wait(OWN_FLIGHT_SECONDS), act.call(() => (node.order = ORDER.behind))]);
    return layer;
  }

  /** Of others' throws only those at a ranked head are seen. */
  private targets(isOwn: boolean, userId: number) {
    const origin = isOwn ? this.origins.get(userId) : CLICKTYPE.onRankClick;
    return origin === undefined ? [] : this.heads[origin];
  }

  /** Who has no head throws from the count of those present. */
  private placeOfOther(userId: number) {
    const { m_pCharmRankNode: ranked, m_pOnlineTxt: count } = this.room;
    return faceAmong(ranked, userId) ?? count.node.toWorld();
  }

  private takeAward({ flag, charm }: GF.CMD_GF_TaskRewardResp) {
    const { ownHead } = this.room;
    if (flag !== GF.TASKFLAG.OK) return;
    this.flights(true).playCharmAni(charm, faceOf(ownHead), -1);
    this.update_charm_value(ownHead.user.m_NumId, charm);
  }

  private update_charm_value(userId: number, change: number) {
    for (const head of Object.values(this.heads).flat()) if (head.user.m_NumId === userId) head.AddCharmValue(change);
  }
}
