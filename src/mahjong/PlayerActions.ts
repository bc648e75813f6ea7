/** What the player does in a hand. Each is a request: the table changes when the server answers. */
import type { CVLMJScene } from './CVLMJScene.ts';
import { g_GameData } from './common/GameClientData.ts';
import {
  AT_AKONG,
  AT_BAOJIAO,
  AT_BKONG,
  AT_HU,
  AT_MTING,
  AT_NONE,
  AT_TING,
  PLAY_MI_YI_RULE,
  ULS_MODA,
  ViewDirection,
} from './common/GameData.ts';
import * as M from './common/GameMessage.ts';
import { INVALID_MAH } from './MJDef.ts';
import type { HandListener } from './OwnTiles.ts';
import { copiesHeld, IsJiaoMah, isOffered } from './rights.ts';
import { mustDiscard } from './slots.ts';

/** In the order of their numbers on the wire. */
const DECLARATIONS = ['取消', '报叫', '唱歌', '跳舞'] as const;
export type Declaration = (typeof DECLARATIONS)[number];

/** With fewer tiles in the wall a win cannot be passed. */
const LAST_TILES = 4;
const HU_LOG_KIND = 2;

export class PlayerActions implements HandListener {
  constructor(private readonly table: CVLMJScene) {}

  OnSubActionPower({ bCanPlay, dwActionType, bKong, nKong, bTing, nTing }: M.CMD_S_ActionPower) {
    const { ownTiles, m_pActionNode } = this.table;
    g_GameData.m_bCanPlay = bCanPlay;
    g_GameData.m_dwActionPower = dwActionType;
    g_GameData.m_bGangMah = bKong;
    g_GameData.m_nGangCount = nKong;
    g_GameData.m_bTingList = bTing;
    g_GameData.m_nTingList = nTing;
    ownTiles.m_bMulSelect = false;
    // A discard that the server has refused is back in the hand.
    if (bCanPlay) ownTiles.showPlaying();
    m_pActionNode.UpdateAction();
    this.offer(isOffered(AT_BAOJIAO) ? DECLARATIONS : []);
    if (g_GameData.m_nWallCount < LAST_TILES && isOffered(AT_HU)) this.table.scheduleOnce(this.takeLastWin);
    if (!isOffered(AT_TING)) this.forgetHints();
  }

  /** A frame after the offer, when all that was told with it has come. */
  private readonly takeLastWin = () => this.table.m_pActionNode.OnClickEvent(null, '胡');

  forgetHints() {
    const { ownTiles } = this.table;
    g_GameData.m_tJiaoInfo2.reset();
    ownTiles.markHints();
    this.onRaised(ownTiles.GetUpMah());
  }

  /** Nothing may be played or claimed until the next offer. */
  withdraw() {
    this.OnSubActionPower(new M.CMD_S_ActionPower());
  }

  onRaised(tile: number) {
    const { m_pImgHuTipBack, m_pActionNode, seatViews } = this.table;
    m_pImgHuTipBack.SetHuTip(tile, m_pActionNode.node.active ? m_pActionNode.node.height : 0);
    for (const { m_pMahNode } of seatViews) m_pMahNode.SetMahColor(tile);
  }

  ActionCommon(dwAction: number, bMah: number) {
    if (dwAction !== AT_NONE && !isOffered(dwAction)) return;
    this.table.send_data4(M.ASS_ACTION, new M.CMD_C_Action({ dwAction, bMah }));
    this.table.m_pActionNode.node.active = false;
  }

  /** A discard that leaves the hand ready is held back until the player has said whether to declare. */
  ActionPlayMah(tile: number, index: number) {
    const { ownTiles, effects, m_pActionNode } = this.table;
    const { m_bMyChair: own, m_bTingList, m_nTingList, m_dwUserStatus } = g_GameData;
    if (!g_GameData.m_bCanPlay) return ownTiles.HandMahDownAll();
    if (!mustDiscard(g_GameData.m_nHandCount[own])) return;
    if (isOffered(AT_TING) && m_bTingList.slice(0, m_nTingList).includes(tile)) {
      const mustDeclare = m_dwUserStatus[own] & ULS_MODA && !IsJiaoMah(own, tile);
      this.offer(mustDeclare ? ['唱歌', '跳舞'] : ['唱歌', '跳舞', '取消']);
      m_pActionNode.node.active = false;
    } else this.discard(tile);
    g_GameData.m_bCanPlay = 0;
    g_GameData.m_bHandMah[own][index] = INVALID_MAH;
    ownTiles.HandMahSet(g_GameData.handOf(own));
    effects.PlayingMahSet(ViewDirection.enDirectionSouth, tile);
  }

  /** The same buttons answer for a held-back discard and for a hand that was dealt ready. */
  declare(choice: Declaration) {
    const { m_bPlayingMah: tile } = this.table.effects;
    const bAction = DECLARATIONS.indexOf(choice);
    this.offer([]);
    if (choice === '唱歌' && isOffered(AT_TING)) this.ActionCommon(AT_TING, tile);
    else if (choice === '跳舞' && isOffered(AT_MTING)) this.ActionCommon(AT_MTING, tile);
    else if (choice === '取消' && isOffered(AT_TING)) this.discard(tile);
    else if (isOffered(AT_BAOJIAO)) this.table.send_data4(M.ASS_BAO_JIAO, new M.CMD_C_BAOJIAO({ bAction }));
    if (choice === '取消') g_GameData.m_dwActionPower = AT_NONE;
  }

  /** Lets the player choose among these kongs in their hand. */
  OnClickGang(tiles: readonly number[]) {
    const { ownTiles, m_pActionNode } = this.table;
    m_pActionNode.node.active = false;
    ownTiles.m_bMulSelect = true;
    ownTiles.HandMahEnable(tiles);
  }

  OnClickMah() {
    const { ownTiles } = this.table;
    const tile = ownTiles.GetUpMah();
    if (!tile || !isOffered(AT_AKONG | AT_BKONG)) return;
    if (copiesHeld(tile) === 1) this.ActionCommon(AT_BKONG, tile);
    if (copiesHeld(tile) === 4) this.ActionCommon(AT_AKONG, tile);
    ownTiles.HandMahUpdate();
  }

  ActionTuoGuan() {
    this.askTrusteeship(1);
    this.withdraw();
  }

  askTrusteeship(bTuoGuan: number) {
    this.table.send_data4(M.ASS_TUOGUAN, new M.CMD_C_TuoGuan({ bTuoGuan }));
  }

  ActionReqHuLog() {
    this.table.send_data4(M.ASS_REQ_HULOG, new M.CMD_C_ReqHuLog({ bType: HU_LOG_KIND }));
  }

  private discard(bMah: number) {
    this.table.send_data4(M.ASS_PLAYING_MAH, new M.CMD_C_PlayingMah({ bMah }));
  }

  private offer(choices: readonly Declaration[]) {
    const maySing = g_GameData.m_nPlayStyle !== PLAY_MI_YI_RULE;
    this.table.m_pTingNode.offer(...choices.filter((choice) => maySing || choice !== '唱歌'));
  }
}
