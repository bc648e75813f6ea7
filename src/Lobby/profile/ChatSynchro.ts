/** In the mini-game runtime: has the service take over the nickname and face of the chat account. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_WX_SYNCHRO, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { textOf } from '../../base/text/json.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { Component } from '../../engine/index.ts';
import { type MiniGameRuntime, platform } from '../../platform/index.ts';
import type { ProfileHost } from './host.ts';

/**
 * Asks the runtime for the account's data, sends it to the service and shows the answer as a
 * notice. `begin` raises the loading overlay and `ask` chooses the way: with permission the data
 * goes out at once, without it the player is shown a node for the synchronisation. The overlay
 * stays up until the reply arrives or that node is shown.
 */
const WORDS: ReplyWords = {
  relay: '获取同步昵称头像回馈失败({flag})',
  parse: '解析回馈失败...',
  shape: '解析同步昵称头像回馈时发生错误...',
};

export class ChatSynchro extends Component {
  lobby!: ProfileHost;

  /** Where the runtime fails, the overlay tells of its time-out. */
  begin() {
    if (!platform.miniGame) return;
    this.lobby.m_pLoadingLayer.ShowLoading(true);
    this.ask(platform.miniGame).catch(console.debug);
  }

  HttpWeiXinSynchro(code: string, encryptedData: string, iv: string) {
    // The encrypted data and its iv are URL-encoded here; the login code is handed on as it came.
    const values = { code, encryptedData: UrlEncodeString(encryptedData), iv: UrlEncodeString(iv) };
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_WX_SYNCHRO, values), this, this.on_http_wx_synchro);
  }

  on_http_wx_synchro(_: null, message: struct_receive_web_msg) {
    // Lowered before the reply is read, so a faulty answer ends the waiting too.
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    const reply = readWebReply(message, WORDS);
    this.lobby.m_pTIpNodeComponent.notice(reply.fault ? reply.text : textOf(reply.body.resmsg));
  }

  private async ask(runtime: MiniGameRuntime) {
    // Nothing is requested from the service until the player has granted access to the user info.
    if ((await runtime.getSetting())['scope.userInfo']) {
      const { encryptedData, iv } = await runtime.getUserInfo();
      this.HttpWeiXinSynchro(await runtime.login(), encryptedData, iv);
    } else if (!this.destroyed) {
      // The overlay goes first, since the player now has to act on the node.
      this.lobby.m_pLoadingLayer.ShowLoading(false);
      this.lobby.showSyncWXNode(true, 1);
    }
  }
}
