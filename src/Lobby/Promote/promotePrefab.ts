/** The promotion's window, with the inviter's page. */
import { CHARM_GOAL, MILESTONES } from '../../base/vocabulary/promotion.ts';
import { bind, Label, node, sprite, Toggle } from '../../engine/index.ts';
import {
  button,
  dialog,
  figures,
  label,
  note,
  type Press,
  palette,
  smallButton,
  tabs,
  type,
} from '../../Public/kit/index.ts';
import { SuccessCard, successCardPrefab } from '../../Public/rewards/SuccessCard.ts';
import { isWeChatGame } from '../../platform/index.ts';
import type { LobbyHost } from '../host.ts';
import { rulesDialog } from '../rulesDialog.ts';
import { CheckPage, checkPagePrefab } from './CheckPage.ts';
import { InviteeList, inviteeListPrefab } from './InviteeList.ts';
import { PromoteLayer2 } from './PromoteLayer2.ts';
import { Track, trackPrefab } from './track.ts';

/**
 * The goal and the counts are filled in from the shared values. Which chests add a counter or a
 * blessing is fixed wording in the third rule, so a change to MILESTONES may need a change here.
 */
const RULES = [
  '把您的推广码告诉好友，请好友在“填写推广码”中绑定。每人只能绑定一次，确认后不能修改。',
  `好友的游戏魅力值达到${CHARM_GOAL}即为达成，好友可领取1天月会员。`,
  `达成的好友满${MILESTONES.map(({ count }) => count).join('、')}人时，您可以各打开一个宝箱，获得同样天数的月会员；从第二个起另有记牌器，后两个还有祈福道具。`,
  '每个奖励只能领取一次。会员领取后等级不变，到期时间顺延。',
];

/**
 * The layer exists before its tree, so the handlers can refer to it while the nodes are being
 * built. Its fields are filled only by the bind at the end.
 */
export function promotePrefab(host: LobbyHost) {
  const layer = new PromoteLayer2();
  const onClick = layer.onClick.bind(layer);
  // For closing callbacks, which have no button to pass: the action takes the same way as a click,
  // with null in the button's place.
  const does = (action: string) => () => onClick(null, action);
  const press: Press = { sound: 'button', onClick };
  const entry = (name: string, x: number, text: string, data: string) =>
    smallButton(name, { x, y: -212, w: 124, kind: 'secondary', text, data, ...press });
  const share = {
    text: isWeChatGame() ? '分享好友' : '复制邀请',
    sound: 'button',
    // Calls the method directly, as sharing has no entry among the layer's actions.
    onClick: () => layer.OnBtnWeiXin(),
  } as const;
  // The order counts: onChange below tells the tabs apart by position.
  const pages = [
    ['TabGo', '我要推广'],
    ['TabCheck', '填写推广码'],
  ] as const;

  const tree = dialog(
    'PromoteLayer2',
    { w: 900, h: 560, title: '推广有奖', order: 62, active: false, sound: 'button', onClose: does('close') },
    [
      tabs('Tabs', {
        y: 206,
        w: 440,
        h: 56,
        tabs: pages,
        sound: 'button',
        // The position arrives as text, so it is compared with '0', not 0. The first tab gives
        // goTG, the other checkTG.
        onChange: (_, at) => onClick(null, at === '0' ? 'goTG' : 'checkTG'),
      }),
      node('GoPage', {}, [
        sprite('Banner', { picture: 'promotion/banner', y: 116 }, [
          label('Caption', {
            x: -268,
            y: 18,
            align: 'left',
            size: type.label,
            color: palette.ivory,
            text: '我的推广码',
          }),
          note('Hint', { x: -268, y: -12, align: 'left', color: palette.cream, text: '邀好友，领会员' }),
          figures('MyCode', { x: 34, y: 4, size: 50, spacing: 3, color: palette.gold, rim: palette.wine }),
          button('Share', { x: 304, w: 190, ...share }),
        ]),
        trackPrefab({ x: -14, y: -84 }, press),
        label('Reached', { x: -410, y: -208, align: 'left', size: type.label, color: palette.jade }),
        entry('Details', 214, '推广详情', 'tuiguangXQ'),
        entry('Explain', 350, '活动说明', 'tuiguangSM'),
      ]),
      checkPagePrefab(press),
    ],
  );
  // The rules, the list and the success card belong to the same tree, and have to be in it before
  // bind looks them up by name.
  for (const above of [
    rulesDialog(RULES, does('closeTGSM')),
    inviteeListPrefab((page) => layer.listInvitees(page), does('closeTGXQ')),
    successCardPrefab(),
  ])
    tree.add(above);
  // GoPage/Reached is given as a path because the invitee's page has a node called Reached as
  // well. Track, CheckPage, Invitees and SuccessCard are fetched as components, each with its own
  // methods for the layer to call.
  return bind(tree, layer, (at) => ({
    host,
    charmToggle: at('TabGo', Toggle),
    goTuiGuangNode: at('GoPage'),
    myNumberID: at('MyCode', Label),
    promotePlayerCnt: at('GoPage/Reached', Label),
    track: at('Track', Track),
    checkTuiGunagNode: at('CheckPage', CheckPage),
    promoteSMNode: at('Rules'),
    promoteXQNode: at('Invitees', InviteeList),
    getSuccessNode: at('SuccessCard', SuccessCard),
  }));
}
