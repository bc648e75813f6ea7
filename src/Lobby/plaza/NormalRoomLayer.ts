/** What frames a game's room cards: its name, the way back, and buttons of its own. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { Component, type Label, type Node } from '../../engine/index.ts';
import { fitInto } from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import type { DotHost } from '../services.ts';

/** Up to the marquee. */
const NAME_WIDTH = 208;

export class NormalRoomLayer extends Component {
  static override id = 'NormalRoomLayer';

  m_pGameName!: Label;
  m_pImgDayHint!: Node;
  m_pImgNoticeHint!: Node;
  m_pImgDayHintH5!: Node;
  m_pImgNoticeHintH5!: Node;
  /** The first is the mini-game runtime's. */
  panelSet2!: Node;
  panelSetH5!: Node;

  SetGameSelected(kind: number) {
    fitInto(NAME_WIDTH, this.m_pGameName, g_the_global_data.m_MapGameName.find(kind) ?? this.m_pGameName.text);
  }

  /** Shows the platform's buttons, with the dots that they have in the plaza. */
  copyHints(lobby: DotHost) {
    this.panelSet2.active = isWeChatGame();
    this.panelSetH5.active = !isWeChatGame();
    this.m_pImgDayHint.active = lobby.dayHint.active;
    this.m_pImgNoticeHint.active = lobby.noticeHint.active;
    this.m_pImgDayHintH5.active = lobby.dayHintH5.active;
    this.m_pImgNoticeHintH5.active = lobby.noticeHintH5.active;
  }

  OnClickButtonReturn() {
    g_pRoomScene.ShowRooms(0, false);
  }

  OnClickButtonDaylist() {
    g_pRoomScene.m_pDayLayer.ShowLayer(true);
  }

  OnClickButtonNotice() {
    g_pRoomScene.toggleNotices();
  }

  OnClickButtonSet() {
    g_pRoomScene.m_pSetLayer.ShowLayer(true);
  }

  OnClickButtonBank() {
    g_pRoomScene.m_pBankLayer.setVisible(true);
  }
}
