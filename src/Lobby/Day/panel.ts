/** The nodes of the daily panel. */
import { bind, Label, node, ScrollView, sprite } from '../../engine/index.ts';
import { list, pressable, shade, titledPanel } from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import type { ButtonText } from '../buttons.ts';
import { type DayHost, DayMissionLayer } from './DayMissionLayer.ts';
import { reliefRow } from './DiBaoNode.ts';
import { dayRow, plainText, ROW, rowKey, sentence, sum, words } from './row.ts';
import { signRow } from './SignNode.ts';
import { shareRow } from './WXShareNode.ts';

const GAP = 10;

/**
 * The panel component is made before its nodes, so that the rows and buttons can refer to it. Its
 * fields are filled only by bind at the end; until then no handler may run.
 */
export function dayPrefab(lobby: DayHost) {
  const panel = new DayMissionLayer();
  const onClick = panel.OnClickEvent.bind(panel);
  // The mini-game runtime has more rows than fit, and shows half of one to say so.
  const listHeight = (isWeChatGame() ? 3.6 : 3) * (ROW.h + GAP) - GAP;
  // The body is 92 taller than the list, which leaves room for the title and the edges.
  const h = listHeight + 92;
  // The makers return the components, not their nodes, as the panel keeps them for its calls. The
  // list below takes each one's node.
  const [m_pSignNode, m_pWXShareNode, m_pDiBaoNode] = [
    signRow(panel, listHeight / 2 - 114),
    shareRow(panel),
    reliefRow(panel),
  ];
  // The tip is laid into the body after the list, so it covers the rows and is not clipped. A
  // press on it goes through the panel's handler.
  const tip = pressable(m_pSignNode.m_pTipContent, { data: 'hidetip', sound: 'button', onClick });
  // These keys lead out of the panel: their data goes to the lobby's click handler, not to
  // OnClickEvent.
  const lobbyKey = (text: string, data: ButtonText) => [
    rowKey('ButtonGo', { text, data, sound: 'button', onClick: lobby.onClickBtn.bind(lobby) }),
  ];
  const gift = sentence(words('Way', '进入【我的】，领取关注礼包'), sum('TextGift', ''), words('Unit', '金币'));

  const body = titledPanel(
    'Back',
    { y: -14, w: ROW.w + 56, h, title: '每日必做', sound: 'button', onClose: () => onClick(null, 'close') },
    [
      list('Rows', { y: -4, w: ROW.w, h: listHeight, gap: GAP }, [
        [m_pSignNode, m_pWXShareNode, m_pDiBaoNode].map((each) => each.node),
        dayRow('GZHNode', 'daily/follow', `关注【${settings.officialAccount}】公众号`, gift, [
          rowKey('ButtonFollow', { text: '点击关注', data: 'gzh', sound: 'button', onClick }),
        ]),
        isWeChatGame()
          ? dayRow(
              'RedBagNode',
              'daily/packet',
              '天天红包',
              plainText('与好友一起抢红包'),
              lobbyKey('去发红包', '送红包'),
            )
          : dayRow(
              'TuiGuangNode',
              'daily/promote',
              '推广有奖',
              plainText('推广给您的好友可免费获取会员'),
              lobbyKey('点击推广', '推广有奖'),
            ),
      ]),
      sprite('Present', { picture: 'daily/present', x: 56 - ROW.w / 2, y: h / 2 + 14 }),
      tip,
    ],
  );
  // The names looked up here have to match those given to the nodes above. The layer starts
  // inactive, and m_vBig keeps the body's open place, as closing moves it.
  return bind(node('DayLayer', { order: 40, active: false }, [shade('Shade'), body]), panel, (at) => ({
    lobby,
    shade: at('Shade'),
    m_pBack: body,
    m_vBig: { x: body.x, y: body.y },
    m_pScrollView: at('Rows', ScrollView),
    m_pSignNode,
    m_pWXShareNode,
    m_pDiBaoNode,
    m_pGZHNode: at('GZHNode'),
    m_pGZHGoldLabel: at('TextGift', Label),
  }));
}
