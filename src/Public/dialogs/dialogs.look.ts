/** The boxes and overlays that all screens share. */
import type { Looks } from '../../../test/looks.ts';
import { CMD_GF_ReqDissTableInfo } from '../../base/messages/frame/GlobalFrame.ts';
import { bind, canvas, finder } from '../../engine/index.ts';
import { button, field, lake } from '../kit/index.ts';
import { DissRoomLayer, dissRoomPrefab } from '../table/DissRoomLayer.ts';
import { DialogLayer, dialogPrefab } from './DialogLayer.ts';
import { overlayMembers, overlays } from './overlays.ts';
import { SlideLayer, slidePanel } from './SlideLayer.ts';

/**
 * Mounts the overlays over the lake with the given `show` and hands back their members. Passing
 * through `overlayMembers` also gives the busy overlay its fellow members, as in a real scene.
 */
const scene = (show: Parameters<Looks[string]>[0]) => overlayMembers(finder(show(canvas([lake(), overlays()]))));

const VOTE =
  '【小雨点】申请解散房间，请等待其他玩家选择。超过180秒未选择，则默认同意。\n【老张】同意解散\n【阿梅】等待选择\n【青竹】等待选择';

export default {
  notice(show) {
    const { m_pTIpNodeComponent, m_pToastLayer } = scene(show);
    m_pTIpNodeComponent.notice('钻石数量不足，请前往商城购买');
    m_pToastLayer.ShowMsg('网络连接断开，尝试重新连接…');
  },
  long(show) {
    // Ten times a sentence of 29 signs makes 290, so this look shows how the box copes with a text
    // far beyond a usual question.
    scene(show).m_pTIpNodeComponent.confirm(
      '服务器将于今晚维护，维护期间无法进入房间，请提前结束牌局。'.repeat(10),
      () => {},
    );
  },
  busy: (show) => scene(show).m_pLoadingLayer.ShowLoading(true),
  question(show) {
    const text = '您是否希望保留当前房间，等待其他好友加入？保留房间期间将无法进入金币场。';
    show(dialogPrefab()).need(DialogLayer).ask(text, ['保留房间'], ['解散房间']);
  },
  vote(show) {
    const layer = show(dissRoomPrefab()).need(DissRoomLayer);
    // The count starts at 172, as if 8 of the 180 seconds that the text names had gone by.
    layer.SetDissInfo(new CMD_GF_ReqDissTableInfo({ curWaitTime: 172 }));
    layer.showVote(VOTE, true);
  },
  slide(show) {
    const panel = slidePanel('Account', { title: '账号登录' }, [
      field('Name', { y: 140, w: 376, mark: 'user', hint: '请输入账号' }),
      field('Password', { y: 64, w: 376, mark: 'lock', hint: '请输入密码' }),
      button('Go', { y: -40, w: 376, text: '登录' }),
    ]);
    // The panel goes into the canvas first and is opened afterwards, through the component that
    // `bind` has put on it.
    show(canvas([lake(), bind(panel, SlideLayer)]));
    panel.need(SlideLayer).ShowLayer(true);
  },
} satisfies Looks;
