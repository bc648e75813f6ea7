/** The logons that a web service grants before the logon server is asked, and what the player sees meanwhile. */
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../base/gate/webReply.ts';
import { LOGON_TYPE, type struct_receive_web_msg } from '../base/lobby_define.ts';
import { class_game_logon_callback } from '../base/logon/class_game_lobby.ts';
import { asText } from '../base/text/json.ts';
import type { UserProfile } from '../platform/miniGame.ts';
import { sceneOf } from './LogonScene.ts';
import { adoptAccount, chatAddress, codeAddress, phoneAddress, STALE_LOGIN_CODE, WORDS } from './webLogons.ts';

const { LOGON_KIND_LOCAL, LOGON_KIND_3RD_WEIXIN, LOGON_KIND_3RD_MOBILE } = LOGON_TYPE;

/**
 * Each logon here asks the web service first and goes on with `logOn` only when the answer has no
 * fault. Answers pass through `read`, which ends the wait and tells the fault, so the handlers
 * have only the rest to decide. The logon with an account is the exception: adoptAccount reads its
 * answer.
 */
export abstract class WebLogonLayer extends class_game_logon_callback {
  /** Goes on at the logon server. */
  protected abstract logOn(kind: number, account: string, password: string): void;
  /** The runtime's login code is used up. */
  protected abstract refreshCode(): void;

  protected get scene() {
    return sceneOf(this);
  }

  /**
   * The panels close only on success, so after a fault the form is still there with its input.
   */
  HttpTestUserLogin(account: string, password: string) {
    adoptAccount(this, account, password, WORDS.account, (fault) => {
      this.endWait();
      if (fault) return this.tell(fault);
      this.scene.closePanels();
      this.logOn(LOGON_KIND_LOCAL, account, password);
    });
  }

  HttpGetLogonCode(phone: string) {
    // The number travels in the closure, because the panel may show another one by the time the
    // answer comes.
    g_the_web_socket.sendWeb(codeAddress(phone), this, (_, message) => this.on_http_get_code(message, phone));
  }

  /** The player may have gone on to another number meanwhile. */
  private on_http_get_code(message: struct_receive_web_msg, phone: string) {
    const panel = this.scene.m_pPhoneLoginPassLayer;
    // Dropped before `read`, which would end a wait that may belong to a later request. If the
    // panel is closed the answer still counts: only an open panel with another number makes it
    // stale.
    if (panel.isOpen && panel.m_pTxtPhoneNum.text !== phone) return;
    const { fault } = this.read(message, WORDS.code);
    // The fault itself has been told by `read`. After a 'relay' fault the panel stays, so the code
    // can be asked for again there; any other fault closes it.
    if (!fault) this.tell('验证码获取成功');
    else if (fault !== 'relay') panel.ShowLayer('', false);
  }

  /**
   * Number and code are used twice: at the web service, and then as account and password at the
   * logon server. The overlay is up to the caller, unlike in HttpWeiXinLogon.
   */
  HttpMobileLogon(phone: string, code: string) {
    g_the_web_socket.sendWeb(phoneAddress(phone, code), this, (_, message) =>
      this.on_http_mobile_logon(message, phone, code),
    );
  }

  private on_http_mobile_logon(message: struct_receive_web_msg, phone: string, code: string) {
    if (this.read(message, WORDS.phone).fault) return;
    this.scene.closePanels();
    this.logOn(LOGON_KIND_3RD_MOBILE, phone, code);
  }

  HttpWeiXinLogon(code: string, profile?: UserProfile) {
    this.wait();
    g_the_web_socket.sendWeb(chatAddress(code, profile), this, this.on_http_wx_logon);
  }

  on_http_wx_logon(_: null, message: struct_receive_web_msg) {
    const reply = this.read(message, WORDS.chat);
    if (reply.fault) {
      // The player has been told by now. The new code is for the next try; this one is not
      // repeated.
      if (reply.code === STALE_LOGIN_CODE) this.refreshCode();
      return;
    }
    const [userId, token] = [asText(reply.data.userid), asText(reply.data.token)];
    // Both are needed. A reply that passed `read` but lacks one is treated as malformed, not sent
    // on with a gap.
    if (userId && token) this.logOn(LOGON_KIND_3RD_WEIXIN, userId, token);
    else this.tell(WORDS.chat.shape);
  }

  /**
   * Ends the wait before anything is told, for good answers and bad ones alike. Callers get the
   * whole reply and need not tell `reply.text` again.
   */
  private read(message: struct_receive_web_msg, words: ReplyWords) {
    this.endWait();
    const reply = readWebReply(message, words);
    if (reply.fault) this.tell(reply.text);
    return reply;
  }

  /** Shows the busy overlay. If it runs out, the player is left with the logon kinds. */
  wait(seconds?: number) {
    // Without a number the overlay uses its own time; the scene passes Infinity while the start is
    // still going on.
    this.scene.m_pLoadingLayer.awaitNext(seconds);
  }

  protected endWait() {
    this.scene.m_pLoadingLayer.ShowLoading(false);
  }

  protected tell(text: string, onOk?: () => void) {
    this.scene.m_pTIpNodeComponent.notice(text, onOk);
  }
}
