/** A task of the mini-game runtime: try another program, and be paid for it after the next logon. */
import { RELOAD_ALWAYS } from '../../base/frame/background.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { HTTP_UP_GAMETASK, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { loadTexture } from '../../base/pictures/pictureLoader.ts';
import { type JsonObject, parseObject, textOf, wholeOf } from '../../base/text/json.ts';
import { bind, Component, Label, type Node, Sprite } from '../../engine/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import { platform } from '../../platform/index.ts';
import { handOverSign } from '../miniGame/companion.ts';
import { bookReward, takeReply, toast } from '../services.ts';
import type { DayMissionLayer } from './DayMissionLayer.ts';
import { dayRow, plainText, rowKey, rowMark } from './row.ts';

const TEXT_WIDTH = 400;

const WORDS: ReplyWords = {
  relay: '获取任务奖励失败({flag})',
  parse: '解析获取任务奖励失败...({flag})',
  shape: '解析获取任务奖励时发生错误...',
};

export function taskOf({ id, icon, name, desc, path, wx_appid, ext }: JsonObject) {
  const { needauth, noaward } = parseObject(textOf(ext)) ?? {};
  return {
    id: wholeOf(id),
    icon: textOf(icon),
    title: textOf(name),
    content: textOf(desc),
    path: textOf(path),
    wxAppID: textOf(wx_appid),
    /** Not 0 where the other program is told who comes. */
    auth: wholeOf(needauth),
    noaward: wholeOf(noaward),
  };
}

export type struct_mission_node_info = ReturnType<typeof taskOf>;

export class MissionNode extends Component {
  static override id = 'GameMissionNode';

  panel!: DayMissionLayer;
  task!: struct_mission_node_info;
  m_pImgIcon!: Sprite;
  m_pTxtTitle!: Label;
  m_pTxtContent!: Label;
  m_pBtnPaly!: Node;
  m_pImgFinish!: Node;

  SetValue(task: struct_mission_node_info) {
    this.task = task;
    loadTexture(this.m_pImgIcon, false, task.icon);
    ToolUtils.nameToShort(task.title, this.m_pTxtTitle, TEXT_WIDTH);
    ToolUtils.nameToShort(task.content, this.m_pTxtContent, TEXT_WIDTH);
  }

  onclickevent() {
    const { panel, task } = this;
    const pending = data.get_mission_id();
    const pendingTitle = panel.m_mapTaskID2Name.get(pending);
    if (pending) return pendingTitle === undefined || toast(panel.lobby, `请先完成${pendingTitle}`);
    const visitor = { kindid: data.get_kind_id(), numid: `${data._the_user_data._int_user_id}`, sign: handOverSign() };
    const path = `${task.path}&${task.auth ? `gameCustom=${JSON.stringify(visitor)}` : ''}`;
    const onLaunched = () => {
      if (task.noaward !== 1) data.set_mission_id(task.id);
      panel.lobby.reloadFlag = RELOAD_ALWAYS;
      panel.node.active = false;
    };
    platform.miniGame
      ?.navigateToMiniProgram({ appId: task.wxAppID, path, envVersion: 'trial' })
      .then(onLaunched, console.debug);
  }

  HttpUpGameTask() {
    g_the_web_socket.sendWeb(data.make_url3(HTTP_UP_GAMETASK, { tid: this.task.id }), this, this.on_http_upgametask);
  }

  on_http_upgametask(_: null, message: struct_receive_web_msg) {
    const { lobby } = this.panel;
    takeReply(lobby, message, WORDS, ({ award, title }) =>
      bookReward(award, (gold) => {
        toast(lobby, `${textOf(title)}已完成，获得 ${gold} 金币`);
        this.m_pBtnPaly.active = false;
        this.m_pImgFinish.active = true;
        data.set_mission_id(0);
      }),
    );
  }
}

export function taskRow(panel: DayMissionLayer, name: string) {
  const row = new MissionNode();
  const tree = dayRow(name, 'daily/task', '', plainText(''), [
    rowKey('ButtonPlay', { text: '立即体验', sound: 'button', onClick: () => row.onclickevent() }),
    rowMark('ImageFinish', 'daily/done'),
  ]);
  bind(tree, row, (at) => ({
    panel,
    m_pImgIcon: at('ImageLogo', Sprite),
    m_pTxtTitle: at('TextTitle', Label),
    m_pTxtContent: at('TextContent', Label),
    m_pBtnPaly: at('ButtonPlay'),
    m_pImgFinish: at('ImageFinish'),
  }));
  return row;
}
