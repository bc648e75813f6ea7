/** The relief row, which no build shows. Its state also tells whether the player follows the official account. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { HTTP_GET_DIBAODATA, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { asWhole, ifPresent, type JsonObject, wholeOf } from '../../base/text/json.ts';
import { Button, bind, Component, Label, type Node } from '../../engine/index.ts';
import { ELMSBY } from '../../Public/edition.ts';
import { platform } from '../../platform/index.ts';
import { editionSettings, isEditionKind } from '../../settings.ts';
import { bookReward, takeReply } from '../services.ts';
import type { DayMissionLayer } from './DayMissionLayer.ts';
import { dayRow, rowKey, rowMark, sentence, sum, words } from './row.ts';

const WORDS: ReplyWords = {
  relay: '获取低保信息失败({flag})',
  parse: '解析低保信息失败...({flag})',
  refused: '{msg}',
  shape: '',
};

const runtimeToast = (title: string, icon: 'success' | 'none') =>
  platform.miniGame?.showToast({ title, icon, duration: 2000 });

export class DiBaoNode extends Component {
  static override id = 'DiBaoNode';

  panel!: DayMissionLayer;
  m_pTextNum1!: Label;
  m_pTextNum2!: Label;
  m_pTextTotal!: Label;
  m_pTextInfo!: Label;
  m_pImgNoTime!: Node;
  m_pDiBaoButton!: Button;

  /** Claims allowed in a day, and used today. */
  m_nTimesTotal = 3;
  m_nTimesStart = 0;
  m_nGoldLimit = 2000;
  m_nDiBaoGold = 2000;
  /** The runtime keeps one video for all lobbies, and would call every listener that it has. */
  private stopListening: (() => void) | undefined;

  override onEnable() {
    this.redraw();
  }

  override onDestroy() {
    this.stopListening?.();
  }

  HttpGetDiBaoInfo() {
    const getSubscribe = data.get_config_value('subscribe') ? 0 : 1;
    g_the_web_socket.sendWeb(
      data.make_url3(HTTP_GET_DIBAODATA, { getCnf: 1, getSubscribe }),
      this,
      this.on_http_dibaoinfo,
    );
  }

  HttpDoDiBao() {
    g_the_web_socket.sendWeb(data.make_url(HTTP_GET_DIBAODATA), this, this.on_http_dibaoinfo);
  }

  OnClickButtonDo() {
    const edition = data.get_kind_id();
    if (edition === ELMSBY) return this.HttpDoDiBao();
    const video =
      isEditionKind(edition) && platform.miniGame?.createRewardedVideoAd(editionSettings(edition).reliefAdUnit);
    if (!video) return;
    const onClose = (result?: { isEnded: boolean }) =>
      result?.isEnded === false ? runtimeToast('观看时间未达到要求，领取低保失败', 'none') : this.HttpDoDiBao();
    this.stopListening?.();
    this.stopListening = () => video.offClose(onClose);
    video.onClose(onClose);
    const loadAndShow = () => video.load().then(() => video.show());
    video.show().catch(loadAndShow).catch(console.debug);
  }

  on_http_dibaoinfo(_: null, message: struct_receive_web_msg) {
    takeReply(this.panel.lobby, message, WORDS, (reply) => {
      if (asWhole(reply.gzhStatus) === 1) data.set_config_value('subscribe', '1');
      this.panel.m_nGZHGiftBag = asWhole(reply.gzhGiftBag) ?? this.panel.m_nGZHGiftBag;
      this.panel.showFollowRow();
      this.takeFigures(reply);
      if (wholeOf(reply.changegold) <= 0) return true;
      this.m_pDiBaoButton.enabled = false;
      return bookReward(reply.changegold, () => runtimeToast(`低保领取成功，获得${this.m_nDiBaoGold}金币`, 'success'));
    });
  }

  private takeFigures({ timesTotal, timesStart, gold, goldlimit }: JsonObject) {
    this.m_nTimesTotal = asWhole(timesTotal) ?? this.m_nTimesTotal;
    this.m_nDiBaoGold = asWhole(gold) ?? this.m_nDiBaoGold;
    this.m_nGoldLimit = asWhole(goldlimit) ?? this.m_nGoldLimit;
    ifPresent(asWhole(timesStart), (used) => {
      this.m_nTimesStart = used;
      this.m_pImgNoTime.active = used >= this.m_nTimesTotal;
      this.m_pDiBaoButton.node.active = used < this.m_nTimesTotal;
    });
    this.redraw();
  }

  private redraw() {
    this.m_pTextNum1.text = this.m_nGoldLimit;
    this.m_pTextNum2.text = this.m_nDiBaoGold;
    this.m_pTextTotal.text = this.m_nTimesTotal;
    this.m_pTextInfo.text = `(${this.m_nTimesStart}/${this.m_nTimesTotal})`;
  }
}

export function reliefRow(panel: DayMissionLayer) {
  const row = new DiBaoNode();
  const text = sentence(
    words('Below', '低于'),
    sum('TextNum1', ''),
    words('Gives', '送'),
    sum('TextNum2', ''),
    words('Daily', '金币，每日'),
    sum('TextTotal', ''),
    words('Times', '次'),
    words('TextInfo', ''),
  );
  const tree = dayRow('DiBaoNode', 'daily/relief', '低保任务', text, [
    rowKey('ButtonRelief', {
      kind: 'primary',
      text: '点击领取',
      sound: 'button',
      onClick: () => row.OnClickButtonDo(),
    }),
    rowMark('ImageNoTime', 'daily/noneLeft'),
  ]);
  tree.active = false;
  bind(tree, row, (at) => ({
    panel,
    m_pTextNum1: at('TextNum1', Label),
    m_pTextNum2: at('TextNum2', Label),
    m_pTextTotal: at('TextTotal', Label),
    m_pTextInfo: at('TextInfo', Label),
    m_pImgNoTime: at('ImageNoTime'),
    m_pDiBaoButton: at('ButtonRelief', Button),
  }));
  return row;
}
