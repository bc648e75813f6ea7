/** What the table services ask of a table's seats and panels. Positions are in world space. */
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import type { CMD_GF_ManageListResp } from '../../base/messages/frame/GlobalFrame.ts';
import type { Node, Point } from '../../engine/index.ts';

export interface SeatWidget {
  readonly node: Node;
  /** One of the `HN_MODE_` values. */
  readonly m_nMode: number;
  SetMode(mode: number): void;
}

export interface PropAnimations {
  PlayAnim(from: Point, to: Point, animation: number, charm: number): void;
  playCharmAni(charm: number, at: Point, view: number): void;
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
  showNode(show: boolean, keepsLayout: boolean): void;
}

export interface RankingPanel {
  showLayer(show: boolean, animated?: boolean): void;
  showRankBtnNode(show: boolean): void;
  SetRankInfo(players: tagUserData[]): void;
}

export interface QuickTopUp {
  ShowLayer(show: boolean, offer: number, shortfall: number): void;
}

export interface FriendOverlay {
  readonly InviteLayer: { ShowLayer(show: boolean): void };
  readonly FriendInfoLayer: { ShowLayer(show: boolean, userId: number): void };
}
