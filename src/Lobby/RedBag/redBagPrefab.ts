/** The red packets' window, with its two closed envelopes. */
import { PACKET } from '../../base/vocabulary/promotion.ts';
import { act, bind, type Children, ease, type NodeProps, node, row, sprite } from '../../engine/index.ts';
import {
  closeButton,
  glow,
  label,
  lettering,
  PopIn,
  type Press,
  type PressProps,
  palette,
  pictureButton,
  shade,
  smallButton,
  type,
} from '../../Public/kit/index.ts';
import { SuccessCard, successCardPrefab } from '../../Public/rewards/SuccessCard.ts';
import { rulesDialog } from '../rulesDialog.ts';
import { ClaimList, claimListPrefab } from './ClaimList.ts';
import { Records, recordsPrefab } from './Records.ts';
import { type PacketHost, RedBagLayer } from './RedBagLayer.ts';
import { Sender, senderPrefab } from './Sender.ts';

/**
 * The amounts come from PACKET, so these texts follow a change there. The ending of a packet and
 * its reward are worded by hand.
 */
const RULES = [
  `每个红包有${PACKET.gold}金币，由游戏赠送，不花您的金币。`,
  `红包随机分成${PACKET.parts}份，每份至少${PACKET.leastPart}金币。每人限领一份。`,
  `${PACKET.parts}份全部领完后，发红包的人可以领取1天月会员。`,
  `发出红包满${PACKET.hoursBetween}小时并领取奖励后，就可以再发一个。`,
  '游客用户不能分享或领取红包。',
];

/**
 * The layer is made before its tree because the buttons need its handlers. bind then joins the two
 * and fills the layer's node fields, so no handler may run before the end.
 */
export function redBagPrefab(host: PacketHost) {
  const layer = new RedBagLayer();
  // Bound to the layer, as the buttons call it as a bare function.
  const onClick = layer.onClick.bind(layer);
  // For close callbacks, which pass no button: the action goes in with null for the event.
  const does = (action: string) => () => onClick(null, action);
  const press: Press = { sound: 'button', onClick };
  // Builds a new row at each call, since both envelopes and the claims need one of their own. Only
  // the place and the kind differ.
  const entries = (props: NodeProps, kind: 'plain' | 'secondary') =>
    row('Entries', { gap: 16, ...props }, [
      smallButton('MyRecords', { w: 132, kind, text: '我的记录', data: 'myRecord', ...press }),
      smallButton('Explain', { w: 132, kind, text: '活动说明', data: 'shuoming', ...press }),
    ]);
  // The name comes from y, so lines at different heights in one envelope get different names.
  const line = (y: number, text: string) => label(`Line${y}`, { y, size: type.label, color: palette.ivory, text });

  // Both envelopes share the light, the close button and the entries. The seal's own props decide
  // what it does: 'share' for Send, with the button sound, and 'open' for Open, passed without
  // one.
  function envelope(name: string, word: string, seal: PressProps, children: Children) {
    // The picture and the word share this node so that they swell together, while the button
    // around them keeps its size.
    const beat = node('Beat', {}, [
      sprite('Gold', { picture: 'redbag/seal' }),
      lettering('Word', { y: 3, size: 60, color: palette.wine, text: word }),
    ]);
    // One beat lasts 1.2 seconds, growing to 1.08 and back to 1. It starts at build time and goes
    // on for ever.
    beat.run(act.forever(act.scaleTo(0.6, 1.08, ease.soft), act.scaleTo(0.6, 1, ease.soft)));
    // Starts hidden; showPage makes it active when its page is chosen.
    const page = node(name, { y: 28, active: false }, [
      glow('Light', { w: 900, h: 760, color: palette.gold, opacity: 120 }),
      sprite('Envelope', { picture: 'redbag/closed', block: true }),
      children,
      pictureButton('Seal', { y: -24, w: 140, h: 140, ...seal }, [beat]),
      closeButton('Close', { x: 226, y: 226, data: 'close', ...press }),
      entries({ y: -296 }, 'plain'),
    ]);
    page.addComponent(PopIn);
    return page;
  }

  // A card may open it over any window.
  const tree = node('RedBagLayer', { order: 96, active: false }, [
    shade('Shade'),
    envelope('Send', '发', { data: 'share', ...press }, [
      lettering('Title', { y: 168, size: 60, spacing: 4, color: palette.gold, rim: palette.wine, text: '天天红包' }),
      line(100, `${PACKET.gold}金币，免费送好友`),
      line(-140, `${PACKET.parts}位好友领完`),
      line(-176, '您再得1天月会员'),
    ]),
    envelope('Open', '开', { data: 'open', onClick }, [
      senderPrefab({ y: 176 }),
      line(76, '给您发了一个红包'),
      lettering('Wish', { y: -160, color: palette.gold, rim: palette.wine, text: '恭喜发财 大吉大利' }),
    ]),
    claimListPrefab(press, does('close'), entries({ y: -226 }, 'secondary')),
    rulesDialog(RULES, does('closeSM')),
    recordsPrefab((page) => layer.listRecords(page)),
    successCardPrefab(),
  ]);
  // Both the open envelope and the claims hold a Sender, so the path names the envelope. The
  // claims' own is bound inside ClaimList.
  return bind(tree, layer, (at) => ({
    host,
    sendNode: at('Send'),
    openNode: at('Open'),
    cardSender: at('Open/Sender', Sender),
    getNode: at('Claims', ClaimList),
    shuoMingNode: at('Rules'),
    recordNode: at('Records', Records),
    getSuccessNode: at('SuccessCard', SuccessCard),
  }));
}
