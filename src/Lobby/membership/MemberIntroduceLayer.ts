/** Tells what membership brings, and a member how long theirs still runs. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { timeLeftText } from '../../base/text/timeLeft.ts';
import { dateTextIn } from '../../base/util/time.ts';
import { type Button, bind, Component, grid, Label, type Node, node, sprite } from '../../engine/index.ts';
import {
  button,
  dialog,
  label,
  note,
  palette,
  patch,
  pressable,
  roundButton,
  type,
  well,
} from '../../Public/kit/index.ts';

/** Those with a `help` have a question mark, whose data is their name. */
const PRIVILEGES = [
  {
    name: 'hyjs',
    title: '好友局数',
    text: '每天多开好友房',
    help: '会员每日好友房局数12局，年会员24局，升级后最高30局。',
  },
  { name: 'mljc', title: '魅力加成', text: '魅力涨得更快', help: '会员获得魅力时另有加成，等级越高加成越多。' },
  { name: 'qdjc', title: '签到加成', text: '签到奖励更多', help: '会员每日签到的奖励另有加成，等级越高加成越多。' },
  { name: 'voice', title: '语音聊天', text: '牌桌上开口说话' },
  { name: 'counter', title: '自定规则', text: '可禁用记牌器' },
  { name: 'dress', title: '专属装扮', text: '头像框与会员标识' },
];

interface Host {
  goShopLayer(): void;
}

/**
 * `showLayer` chooses between the part for members and the part for others, and `onClick` takes
 * the taps of the whole dialog, told apart by their data.
 */
export class MemberIntroduceLayer extends Component {
  lobby!: Host;
  newOpenVipNode!: Node;
  extendVipNode!: Node;
  lastDayLabel!: Label;
  leftDayLabel!: Label;
  tipNode!: Node;
  tipLabel!: Label;

  /**
   * Hiding runs through the same steps as showing, so an open explanation is gone when the layer
   * comes back.
   */
  showLayer(show: boolean) {
    this.node.active = show;
    this.tipNode.active = false;
    // The same number of seconds gives both the date of the end and the time left. The labels are
    // filled for non-members too, which does not show, as the part that holds them is off.
    const seconds = g_the_global_data.getMemberOverTime();
    this.extendVipNode.active = !!g_the_global_data.getVIPLevel();
    // Taken from the other part, so exactly one of the two is on.
    this.newOpenVipNode.active = !this.extendVipNode.active;
    this.lastDayLabel.text = `会员有效期至${dateTextIn(seconds)}`;
    this.leftDayLabel.text = `(剩余${timeLeftText(seconds)})`;
  }

  /**
   * A tap whose data has no `help` hides the explanation: "hyjs" opens the one on friend rooms,
   * and "space", a tap on the panel itself, closes it again.
   */
  onClick(_event: unknown, data: string) {
    const help = PRIVILEGES.find(({ name }) => name === data)?.help;
    this.tipNode.active = !!help;
    this.tipLabel.text = help ?? '';
    // The buying button closes the layer as well, before the shop is opened.
    if (data === '返回' || data === '开通会员') this.showLayer(false);
    if (data === '开通会员') this.lobby.goShopLayer();
  }
}

export function memberIntroducePrefab(lobby: Host) {
  const layer = new MemberIntroduceLayer();
  const onClick: Button['onClick'] = (event, data) => layer.onClick(event, data);
  const sound = 'button' as const;
  // The name of a privilege serves three times: as the card's node, as the file of its picture and
  // as the data by which `onClick` finds the explanation. A card without `help` gets `false` in
  // place of the button.
  const card = ({ name, title, text, help }: (typeof PRIVILEGES)[number]) =>
    well(name, { w: 268, h: 112 }, [
      sprite('Picture', { picture: `rooms/privilege/${name}`, x: -86 }),
      label('Title', { x: -42, y: 17, align: 'left', size: type.label, text: title }),
      note('Text', { x: -42, y: -18, align: 'left', text }),
      !!help && roundButton('Help', { x: 88, y: 16, size: 32, mark: 'help', data: name, sound, onClick }),
    ]);
  // A function, because each of the two parts needs a button of its own. The captions differ, but
  // both send "开通会员", so joining and renewing take the same way to the shop.
  const buy = (text: string) => button('Buy', { y: -198, w: 260, text, data: '开通会员', sound, onClick });
  const frame = { y: -37, w: 912, h: 514, title: '会员特权', order: 75, active: false, sound };
  // `Space` has the size of the whole panel, 912 by 514, so that a tap beside the buttons can also
  // close the explanation.
  const tree = dialog('MemberIntroduceLayer', { ...frame, onClose: (event) => onClick(event, '返回') }, [
    pressable(node('Space', { w: 912, h: 514 }), { data: 'space', sound, onClick }),
    sprite('Crown', { picture: 'rooms/member', x: -226, y: 168, scale: 0.7 }),
    node('newOpenVipNode', {}, [
      label('Call', { x: -160, y: 166, align: 'left', size: type.button, text: '开通会员，尊享18项特权，例如：' }),
      buy('开通会员'),
    ]),
    node('extendVipNode', {}, [
      label('LastDay', { x: -160, y: 182, align: 'left', size: type.button }),
      label('LeftDay', { x: -160, y: 146, align: 'left', color: palette.jade }),
      buy('续费会员'),
    ]),
    grid('Privileges', { y: -8, w: 828, gap: 12 }, PRIVILEGES.map(card)),
    patch('Tip', { y: 160, w: 760, h: 96, color: palette.jadeDeep }, [
      label('Help', { size: type.label, color: palette.ivory }),
    ]),
  ]);
  // The explanation's label is found through its parent, because the question marks on the cards
  // are named `Help` too.
  return bind(tree, layer, (at) => ({
    lobby,
    newOpenVipNode: at('newOpenVipNode'),
    extendVipNode: at('extendVipNode'),
    lastDayLabel: at('LastDay', Label),
    leftDayLabel: at('LeftDay', Label),
    tipNode: at('Tip'),
    tipLabel: at('Tip/Help', Label),
  }));
}
