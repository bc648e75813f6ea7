/** The nodes of the profile page: the player's portrait at the left, purses and quiet rows at the right. */
import {
  bind,
  bindLater,
  type Children,
  ClipPlayer,
  type Finder,
  Label,
  node,
  row,
  Sprite,
  sprite,
  Toggle,
} from '../../engine/index.ts';
import { CertificateLayer, certificatePrefab } from '../../Public/account/CertificateLayer.ts';
import {
  button,
  dialog,
  fadeIn,
  figures,
  label,
  lake,
  lettering,
  listRow,
  note,
  type Press,
  palette,
  panel,
  pressable,
  radio,
  roundButton,
  rule,
  shade,
  smallButton,
  type,
} from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { ChatSynchro } from './ChatSynchro.ts';
import { FaceChoice } from './FaceChoice.ts';
import { FaceTypeLayer, faceTypePrefab } from './FaceTypeLayer.ts';
import type { ProfileHost } from './host.ts';
import { ImageEditLayer, imageEditPrefab } from './ImageEditLayer.ts';
import { PlayerCard } from './PlayerCard.ts';
import UserInfoLayer from './UserInfoLayer.ts';

/**
 * Also the span of the purses above: they stand at ±135 and are 262 wide, so their outer edges lie
 * at ±266, half of 532.
 */
const ROWS = 532;
const DETAILS_HEIGHT = 280;

/**
 * `props` come last, so a caller can shift or scale the badge. The inner name "Level" is part of
 * the path by which `cardMembers` finds the text.
 */
const badge = (name: string, props = {}) =>
  sprite(name, { w: 58, h: 36, ...props }, [label('Level', { y: 4, size: type.small })]);

/**
 * Builds the left side. The node names are a contract: `cardMembers` looks the texts and frames up
 * by them. "ButtonEdit" and "ButtonWXSame" share one place, and the runtime decides which of them
 * is active.
 */
function portrait(press: Press) {
  const frame = { w: 171, h: 171 };
  const key = { y: -196, w: 140, h: 54, ...press };
  // The three frames lie on each other in the same size. "Still" and "Lively" start inactive and
  // are handed to the card as `stillFrame` and `livelyFrame`. The change mark is hidden in the
  // mini-game runtime, where a press on the head does nothing either.
  const head = node('ImageHead', { y: 104, ...frame }, [
    sprite('Face', { picture: 'textures/lobby/man', w: 144, h: 144 }),
    sprite('Plain', { picture: 'textures/lobby/userinfo/morenkuang', ...frame }),
    sprite('Still', { ...frame, active: false }),
    bind(node('Lively', { ...frame, active: false }), ClipPlayer),
    sprite('Image_1', { picture: 'profile/change', x: 76, y: -68, active: !isWeChatGame() }),
  ]);
  return sprite('ImageHeadBack', { picture: 'profile/portrait', x: -278, y: 8 }, [
    pressable(head, { data: 'OnClickUpload', ...press }),
    row('Name', { y: -30, gap: 5 }, [label('TextNick', { size: 22, color: palette.ivory }), badge('Badge')]),
    note('TextID', { y: -84, size: type.body, color: palette.celadon }),
    note('TextAccount', { y: -118, size: type.body, color: palette.celadon }),
    smallButton('ButtonEdit', { ...key, x: -74, text: '编辑资料', data: 'edit', active: !isWeChatGame() }),
    smallButton('ButtonWXSame', { ...key, x: -74, text: '同步微信', data: 'wxsame', active: isWeChatGame() }),
    smallButton('myDress', { ...key, x: 74, kind: 'plain', text: '我的装扮', data: 'myDress' }),
  ]);
}

/**
 * `name` is the first half of the path to each amount, as in "goldNode/Amount"; `data` must be a
 * key of the page's `deeds`.
 */
const PURSES = [
  { name: 'goldNode', picture: 'ui/coin', text: '金币：', data: 'shop' },
  { name: 'diamondNode', picture: 'ui/diamond', text: '钻石：', data: 'shopDiamond' },
  { name: 'giftNode', picture: 'ui/ticket', text: '礼券：', data: 'exchangeGift' },
  { name: 'charmNode', picture: 'ui/charm', text: '魅力：', data: 'addCharm' },
];

/**
 * Lays the purses out two by two: index 0 at (−135, 204), 1 at (135, 204), 2 at (−135, 106), 3 at
 * (135, 106), with a gap of 8 both ways. The gift's plus button is inactive in the mini-game
 * runtime.
 */
