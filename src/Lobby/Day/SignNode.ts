/** The sign-in row: the streak, the next reward, and the sign-in itself. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_DO_SIGN, HTTP_GET_SIGNDATA, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { asWhole, type JsonObject, wholeOf } from '../../base/text/json.ts';
import { act, Button, bind, Component, ease, Label, type Node, now, sprite, times } from '../../engine/index.ts';
import { glass, label, palette, roundButton, type } from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { asFlag, bookReward, takeReply, toast } from '../services.ts';
import type { DayMissionLayer } from './DayMissionLayer.ts';
import { dayRow, rowKey, rowMark, sentence, sum, TEXT_X, words } from './row.ts';

/** The table's last entry stands for this day and all after it. */
const LAST_DAY = 4;
const MINUTE = 60;
const VETERAN = { streak: 5, experience: 10 };
const RULE = '每天签到一次，中断后从第1天重新算起。\n连续签到，每天依次可得（第5天起不变）：';

const STATE_WORDS: ReplyWords = {
  relay: '获取签到信息失败({flag})',
  parse: '解析签到信息失败...({flag})',
  refused: '{msg}',
  shape: '解析签到信息时发生错误...',
};
/** For the later looks: what is shown stays. */
const QUIET: ReplyWords = { relay: '', parse: '', refused: '', shape: '' };
const SIGN_WORDS: ReplyWords = { ...STATE_WORDS, relay: '签到失败({flag})', parse: '解析签到失败...({flag})' };

export class SignNode extends Component {
  static override id = 'SignNode';

  panel!: DayMissionLayer;
  m_pTextDay!: Label;
  m_pTextContent_0!: Label;
  m_pTextGold!: Label;
  m_pTipContent!: Node;
  tipText!: Label;
  button!: Node;
  stamp!: Node;

  /** The streak; −1 until the service has told it. */
  m_nSignDay = -1;
  m_bSignToday = false;
  m_nSignGold: number[] = [];
  private askedAt = 0;

  override start() {
    this.schedule(this.refresh, MINUTE / 6);
  }

  /**
   * At the server's midnight streak and reward change, so an open panel shows nothing older than a minute. A service that
   * was down at the start is not asked again.
   */
  refresh() {
    if (this.m_nSignDay >= 0 && now() - this.askedAt > MINUTE * 1000) this.HttpGetSignInfo();
  }

  HttpGetSignInfo() {
    this.askedAt = now();
    g_the_web_socket.sendWeb(g_the_global_data.make_url(HTTP_GET_SIGNDATA), this, this.on_http_signinfo);
  }

  OnClickButtonDo() {
    this.HttpDoSign();
  }

  HttpDoSign() {
    this.button.need(Button).enabled = false;
    g_the_web_socket.sendWeb(g_the_global_data.make_url(HTTP_DO_SIGN), this, this.on_http_dosign);
    const isVeteran =
      this.m_nSignDay >= VETERAN.streak && g_the_global_data._the_user_data._int_experience >= VETERAN.experience;
    if (isWeChatGame() && isVeteran && !wholeOf(g_the_global_data.get_config_value('recommend', '0')))
      this.panel.lobby.showRecommend();
  }

  on_http_signinfo(_: null, message: struct_receive_web_msg) {
    const isFirst = this.m_nSignDay < 0;
    takeReply(this.panel.lobby, message, isFirst ? STATE_WORDS : QUIET, ({ sign_today, sign_count, gold }) => {
      const [isSigned, streak] = [asFlag(sign_today), asWhole(sign_count) ?? -1];
      if (isSigned === undefined || streak < 0 || !Array.isArray(gold) || gold.length <= Math.min(streak, LAST_DAY))
        return false;
      [this.m_bSignToday, this.m_nSignDay, this.m_nSignGold] = [isSigned, streak, gold.map(wholeOf)];
      this.UpdateSignInfo();
      this.panel.CheckDone(isFirst);
      return true;
    });
  }

