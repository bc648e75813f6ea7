/** The windows that a table may carry, each by what the table asks of it. Positions are in world space. */
import { class_game_frame } from '../../base/frame/class_game_frame.ts';
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import type { CMD_GF_ManageListResp } from '../../base/messages/frame/GlobalFrame.ts';
import type { Color, Node, Point } from '../../engine/index.ts';

export interface NoticeLine {
  ShowMsg(text: string, seconds?: number, color?: Color): void;
}

export interface SeatWidget {
  readonly node: Node;
  /** One of the `HN_MODE_` values. */
  readonly m_nMode: number;
  SetMode(mode: number): void;
}

export interface PropAnimations {
  /** Without a charm change the flight ends without a number. */
  PlayAnim(from: Point, to: Point, animation: number, charm?: number): void;
  playCharmAni(charm: number, at: Point, view: number): void;
}

/** What a game hands to the chat when its own messages bring an emotion or a phrase. */
export interface TableTalk {
  PlayEmotion(chair: number, index: number): void;
  PlayChat(chair: number, index: number): void;
  hearLine(user: tagUserData, text: string): void;
}

/** What the chat needs of a game: its two messages, and its voices for the phrases. */
export interface ChatGame {
  sendEmotion(index: number): unknown;
  sendPhrase(index: number): unknown;
  speak(gender: number, index: number): void;
}

export interface BlessingPanel {
  setGameIdAndPos(kind: number): void;
  setSelfUseAniPosition(at: Point, view: number): void;
  showPlayerBlessing(userId: number, view: number, at: Point): void;
  showBlessingFinishAni(view: number, at: Point): void;
}

export interface BlacklistPanel {
  /** The topic is "shuoming" for the explanation, "xiangqing" for the lists. */
  ShowLayer(show: boolean, topic: string): void;
  setValue(page: CMD_GF_ManageListResp): void;
}

export interface MembershipOffer {
  showNode(show: boolean, keepsLayout?: boolean): void;
}

export interface RankingPanel {
  readonly isOpen: boolean;
  showLayer(show: boolean, animated?: boolean): void;
  showRankBtnNode(show: boolean): void;
  SetRankInfo(players: tagUserData[]): void;
}

export interface QuickTopUp {
  ShowLayer(show: boolean, offer: number, shortfall: number): void;
}

export interface FriendOverlay {
  ShowLayer(show: boolean): void;
  readonly InviteLayer: { ShowLayer(show: boolean): void };
  readonly FriendInfoLayer: { ShowLayer(show: boolean, userId: number): void };
}

export interface Banner {
  /** A system line is red. */
  show(text: string, isSystem: boolean): void;
}

export interface BroadcastList {
  AddMessage(line: struct_broadcast_data): void;
  ShowLayer(show: boolean): void;
}

export interface SettingsPage {
  ShowLayer(show: boolean): void;
}

export interface RulesPage {
  Show(kind: number): void;
}

export interface ReplayBar {
  readonly node: Node;
  StartCount(): void;
  update_tip(): void;
}

/** Each family binds its own in the `atTable` of its `windows.ts`. A table that lacks one still accepts its messages. */
export class TableWindows extends class_game_frame {
  m_pGameAnimationLayer: PropAnimations | null = null;
  chat: TableTalk | null = null;
  m_pFriendLayer: FriendOverlay | null = null;
  m_pGameBlessLayer: BlessingPanel | null = null;
  m_pLHInfoLayer: BlacklistPanel | null = null;
  m_pVipTipNode: MembershipOffer | null = null;
  m_pFastPayLayer: QuickTopUp | null = null;
  m_pGameBroadCast: Banner | null = null;
  m_pBroadcastLayer: BroadcastList | null = null;
  m_pSetLayer: SettingsPage | null = null;
  m_pGameRuleLayer: RulesPage | null = null;
  m_pGameRankLayer: RankingPanel | null = null;
  m_pReplayLayer: ReplayBar | null = null;
}
