/** The windows that a table may carry, and what shared code asks of the parts that each game makes itself. */
import { class_game_frame } from '../../base/frame/class_game_frame.ts';
import type { Color, Node } from '../../engine/index.ts';
import type { LHInfoLayer } from '../blacklist/LHInfolayer.ts';
import type { GameBlessLayer } from '../blessing/GameBlessLayer.ts';
import type { BroadcastLayer } from '../broadcast/BroadcastLayer.ts';
import type { GameBroadcast } from '../broadcast/GameBroadcast.ts';
import type { TableChat } from '../chat/TableChat.ts';
import type { GameAnimationLayer } from '../gifts/GameAnimationLayer.ts';
import type { vipTipNode } from '../membership/vipTipNode.ts';
import type { FastPayLayer } from '../pay/FastPayLayer.ts';
import type { GameRankLayer } from '../ranking/GameRankLayer.ts';
import type { ReplayLayer } from '../replay/ReplayLayer.ts';
import type { GameOneRuleLayer } from '../rules/RuleLayers.ts';
import type { SettingLayer } from '../settings/SettingLayer.ts';

export interface NoticeLine {
  ShowMsg(text: string, seconds?: number, color?: Color): void;
}

export interface SeatWidget {
  readonly node: Node;
  /** One of the `HN_MODE_` values. */
  readonly m_nMode: number;
  SetMode(mode: number): void;
}

/** What the chat needs of a game: its two messages, and its voices for the phrases. */
export interface ChatGame {
  sendEmotion(index: number): unknown;
  sendPhrase(index: number): unknown;
  speak(gender: number, index: number): void;
}

/** The friend hub is the lobby's, which cannot be named here. */
interface FriendOverlay {
  ShowLayer(): void;
  readonly InviteLayer: { ShowLayer(show: boolean): void };
  readonly FriendInfoLayer: { ShowLayer(show: boolean, userId: number): void };
}

/** Each family binds its own in the `atTable` of its `windows.ts`. Null where the traits leave it out. */
export class TableWindows extends class_game_frame {
  m_pGameAnimationLayer!: GameAnimationLayer;
  chat: TableChat | null = null;
  m_pFriendLayer: FriendOverlay | null = null;
  m_pGameBlessLayer: GameBlessLayer | null = null;
  m_pLHInfoLayer: LHInfoLayer | null = null;
  m_pVipTipNode: vipTipNode | null = null;
  m_pFastPayLayer: FastPayLayer | null = null;
  m_pGameBroadCast: GameBroadcast | null = null;
  m_pBroadcastLayer: BroadcastLayer | null = null;
  m_pSetLayer: SettingLayer | null = null;
  m_pGameRuleLayer: GameOneRuleLayer | null = null;
  m_pGameRankLayer: GameRankLayer | null = null;
  m_pReplayLayer: ReplayLayer | null = null;
}
