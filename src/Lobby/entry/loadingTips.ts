/** Fetches the tips that the table loader shows, once a day. */

import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_GET_GAMELOADING_MSG, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { rowsIn, textOf, wholeOf } from '../../base/text/json.ts';
import type { Component } from '../../engine/index.ts';
import type { BoxHost } from '../../Public/dialogs/LoadingLayer.ts';
import { roomsOf } from '../plaza/roomList.ts';
import { takeReply } from '../services.ts';

const GAMES_A_PAGE = 2;
const SECONDS_APART = 0.1;
const FAULTS = {
  relay: '获取游戏加载信息失败...({flag})',
  parse: '解析游戏加载信息失败...',
  shape: '解析游戏加载信息时发生错误...',
};

/**
 * Returns early once the tips of today are stored. Games without rooms are left out, as no loader
 * can open for them. The day is set by the reply, so a day on which no reply could be used is
 * tried again at the next call.
 */
export function HttpGetGameloadingMsg(lobby: Component & BoxHost) {
  if (g_the_global_data.get_day() <= g_the_global_data.get_gameloadingmsg_day()) return;
  const games = g_config.m_MapGameScene.keys().filter((kind) => roomsOf(Number(kind)).length);
  // Five games with rooms make ceil(5 / 2) = 3 pages, asked for after 0.1, 0.2 and 0.3 seconds.
  // With no such game nothing is sent.
  for (let page = 1; page <= Math.ceil(games.length / GAMES_A_PAGE); page++) {
    const address = g_the_global_data.make_url3(HTTP_GET_GAMELOADING_MSG, { page });
    lobby.scheduleOnce(() => g_the_web_socket.sendWeb(address, lobby, on_http_gameloadingmsg), page * SECONDS_APART);
  }
}

export function on_http_gameloadingmsg(this: BoxHost, _: null, message: struct_receive_web_msg) {
  takeReply(this, message, FAULTS, (_data, { resdata }) => {
    if (!Array.isArray(resdata)) return false;
    for (const { gameid, content } of rowsIn(resdata))
      if (textOf(content)) g_the_global_data.set_gameloadingmsg_value(wholeOf(gameid), textOf(content));
    // Each usable page marks the day. That does not hold back the others, since their requests
    // were scheduled together before a reply could come.
    g_the_global_data.set_gameloadingmsg_day(g_the_global_data.get_day());
    return true;
  });
}
