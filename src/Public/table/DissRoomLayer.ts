/**
 * The vote on dissolving a friend room. It stands under the upper edge, clear of the own cards and buttons, and lets
 * all other touches through: the turn's clock runs on. Its table writes the words and offers the buttons.
 */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { CMD_GF_ReqDissTableInfo } from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_AGREE_DISSMISS_TABLE, MSG_CANCEL_DISSMISS_TABLE } from '../../base/vocabulary/index.ts';
import { type Button, bind, Component, Label, type Node, node, row } from '../../engine/index.ts';
import { Countdown } from '../Countdown.ts';
import { figures, label, note, PopIn, palette, panel, smallButton, type } from '../kit/index.ts';
import { type Place, USUAL_PLACES } from './places.ts';

const SIZE = { w: 442, h: 156 };
const WORDS = { w: 286, h: 122 };

export class DissRoomLayer extends Component {
  static override id = 'DissRoomLayer';

  m_pTxtMsg!: Label;
  clockTxt!: Label;
  m_pBtnYes!: Node;
  m_pBtnNo!: Node;
  m_pDissInfo = new CMD_GF_ReqDissTableInfo();
  private readonly countdown = new Countdown(this);

  SetDissInfo(info: CMD_GF_ReqDissTableInfo) {
    this.m_pDissInfo = new CMD_GF_ReqDissTableInfo(info);
    this.countdown.start({ seconds: info.curWaitTime, show: (left) => this.showSeconds(left) });
  }

  /** Opens it; the buttons are for a player who has still to choose. */
  showVote(text: string, mayChoose: boolean) {
    const { m_pTxtMsg: words } = this;
    words.text = text;
    words.node.scale = Math.min(1, WORDS.h / words.node.height);
    this.m_pBtnYes.active = mayChoose;
    this.m_pBtnNo.active = mayChoose;
    this.node.active = true;
  }

  /** The layer stays as it is until the server tells the new state of the vote. */
  OnClickEvent(_event: Button | null, data: string) {
    NotificationCenter.postNotification(data === 'Yes' ? MSG_AGREE_DISSMISS_TABLE : MSG_CANCEL_DISSMISS_TABLE, 0);
  }

  private showSeconds(seconds: number) {
    this.m_pDissInfo.curWaitTime = seconds;
    this.clockTxt.text = seconds;
  }
}

export function dissRoomPrefab(place: Place = USUAL_PLACES.vote) {
  const layer = new DissRoomLayer();
  const press = { x: 150, w: 112, active: false, sound: true, onClick: layer.OnClickEvent.bind(layer) };
  const sheet = panel('Image_Dialog', SIZE, [
    label('Text_Msg', {
      x: -60,
      y: 7,
      size: type.small,
      lineHeight: 20,
      wrap: WORDS.w,
      align: 'left',
      anchor: [0.5, 0.5],
    }),
    row('Clock', { x: 150, y: 58, gap: 4 }, [
      figures('Seconds', { size: type.label, color: palette.lacquer }),
      note('Unit', { text: '秒' }),
    ]),
    smallButton('Button_Yes', { ...press, y: 20, data: 'Yes', text: '同意' }),
    smallButton('Button_No', { ...press, y: -32, data: 'No', text: '拒绝', kind: 'secondary' }),
  ]);
  sheet.addComponent(PopIn);
  const tree = node('DissRoomLayer', { ...place, order: 99, active: false }, [sheet]);
  return bind(tree, layer, (at) => ({
    m_pTxtMsg: at('Text_Msg', Label),
    clockTxt: at('Seconds', Label),
    m_pBtnYes: at('Button_Yes'),
    m_pBtnNo: at('Button_No'),
  }));
}