  on_http_dosign(_: null, message: struct_receive_web_msg) {
    this.button.need(Button).enabled = true;
    if (this.m_bSignToday) return;
    const { lobby } = this.panel;
    const sign = ({ changegold }: JsonObject) =>
      bookReward(changegold, (gold) => {
        toast(lobby, `签到成功，获得${gold}金币`);
        this.m_nSignDay = Math.max(this.m_nSignDay, 0) + 1;
        this.m_bSignToday = true;
        this.UpdateSignInfo();
        this.celebrate();
        this.panel.CheckDone();
        // Midnight may have ended the streak since it was last told.
        this.HttpGetSignInfo();
      });
    takeReply(lobby, message, SIGN_WORDS, sign, () => this.HttpGetSignInfo());
  }

  /** Signing in makes the streak count today, so the same entry is today's reward before and tomorrow's after. */
  UpdateSignInfo() {
    if (this.m_nSignDay < 0) return;
    const table = this.m_nSignGold;
    this.m_pTextContent_0.text = this.m_bSignToday ? '天，明日签到可获得' : '天，今日签到可获得';
    this.button.active = !this.m_bSignToday;
    this.stamp.active = this.m_bSignToday;
    this.m_pTextDay.text = this.m_nSignDay;
    this.m_pTextGold.text = table[Math.min(this.m_nSignDay, LAST_DAY, table.length - 1)] ?? '--';
    this.tipText.text = `${RULE}\n${table.join('、')}${table.length ? '金币' : ''}`;
  }

  OnClickTip() {
    this.m_pTipContent.active = !this.m_pTipContent.active;
  }

  hideTipContent() {
    this.m_pTipContent.active = false;
  }

  /** The stamp comes down, and coins leap from under it. They are the panel's, for the list would clip them. */
  private celebrate() {
    const { stamp, panel } = this;
    stamp.scale = 2.4;
    stamp.run(act.scaleTo(0.18, 1, ease.soft));
    const from = panel.m_pBack.toLocal(stamp.toWorld(stamp.middle));
    times(9, (i) => {
      const coin = panel.m_pBack.add(sprite('Coin', { picture: 'ui/coin', ...from, scale: 0.8, opacity: 0 }));
      const leap = act.hopBy(0.7, { x: (i - 5.5) * 34, y: -190 }, 150 + ((i * 53) % 80));
      coin.run([
        act.wait(0.12 + (i % 3) * 0.06),
        act.fadeIn(0),
        act.together(leap, [act.wait(0.5), act.fadeOut(0.2)]),
        act.remove(),
      ]);
    });
  }
}

/** The row, and its rule tip, which lies over the list. */
export function signRow(panel: DayMissionLayer, tipY: number) {
  const row = new SignNode();
  const tipText = label('Label', {
    text: RULE,
    size: type.small,
    lineHeight: 28,
    align: 'left',
    anchor: [0.5, 0.5],
    color: palette.ivory,
  });
  const tip = glass('TipContent', { x: TEXT_X + 200, y: tipY, w: 400, h: 112, active: false }, [
    glass('Darker', { w: 400, h: 112 }),
    tipText,
  ]);
  const text = sentence(
    words('TextContent', '您已连续签到'),
    sum('TextDay', '--'),
    words('TextContent_0', '天，今日签到可获得'),
    sum('TextGold', '--'),
    words('TextContent_1', '金币'),
  );
  const tree = dayRow('SignNode', 'daily/sign', '每日签到', text, [
    roundButton('ButtonTip', {
      x: TEXT_X + 120,
      y: 18,
      size: 30,
      mark: 'help',
      sound: 'button',
      onClick: () => row.OnClickTip(),
    }),
    rowKey('ButtonDo', { kind: 'primary', text: '点击领取', sound: 'button', onClick: () => row.OnClickButtonDo() }),
    rowMark('ImageSign', 'daily/signed'),
  ]);
  bind(tree, row, (at) => ({
    panel,
    m_pTextDay: at('TextDay', Label),
    m_pTextContent_0: at('TextContent_0', Label),
    m_pTextGold: at('TextGold', Label),
    m_pTipContent: tip,
    tipText: tipText.need(Label),
    button: at('ButtonDo'),
    stamp: at('ImageSign'),
  }));
  return row;
}
