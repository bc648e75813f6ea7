/** The share row: passes the game on, and claims the day's reward for that. */
import { RELOAD_IF_LONG, RELOAD_NEVER } from '../../base/frame/background.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { HTTP_DO_SIGN, HTTP_GET_SIGNDATA, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { bind, Component } from '../../engine/index.ts';
import { type } from '../../Public/kit/index.ts';
import { shareGame } from '../../Public/shareGame.ts';
import { isAndroid, isWeChatGame } from '../../platform/index.ts';
import { asFlag, bookReward, takeReply, toast } from '../services.ts';
import type { DayMissionLayer } from './DayMissionLayer.ts';
import { dayRow, plainText, rowKey } from './row.ts';

const STATE_WORDS: ReplyWords = {
  relay: '获取分享信息失败({flag})',
  parse: '解析分享信息失败...({flag})',
  shape: '解析分享信息时发生错误...',
};
const CLAIM_WORDS: ReplyWords = {
  relay: '分享失败({flag})',
  parse: '解析分享失败...({flag})',
  shape: '解析分享时发生错误...',
};

export class WXShareNode extends Component {
  static override id = 'WXShareNode';

  panel!: DayMissionLayer;

  /** Today's reward has been had. A lobby may stay open over midnight. */
  get m_bShareToday() {
    return data.get_day() <= data.get_share_day();
  }

  /** A card of the mini-game runtime earns nothing: it says nothing of whether it was sent. */
  async onclickevent() {
    this.panel.node.active = false;
    if (!this.m_bShareToday) data.set_share_today(1);
    const { lobby } = this.panel;
    // The friend is chosen in another application, and a restart at the return would lose the answer.
    if (isAndroid()) lobby.reloadFlag = RELOAD_NEVER;
    const wentThrough = await shareGame(lobby.m_pToastLayer);
    if (isAndroid()) lobby.scheduleOnce(() => (lobby.reloadFlag = RELOAD_IF_LONG), 0);
    if (!wentThrough || isWeChatGame() || !data.get_share_today()) return;
    data.m_bIsWXShareSuccess = true;
    // The service is asked anew: an earlier share may have been paid, and only the answer missed. And unlike the claim,
    // a question waits for a gate that was lost in the background.
    data.set_share_day(0);
    // Otherwise the next lobby claims it.
    if (!this.destroyed) this.HttpGetShareInfo();
  }

  /** The service is asked only once on a device; from then on the stored day decides. */
  HttpGetShareInfo() {
    if (data.get_share_day() === 0)
      return g_the_web_socket.sendWeb(data.make_url3(HTTP_GET_SIGNDATA, { share: 1 }), this, this.on_http_shareinfo);
    this.claimPending();
  }

  HttpDoShare() {
    g_the_web_socket.sendWeb(data.make_url3(HTTP_DO_SIGN, { share: 1 }), this, this.on_http_doshare);
  }

  on_http_shareinfo(_: null, message: struct_receive_web_msg) {
    takeReply(this.panel.lobby, message, STATE_WORDS, ({ share_today }) => {
      const isHad = asFlag(share_today);
      if (isHad === undefined) return false;
      if (isHad) this.markHad();
      else data.set_share_day(data.get_day() - 1);
      this.claimPending();
      return true;
    });
  }

  on_http_doshare(_: null, message: struct_receive_web_msg) {
    const { lobby } = this.panel;
    takeReply(lobby, message, CLAIM_WORDS, ({ changegold }) =>
      bookReward(changegold, (gold) => {
        toast(lobby, `分享成功，获得 ${gold} 金币`);
        this.markHad();
      }),
    );
  }

  private claimPending() {
    if (!data.get_share_today() || !data.m_bIsWXShareSuccess) return;
    data.m_bIsWXShareSuccess = false;
    this.HttpDoShare();
  }

  private markHad() {
    data.m_bIsWXShareSuccess = false;
    data.set_share_today(0);
    data.set_share_day(data.get_day());
  }
}

export function shareRow(panel: DayMissionLayer) {
  const row = new WXShareNode();
  const text = isWeChatGame() ? '去分享' : isAndroid() ? '微信分享' : '复制下载链接';
  const words = plainText(`邀请你的好友一起来玩${g_config.m_strCS}人自己的棋牌`);
  const tree = dayRow('WXShareNode', 'daily/share', '好友分享', words, [
    rowKey('ButtonShare', {
      text,
      size: text.length > 4 ? type.body : 22,
      sound: 'button',
      onClick: () => row.onclickevent(),
    }),
  ]);
  bind(tree, row, { panel });
  return row;
}
