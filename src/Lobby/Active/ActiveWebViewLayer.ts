/** An activity's page over the whole screen. */
import type { NotifyData } from '../../base/events/NotifyData.ts';
import { g_the_global_data, URL_FLAG_SECOND_INDEX, URL_FLAG_THIRD_INDEX } from '../../base/global/class_global_data.ts';
import type { struct_url_info } from '../../base/lobby_define.ts';
import { loadableAddress } from '../../base/pictures/pictureLoader.ts';
import { bind, Component, designSize, Label, node, solid, WebView } from '../../engine/index.ts';
import type { PageState } from '../../engine/webView.ts';
import { LoadingLayer, loadingPrefab } from '../../Public/dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../../Public/dialogs/TipScript.ts';
import { lettering, palette, smallButton, type } from '../../Public/kit/index.ts';
import { LobbyAudioUtils } from '../LobbyAudioUtils.ts';

const STRIP = 64;

/**
 * `SetURL` prepares a page and `ShowLayer` opens it. From then on the web view's states drive the
 * loading sign, and the page's own calls come in through the 'ccjs' scheme.
 */
export class ActiveWebViewLayer extends Component {
  static override id = 'ActiveWebViewLayer';

  /** Leads into the lobby. */
  lead!: (action: number) => void;
  webView!: WebView;
  title!: Label;
  m_pLoadingLayer!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;
  /**
   * Kept when the page is closed, so showing the layer again opens the same address.
   */
  m_strURL = '';

  /**
   * Needs the fields that `bind` sets. Addresses of the scheme go to `process_url` and are not
   * opened as pages.
   */
  override onAttach() {
    this.m_pLoadingLayer.setParentCom(this);
    this.webView.scheme = 'ccjs';
    this.webView.onScheme = (address) => g_the_global_data.process_url(address);
    this.webView.onState = (state) => this.OnWebFinished(state);
  }

  /**
   * Loads nothing yet; the page changes with the next `ShowLayer(true)`.
   */
  SetURL(address: string, title: string) {
    this.m_strURL = address;
    this.title.text = title;
  }

  ShowLayer(show: boolean) {
    LobbyAudioUtils.playMusic('button');
    // Empty when hiding and also when the address cannot be loaded. In both cases the layer goes
    // inactive and the web view is emptied, so a bad address does not leave a blank screen open.
    const address = (show && loadableAddress(this.m_strURL)) || '';
    this.node.active = address !== '';
    this.m_pLoadingLayer.ShowLoading(false);
    this.m_pTIpNodeComponent.node.active = false;
    // Set last: a 'loading' state that the new address brings would otherwise be undone by the
    // lines that switch the sign off.
    this.webView.url = address;
  }

  OnClickReturn() {
    this.ShowLayer(false);
  }

  /** A page that calls back is closed, whatever it asks for. */
  OnJsCallBackNotify(event: NotifyData<struct_url_info>) {
    // The third flag shows the page at the stored address and the second hides it; with another
    // flag or no data it stays as it is. The event's id goes on to `lead` in each case.
    const flag = event.GetData()?.flag;
    if (flag === URL_FLAG_SECOND_INDEX || flag === URL_FLAG_THIRD_INDEX) this.ShowLayer(flag === URL_FLAG_THIRD_INDEX);
    this.lead(event.GetNotifyID());
  }

  OnWebFinished(state: PageState) {
    // Page and loading sign take turns. Every state but 'loading' uncovers the page, so the sign
    // cannot stay on after a load that failed.
    this.webView.node.active = state !== 'loading';
    this.m_pLoadingLayer.ShowLoading(state === 'loading');
  }
}

/** The strip lies above the overlay and the box, so that there is always a way back. */
export function webViewPrefab(lead: ActiveWebViewLayer['lead']) {
  // The return button's handler needs the layer before its fields are bound, which is enough
  // because it runs on a click.
  const layer = new ActiveWebViewLayer();
  const { width: w, height: h } = designSize;
  // Moved down by half the strip and shorter by the whole of it, so the page ends at the bottom
  // edge and begins 64 below the top. It starts inactive and appears with the first state that is
  // not 'loading'.
  const page = node('webviewnode', { y: -STRIP / 2, w, h: h - STRIP, edge: 'all', active: false });
  page.addComponent(WebView);
  // The layer starts hidden. Its backdrop blocks presses from reaching the lobby and, at 4000 each
  // way, reaches past the design size.
  const tree = node('ActiveWebViewLayer', { order: 10, active: false }, [
    solid('ImageBack', { w: 4000, h: 4000, color: palette.jadeDeep, block: true }),
    page,
    loadingPrefab(),
    tipPrefab(),
    node('Strip', { y: (h - STRIP) / 2, w, h: STRIP, edge: 'top', order: 101 }, [
      solid('Band', { y: 100, w: 4000, h: STRIP + 200, color: palette.jade }),
      lettering('Heading', { y: 2, size: type.button, spacing: 2, rim: palette.jadeDeep }),
    ]),
    smallButton('Return', {
      x: 76 - w / 2,
      y: (h - STRIP) / 2 - 2,
      w: 120,
      edge: 'top left',
      order: 102,
      kind: 'plain',
      mark: 'back',
      text: '返回',
      isExit: true,
      onClick: () => layer.OnClickReturn(),
    }),
  ]);
  // `lead` is handed in along with the nodes, since `OnJsCallBackNotify` calls it without a test.
  return bind(tree, layer, (at) => ({
    lead,
    webView: page.need(WebView),
    title: at('Heading', Label),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
  }));
}
