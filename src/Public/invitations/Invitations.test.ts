/*
 * Checks what leaves the game when friends are invited: the command sent over the gate, and the
 * strings handed to the chat app on each kind of platform. Both tests take a table from seated and
 * trigger Invitations through its events or start, as messages would. The gate's send and
 * CopyAndOpenWX are replaced, so the tests read the recorded calls.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useBareTable } from '../../../test/fixtures/bareTable.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_config } from '../../base/global/class_config.ts';
import { state } from '../../base/global/state.ts';
import { CopyAndOpenWX } from '../../base/host/interfaceHelpers.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../../base/messages/game/CMD_Game.ts';
import { struct_friend_info } from '../../base/model/users.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { COPYROOMNUMMESSAGE, INVITEMESSAGE, ONBTNCOPYINVITEFRIEND } from '../../base/vocabulary/index.ts';
import { type PlatformKind, usePlatform, WebPlatform } from '../../platform/index.ts';
import { Device, simulate } from '../../platform/simulated/index.ts';
import { Invitations, TYPE_FRIEND_INVITE } from './Invitations.ts';

// Vitest lifts this above the imports, so Invitations.ts gets the replacement too.
vi.mock('../../base/host/interfaceHelpers.ts', () => ({ CopyAndOpenWX: vi.fn() }));

async function seated(atFriendTable: boolean) {
  const { visit, me } = useBareTable({}, { has: [] });
  const table = await (atFriendTable ? visit(5, SUB_GR_USER_REQ_NEW_TABLE, 0, '8,9') : visit(1));
  // Stands for a number left from an earlier friend table; the expected texts and queries for this
  // table must not contain it.
  if (!atFriendTable) g_the_game_room._the_table_info2.pass = '251234';
  table.m_nInviteChair = 2;
  table.sharedRule = () => '4局';
  return { table, invitations: new Invitations(table), me, number: g_the_game_room._the_table_info2.pass };
}

test('those chosen with a friend room are invited once, and nobody while the gate is away', async () => {
  const { invitations, me, number, table } = await seated(true);
  const told = vi.spyOn(table.m_pTastLayer, 'ShowMsg');
  state.m_MapFriendInfo.add(7, Object.assign(new struct_friend_info(), { _int_online: 1 }));
  const send = vi.spyOn(g_the_web_socket, 'send').mockImplementation(() => true);
  onTestFinished(() => send.mockRestore());
  const invite = () => invitations.events[INVITEMESSAGE]({ m_iInviteType: TYPE_FRIEND_INVITE, m_iNumid: 7 });
  g_the_web_socket.m_bIsAuthSuccess = true;
  invitations.start();
  // The second start must find nobody left to invite.
  invitations.start();
  invite();
  // With this flag off, the next invitation must not reach send, which leaves two commands for
  // three attempts.
  g_the_web_socket.m_bIsAuthSuccess = false;
  invite();
  // The parts of pwd are game, room, user, table, chair, invited chair and, at a friend table, the
  // room number.
  const command = { cmd: 'finvite', type: 'friend', kindid: 106, serverid: 5, pwd: `106.5.${me.id}.0.0.2.${number}` };
  expect(send.mock.calls.map(([text]) => JSON.parse(`${text}`))).toEqual([
    { ...command, userids: [8, 9] },
    { ...command, userids: [7] },
  ]);
  // 8 and 9 are not known as friends and count as away, so the plural warning comes first; 7 is
  // online.
  expect(told.mock.calls.slice(0, 2).flat()).toEqual(['有好友不在线，可能收不到邀请', '邀请已发送']);
});

const PLEA = '您的好友邀请您一起打牌\n';
/**
 * ID and N are filled in by the test, as both are known only once seated. Being capitals, they do
 * not collide with "userid" or "gameid".
 */
const QUERY = 'type=1&gameid=106&roomid=5&userid=ID&tableid=0&chairid=0&invitechair=2&pass=N&host=kavlen';

test.each<[PlatformKind, boolean, typeof COPYROOMNUMMESSAGE | typeof ONBTNCOPYINVITEFRIEND, string[]]>([
  ['web', true, COPYROOMNUMMESSAGE, ['三人斗地主邀请:房间号：N,4局']],
  ['web', false, ONBTNCOPYINVITEFRIEND, [`三人斗地主邀请 :${PLEA}address`]],
  ['ios', false, COPYROOMNUMMESSAGE, [`三人斗地主邀请:${PLEA}address`]],
  ['ios', false, ONBTNCOPYINVITEFRIEND, [`三人斗地主邀请 :${PLEA}`]],
  ['android', true, COPYROOMNUMMESSAGE, ['', '三人斗地主邀请 :', '房间号：N,4局', 'assets/local/game/ddz.png']],
  ['minigame', true, COPYROOMNUMMESSAGE, ['三人斗地主邀请: 房间号：N,4局', QUERY, 'picture']],
  [
    'minigame',
    false,
    COPYROOMNUMMESSAGE,
    [`三人斗地主邀请: ${PLEA}address`, QUERY.replace('roomid=5', 'roomid=1').replace('pass=N', 'pass='), 'picture'],
  ],
])('on %s (friend table: %s) %s passes on %j', async (host, atFriendTable, event, expected) => {
  const { invitations, me, number } = await seated(atFriendTable);
  if (host !== 'web') await simulate(host, new Device());
  // Returns to the web platform, since the "web" cases simulate nothing and rely on finding it.
  onTestFinished(() => usePlatform(new WebPlatform()));
  state.HTTP_H5_SHARE_URL = 'address';
  g_config.m_strShareImgUrl.add(106, 'picture');
  invitations.events[event]();
  // Keeps the strings alone: the layer or a null is passed among them, depending on the platform.
  const passed = vi.mocked(CopyAndOpenWX).mock.lastCall?.filter((value) => typeof value === 'string');
  expect(passed).toEqual(expected.map((text) => text.replace('ID', `${me.id}`).replace('N', number)));
});