const purses = (press: Press) =>
  PURSES.map(({ name, picture, text, data }, i) =>
    listRow(name, { x: i % 2 ? 135 : -135, y: i < 2 ? 204 : 106, w: 262, h: 90 }, [
      sprite('Icon', { picture, x: -96, w: 50, h: 50 }),
      note('Caption', { x: -62, y: 20, align: 'left', text }),
      figures('Amount', { x: -62, y: -14, align: 'left', size: 22 }),
      roundButton('ButtonAddGold', {
        x: 103,
        y: -2,
        size: 38,
        kind: 'secondary',
        mark: 'plus',
        data,
        ...press,
        active: name !== 'giftNode' || !isWeChatGame(),
      }),
    ]),
  );

function details(page: UserInfoLayer, press: Press) {
  // Gives x = −210, leaving the first 56 of the row to the icon.
  const left = { x: 56 - ROWS / 2, align: 'left' } as const;
  // The centre at 210 with a width of 112 puts the button's right edge at 266, flush with the row.
  // `more` comes last and can override anything before it.
  const key = (name: string, text: string, data: string, more = {}) =>
    smallButton(name, { x: ROWS / 2 - 56, y: -3, w: 112, text, data, ...press, ...more });
  // The mini-game runtime verifies nobody; its three rows share the room of four.
  const pitch = DETAILS_HEIGHT / (isWeChatGame() ? 3 : 4);
  // Rows count down from y = 49. Four rows have a pitch of 70 and stand at 14, −56, −126 and −196;
  // three have about 93.3 and stand at about 2, −91 and −184. Either way they fill 49 to −231. The
  // rule sits on a row's upper edge, so the first row has none.
  const detail = (name: string, place: number, sign: string, children: Children) =>
    node(name, { y: 49 - pitch * (place + 0.5) }, [
      sprite('Icon', { picture: `profile/${sign}`, x: 24 - ROWS / 2 }),
      place > 0 && rule('Rule', { y: pitch / 2, w: ROWS }),
      children,
    ]);
  // Spread into both radios, which thereby hold the same `group` array. A literal written out in
  // each would make two groups of one, and both could be checked at once.
  const sex = { group: [], sound: press.sound, onChange: () => page.OnEventToggSex() };
  const identity = detail('Identity', 3, 'identity', [
    label('Caption', { ...left, text: '实名认证' }),
    key('ButtonCertificate', '去认证', 'OnClickCertificate'),
    sprite('ImagePass', { picture: 'profile/stamp', x: ROWS / 2 - 60, angle: 8 }),
  ]);
  // Switched off, not left out, because `cardMembers` still looks up its button and stamp. With
  // three rows its place would be about y = −278, below the area.
  identity.active = !isWeChatGame();
  // The two VIP buttons take the same spot, and the card receives both. In the gender row the
  // plain text and the radios exclude each other, so the gender can be chosen here only in the
  // mini-game runtime.
  return [
    detail('Member', 0, 'member', [
      label('TextVip', left),
      badge('Badge', { x: left.x + 122, y: -3, scale: 0.74 }),
      key('ButtonOpenVip', '开通会员', 'openVip'),
      key('ButtonAddVip', '续费', 'addVip', { kind: 'secondary' }),
    ]),
    detail('Phone', 1, 'phone', [
      label('TextMobile', left),
      key('ButtonBindMobile', '绑定手机', 'bindMobile', { kind: 'secondary' }),
    ]),
    detail('Gender', 2, 'gender', [
      label('TextGender', { ...left, active: !isWeChatGame() }),
      node('TextGender2', { active: isWeChatGame() }, [
        label('Caption', { ...left, text: '性别：' }),
        radio('Man', { x: left.x + 90, text: '男', ...sex }),
        radio('Woman', { x: left.x + 190, text: '女', ...sex }),
      ]),
    ]),
    identity,
  ];
}

/**
 * Each entry holds the picture's name under "profile/", the title and the text, in the order
 * `charmWays` unpacks them.
 */
const CHARM_WAYS = [
  ['rose', '收到道具', '牌友送来玫瑰、丘比特等道具，您的魅力就会增加'],
  ['heart', '送出道具', '在牌桌上送出这些道具，自己也能得到十分之一的魅力'],
  ['cup', '参加魅力抢位赛', '在赛场互送道具，完成福袋任务'],
];

/**
 * The dialog's own closing and the button at the bottom run the same `onClose`. The rows stand at
 * 150, 54 and −42; a fourth at −138 would cover the note and the button.
 */
