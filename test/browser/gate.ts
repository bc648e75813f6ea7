/** A page without screens: it logs on, keeps the gate up, and writes what it knows into its title. */

import { NotificationCenter } from '../../src/base/events/NotificationCenter.ts';
import { g_the_web_socket as gate } from '../../src/base/gate/class_web_socket.ts';
import { g_config } from '../../src/base/global/class_config.ts';
import { g_the_global_data as data } from '../../src/base/global/class_global_data.ts';
import { LOGON_TYPE } from '../../src/base/lobby_define.ts';
import { class_game_logon_callback, g_the_game_lobby } from '../../src/base/logon/class_game_lobby.ts';
import { MDM_GP_LOGON, SUB_GP_LOGON_FINISH } from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { MSG_GET_CONFIG_FINISH } from '../../src/base/vocabulary/index.ts';

const logon = new class_game_logon_callback();
logon.on_socket_receive = (main, sub) => main === MDM_GP_LOGON && sub === SUB_GP_LOGON_FINISH && gate.ConnectWS();

NotificationCenter.addAutoObserver(MSG_GET_CONFIG_FINISH, null, () => {
  const { _str_login_addr: host, _int_login_port: port } = data;
  g_the_game_lobby.init_game_lobby(host, port, 'player1', '123456', LOGON_TYPE.LOGON_KIND_LOCAL, logon);
});

let confirmations = 0;
gate.AddCallback('userdata', {
  OnWSMessage() {
    confirmations += 1;
    document.title = `${data._the_user_data._str_nick_name_utf8} ${data.m_nSelfBankGold}, confirmed ${confirmations}`;
  },
});

g_config.init_parameter(298);
data.init();
gate.m_bGetConfig = true;
gate.init();
// Faster than real time, so that the test need not sit through the gate's checks.
setInterval(() => gate.update(0.1), 20);
