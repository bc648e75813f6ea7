/** The copyright text, which the server keeps and every opening fetches anew. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { playMusic } from '../../base/global/scenes.ts';
import { HTTP_COPY_RIGHT, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { asText } from '../../base/text/json.ts';
import { bind, Label } from '../../engine/index.ts';
import { LoadingLayer, loadingPrefab } from '../dialogs/LoadingLayer.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { list, note, palette, type } from '../kit/index.ts';
import { COLUMN, PANEL } from './rows.ts';

/**
 * readWebReply takes these for its faults. `shape` is also used below, for a reply that is no
 * fault but has no text as its content.
 */
const WORDS: ReplyWords = {
  relay: '获取版权信息失败...',
  parse: '解析版权信息失败...',
  shape: '解析版权信息时发生错误...',
};

/**
 * An opening first clears the panel in ShowLayer, then onOpened puts up the loading sign and sends
 * the request, and on_http_copy_right ends the wait.
 */
export class SoftwareCopyrightLayer extends SlideLayer {
  static override id = 'SoftwareCopyrightLayer';

  m_pTxtMsg!: Label;
  m_pLoadingLayer!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;

  override onLoad() {
    this.m_pLoadingLayer.setParentCom(this);
  }

  /**
   * Runs for opening and closing alike, so the text of the last visit is not seen while the new
   * one is fetched.
   */
  override ShowLayer(show: boolean) {
    super.ShowLayer(show);
    this.m_pTxtMsg.node.active = false;
    this.m_pLoadingLayer.ShowLoading(false);
  }

  override OnClickReturn() {
    playMusic('click');
    super.OnClickReturn();
  }

  protected override onOpened() {
    // The sign goes up before the request, so that even an answer given during the call would find
    // it there to take down.
    this.m_pLoadingLayer.ShowLoading(true);
    this.HttpGetCopyRight();
  }

  HttpGetCopyRight() {
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_COPY_RIGHT, { type: 1 }), this, this.on_http_copy_right);
  }

  on_http_copy_right(_: null, message: struct_receive_web_msg) {
    this.m_pTxtMsg.node.active = true;
    this.m_pLoadingLayer.ShowLoading(false);
    const reply = readWebReply(message, WORDS);
    // Undefined stands for two failures, a faulty reply and a content that is not text. They are
    // told apart again for the notice.
    const content = reply.fault ? undefined : asText(reply.data.content);
    // A failure that arrives after the panel was closed is not told.
    if (content !== undefined) this.m_pTxtMsg.text = content;
    else if (this.isOpen) this.m_pTIpNodeComponent.notice(reply.fault ? reply.text : WORDS.shape);
  }
}

export function copyrightPrefab() {
  const set = { align: 'left', anchor: [0.5, 0.5], wrap: COLUMN - 16, size: type.body, lineHeight: 32 } as const;
  const tree = slidePanel('SoftwareCopyrightLayer', { w: PANEL, title: '软件版权', order: 10 }, [
    list('Scroll', { y: -44, w: COLUMN, h: 552, padding: 24, edge: 'top bottom' }, [
      note('Message', { ...set, color: palette.ink }),
    ]),
  ]);
  // Both layers must be in the tree before bind looks them up by name.
  tree.add(loadingPrefab());
  tree.add(tipPrefab());
  return bind(tree, SoftwareCopyrightLayer, (at) => ({
    m_pTxtMsg: at('Message', Label),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
  }));
}
