/** Asks a player who has logged on at another device whether to go on here. No other box takes the question's place. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { MSG_LOGGED_ON_ELSEWHERE, MSG_OK_UNHEARD } from '../../base/vocabulary/index.ts';
import { bind, Component, node } from '../../engine/index.ts';
import { TipNode, tipPrefab } from './TipScript.ts';

class ElsewhereBox extends Component {
  /** Few players ever see it. */
  private box: TipNode | undefined;

  /** Android's boxes lie over each other, and an OK that nobody has heard may have been to this question. */
  private readonly observers = { [MSG_LOGGED_ON_ELSEWHERE]: this.ask, [MSG_OK_UNHEARD]: this.ask };

  override onEnable() {
    addObservers(this, this.observers);
    this.ask();
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  ask() {
    if (!g_the_web_socket.isElsewhere) return;
    this.box ??= this.node.add(tipPrefab()).need(TipNode);
    this.box.confirm('您的账号在其他设备登录，是否重新登录？', () => g_the_web_socket.on_btn_relogin());
  }
}

export const elsewherePrefab = () => bind(node('ElsewhereBox', { order: 102 }), ElsewhereBox, {});
