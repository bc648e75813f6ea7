/** Reminds a member, in the first lobby after a logon, that the membership is about to end. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { wholeOf } from '../../base/text/json.ts';
import { bind, Component, Label, rgb, Toggle } from '../../engine/index.ts';
import { button, checkbox, dialog, label, type Press, palette, patch, type } from '../../Public/kit/index.ts';

/**
 * In seconds, like the remaining time that it is compared with.
 */
const DAY = 86_400;
/**
 * Longest first, because timeText takes the first unit that the time exceeds.
 */
const UNITS = [
  [DAY, ' 天'],
  [3600, '小时'],
  [60, '分钟'],
] as const;
/** With how many days left the tip comes, and with how many it is urgent. */
const WARNINGS = { year: { from: 30, urgent: 7 }, month: { from: 7, urgent: 3 } };

/**
 * Rounds down to a single unit. The comparison is strict: 200,000 seconds give 2 days, but exactly
 * 86,400 give 24 hours, and 60 or fewer are shown as seconds.
 */
function timeText(seconds: number) {
  const [length, unit] = UNITS.find(([length]) => seconds > length) ?? [1, ' 秒'];
  return Math.floor(seconds / length) + unit;
}

export class ExpiryTip extends Component {
  time!: Label;
  silence!: Toggle;

  checkMemberExpire() {
    const [member, left] = [g_the_global_data.getVIPLevel(), g_the_global_data.getMemberOverTime()];
    // close() stores the current day here, so the tip stays away until get_day() returns a greater
    // number.
    const isSilenced = g_the_global_data.get_day() <= wholeOf(g_the_global_data.get_config_value('expire_day', '0'));
    if (!member || !g_the_global_data.m_bFromLogonToLobby || isSilenced) return;
    const { from, urgent } = WARNINGS[member.vipType];
    // The limits themselves count: a yearly member with exactly 30 days left sees the tip in
    // green, and from 7 days down in orange.
    if (left > from * DAY) return;
    this.time.text = timeText(left);
    this.time.color = left <= urgent * DAY ? rgb(255, 90, 0) : rgb(86, 255, 40);
    this.node.active = true;
  }

  /**
   * The checkbox is read only on closing; ticking it stores nothing by itself.
   */
  close() {
    this.node.active = false;
    if (this.silence.checked) g_the_global_data.set_config_value('expire_day', g_the_global_data.get_day());
  }
}

/**
 * Built hidden, until checkMemberExpire shows it. The names 'time' and 'tip' are what bind looks
 * up, so they must change together.
 */
export function expiryTipPrefab(press: Press) {
  const frame = { w: 560, h: 400, title: '会员到期', panelName: 'qiangweisai_goumaidi', order: 90, active: false };
  const tree = dialog('vipOverTimeTip', frame, [
    label('Words', { y: 122, text: '您的会员即将到期，剩余时间', size: type.label }),
    patch('qiangweisai_goumaibantoumingdi', { y: 48, w: 280, h: 76, color: palette.night }, [
      label('time', { size: type.title }),
    ]),
    checkbox('tip', { x: -66, y: -30, text: '今日不再提醒', ink: palette.inkSoft, sound: 'button' }),
    button('Later', {
      x: -120,
      y: -116,
      w: 220,
      kind: 'secondary',
      text: '知道了',
      data: 'closeOvertime',
      isExit: true,
      ...press,
    }),
    button('Renew', { x: 120, y: -116, w: 220, text: '立即续费', data: 'overtimeXuFei', ...press }),
  ]);
  return bind(tree, ExpiryTip, (at) => ({ time: at('time', Label), silence: at('tip', Toggle) }));
}