function charmWays(onClose: () => void) {
  return dialog('RiseNode', { w: 640, h: 500, title: '提升魅力', order: 5, active: false, sound: 'button', onClose }, [
    CHARM_WAYS.map(([sign, title, text], i) =>
      listRow(`Way${i}`, { y: 150 - 96 * i, w: 576, h: 86 }, [
        sprite('Icon', { picture: `profile/${sign}`, x: -240 }),
        label('Title', { x: -196, y: 18, align: 'left', size: type.label, text: title }),
        note('Text', { x: -196, y: -18, align: 'left', text }),
      ]),
    ),
    note('Limit', { y: -110, text: '拖鞋、泼水等道具会扣魅力；每位牌友每天最多让您增减10000魅力' }),
    button('Understood', { y: -174, w: 240, text: '知道了', sound: 'button', onClick: onClose }),
  ]);
}

/**
 * Translates node names into the card's members. Names that occur more than once, such as "Amount"
 * and "Badge", need their parent in the path. `badges` holds pairs of sprite and level text, the
 * portrait's first and the member row's second.
 */
const cardMembers = (at: Finder): Partial<PlayerCard> => ({
  m_pTxtID: at('TextID', Label),
  m_pTxtAccount: at('TextAccount', Label),
  m_pTxtNickName: at('TextNick', Label),
  m_pTxtGender: at('TextGender', Label),
  m_pTxtGold: at('goldNode/Amount', Label),
  m_pTxtDiamond: at('diamondNode/Amount', Label),
  m_pTxtGift: at('giftNode/Amount', Label),
  m_pTxtCharm: at('charmNode/Amount', Label),
  m_pTxtMobile: at('TextMobile', Label),
  m_pTxtVip: at('TextVip', Label),
  badges: ['Name', 'Member'].map((name) => [at(`${name}/Badge`, Sprite), at(`${name}/Badge/Level`, Label)]),
  m_pImgHead: at('Face', Sprite),
  stillFrame: at('Still', Sprite),
  livelyFrame: at('Lively', ClipPlayer),
  m_pBtnCertifitate: at('ButtonCertificate'),
  m_pImgPass: at('ImagePass'),
  m_pBtnOpenVip: at('ButtonOpenVip'),
  m_pBtnAddVip: at('ButtonAddVip'),
  m_pBtnBindMobile: at('ButtonBindMobile'),
  m_pCBMan: at('Man', Toggle),
  m_pCBWoman: at('Woman', Toggle),
});

/**
 * The page object comes before its nodes, because the buttons need its `onClick` while they are
 * being built. The finished tree starts inactive; `show` activates it.
 */
export function profilePrefab(lobby: ProfileHost) {
  const page = new UserInfoLayer();
  // Bound once, since the buttons and the charm dialog call it detached from the page.
  const onClick = page.onClick.bind(page);
  const press: Press = { sound: 'button', onClick };
  const tree = node('个人信息', { order: 50, active: false }, [
    node('Backdrop', { edge: 'all', clip: true, block: true }, [
      lake(),
      shade('Shade', { block: false, opacity: 130 }),
    ]),
    node('Bar', { x: -480, y: 320, edge: 'top left' }, [
      roundButton('Return', { x: 54, y: -46, size: 56, mark: 'back', data: 'return', isExit: true, ...press }),
      lettering('Title', { x: 100, y: -42, align: 'left', text: '个人信息', spacing: 2, rim: palette.night }),
    ]),
    panel('Card', { y: -42, w: 912, h: 544 }, [
      // Lettered a moment later, or the first opening would hold up a frame.
      fadeIn(portrait(press), 0.1, 0.1),
      fadeIn(node('Record', { x: 168 }, [purses(press), details(page, press)]), 0.1, 0.05),
    ]),
  ]);
  // Kept in a variable because two places need it: the page as a member, and `bindLater` below to
  // give it its own layers.
  const faceChoice = tree.addComponent(FaceChoice, { lobby });
  bind(tree, page, (at) => ({
    lobby,
    faceChoice,
    card: tree.addComponent(PlayerCard, cardMembers(at)),
    synchro: tree.addComponent(ChatSynchro, { lobby }),
  }));
  // Passed as functions, so that building these dialogs is left to `bindLater`. Closing the charm
  // dialog goes back through `onClick`, whose deed reads `m_pRaseNode.node`; hence the wrapping
  // object.
  bindLater(page, {
    m_pCertificateLayer: () => certificatePrefab().need(CertificateLayer),
    m_pRaseNode: () => ({ node: charmWays(() => onClick(null, 'closeRiseNode')) }),
  });
  bindLater(faceChoice, {
    m_pFaceTypeLayer: () => faceTypePrefab().need(FaceTypeLayer),
    m_pImageEditLayer: () => imageEditPrefab(lobby).need(ImageEditLayer),
  });
  return tree;
}
