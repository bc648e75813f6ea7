/** The vote on dissolving a friend room. Its table writes the words and offers the buttons; it counts the seconds. */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { CMD_GF_ReqDissTableInfo } from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_AGREE_DISSMISS_TABLE, MSG_CANCEL_DISSMISS_TABLE } from '../../base/vocabulary/index.ts';
import { type Button, bind, Component, Label, type Node, node } from '../../engine/index.ts';
import { WordsBox, wordsBox } from '../dialogs/WordsBox.ts';
import { button, figures, note, palette, type, well } from '../kit/index.ts';
import { Countdown } from './Countdown.ts';

export class DissRoomLayer extends Component {
  static override id = 'DissRoomLayer';

  m_pTxtMsg!: Label;
  clockTxt!: Label;
  m_pBtnYes!: Node;
  m_pBtnNo!: Node;
  box!: WordsBox;
  m_pDissInfo = new CMD_GF_ReqDissTableInfo();
  private readonly countdown = new Countdown(this);

  SetDissInfo(info: CMD_GF_ReqDissTableInfo) {
    this.m_pDissInfo = new CMD_GF_ReqDissTableInfo(info);
    this.countdown.start({ seconds: info.curWaitTime, show: (left) => this.showSeconds(left) });
  }

  /** Opens it; the buttons are for a player who has still to choose. */
  showVote(text: string, mayChoose: boolean) {
    this.box.say(text);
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

export function dissRoomPrefab() {
  const layer = new DissRoomLayer();
  const press = { w: 164, active: false, sound: true, onClick: layer.OnClickEvent.bind(layer) };
  const names = { panelName: 'Image_Dialog', wordsName: 'Text_Msg' };
  const tree = wordsBox('DissRoomLayer', { ...names, order: 99, title: '解散房间', align: 'left', leading: 1.3 }, [
    button('Button_No', { ...press, data: 'No', text: '拒绝', kind: 'secondary' }),
    node('Clock', { w: 112, h: 68, isolated: true }, [
      well('Well', { y: 3, w: 112, h: 56 }),
      figures('Seconds', { x: -12, y: 3, size: type.button, color: palette.lacquer }),
      note('Unit', { x: 32, text: '秒' }),
    ]),
    button('Button_Yes', { ...press, data: 'Yes', text: '同意' }),
  ]);
  return bind(tree, layer, (at) => ({
    m_pTxtMsg: at('Text_Msg', Label),
    clockTxt: at('Seconds', Label),
    m_pBtnYes: at('Button_Yes'),
    m_pBtnNo: at('Button_No'),
    box: at('Image_Dialog', WordsBox),
  }));
}
