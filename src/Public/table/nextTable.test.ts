/*
 * Seats a player at a table served by the local server and checks what the screen keeps when the
 * table, the connection or a neighbour goes away. A `SittingAt` enters the scene, and the tests
 * feed frames or room messages through it, act on the table, then read the visible nodes and
 * texts. State from the room arrives in its own time, so a test waits for its condition before it
 * acts on it. The voice tests also hold the upload open, to put an event between speaking and
 * sending.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { status, tableStatus } from '../../../localserver/room/messages.ts';
import { SittingAt } from '../../../test/fixtures/sitting.ts';
import { A_YEAR_MEMBER } from '../../../test/fixtures/tablePanels.ts';
import { isShown, press, settle, shown, tap, texts } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { struct_receive_web_msg } from '../../base/lobby_define.ts';
import * as GF from '../../base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../../base/messages/game/CMD_Game.ts';
import { Label } from '../../engine/index.ts';
import { httpReply } from '../../platform/http.ts';
import { platform } from '../../platform/index.ts';
import { TableScene } from './TableScene.ts';

test.each([
  ['mahjong', 298, 'GameScene'],
  ['staring', 107, 'GameScene107'],
])(
  '%s: a voice ends with its speaker, and a request to look with the table, but neither with a gap',
  async (_, kind, scene) => {
    const sitting = await new SittingAt(scene, kind).enter();
    const table = shown('Canvas').need(TableScene);
    const neighbour = () => sitting.user.table?.players.find((player) => player !== sitting.user);
    let view = 0;
    // Reads the seat that `hear` last set in `view`, so after the neighbour has gone it still
    // looks where that neighbour spoke.
    const marks = () => ({ speaks: isShown(`ChatNode${view}/Bubble`), asks: isShown('LookBtn/ImageLookRedPoint') });
    const hear = async () => {
      await sitting.until(neighbour);
      const { id: userid, chair = 0 } = neighbour() ?? {};
      // The bubble is named by view, the seat as this player sees it, while the frame carries the
      // server's chair.
      view = table.viewOf(chair);
      await sitting.hearFrame(
        GF.SUB_GF_VOICE,
        new GF.CMD_GF_Voice({ userid, chair, sec: 20, url: 'a.mp3', urllen: 5 }),
      );
      await sitting.hearFrame(GF.SUB_GF_APPLYLOOK, new GF.CMD_GF_ApplyLook());
      await sitting.wait(0.1);
      return marks();
    };
    expect(await hear()).toEqual({ speaks: true, asks: true });
    const speaker = neighbour();
    // Takes only the speaker from the table. The bubble must go with them, while the request to
    // look stays.
    if (speaker) speaker.table?.release(speaker);
    await sitting.wait(0.1);
    expect(marks()).toEqual({ speaks: false, asks: true });

    await hear();
    table.changeTable();
    // Somebody must sit at the new table first, so that marks left over from the old one would
    // have had the time to show.
    await sitting.until(neighbour);
    await sitting.wait(0.1);
    expect(marks()).toEqual({ speaks: false, asks: false });

    // The connection drops during a running game here, and both marks must outlast it.
    table.send_ready_data();
    await sitting.until(() => sitting.user.table?.isPlaying);
    await hear();
    await sitting.reconnect();
    await sitting.wait(0.1);
    expect(marks()).toEqual({ speaks: true, asks: true });
  },
);

test.each([
  ['mahjong', 298, 'GameScene', 'TextRoomPass', '局数:3'],
  ['landlord for two', 110, 'GameScene110', 'RuleBack', '/第3局,'],
])('%s: a friend room may count its hands after the table has drawn them', async (_, kind, scene, line, number) => {
  const sitting = await new SittingAt(scene, kind).enter(5, { diamonds: 100 }, SUB_GR_USER_REQ_NEW_TABLE);
  // The object inherits from the room's table and carries a count of 3 hands, which goes out as a
  // late status after the scene is already drawn.
  sitting.line.send(...tableStatus(Object.assign(Object.create(sitting.user.table ?? null), { hands: 3 })));
  await sitting.wait(0.1);
  expect(texts(line).join()).toContain(number);
});

test.each([
  ['mahjong', 298, 'GameScene', 'ButtonReady'],
  ['staring', 107, 'GameScene107', 'ReadyBtn'],
  ['landlord for three', 106, 'GameScene106', 'FreeButtons/ReadyBtn'],
  ['landlord for two', 110, 'GameScene110', 'FreeButtons/ReadyBtn'],
])(
  '%s: a ready player counts as such before the room says so, unless the word was lost',
  async (_, kind, scene, button) => {
    const sitting = await new SittingAt(scene, kind).enter();
    // Gives whether the ready button shows and how many "Ready" signs are visible, so [false, 2]
    // means the player and one other.
    const isSign = ({ node }: Label) => node.name === 'Ready' && node.activeInTree;
    const look = () => [isShown(button), shown('Canvas').getComponentsBelow(Label).filter(isSign).length];
    await sitting.until(() => look()[1] === 1);
    const other = sitting.user.table?.players.find(({ isReady }) => isReady);
    // Swallows the player's frame messages before the tap, so the room never learns of it and the
    // second sign can only come from the table itself.
    sitting.line.route(GF.MDM_GF_FRAME, () => {});
    tap(button);
    expect(look()).toEqual([false, 2]);
    // News about another player must not take the player's own sign away.
    if (other) sitting.line.send(...status(other));
    await settle();
    expect(look()).toEqual([false, 2]);
    // The room still holds the player as not ready, so coming back must offer the button again.
    await sitting.reconnect();
    expect(isShown(button)).toBe(true);
  },
);

describe('a voice message whose upload takes its time', () => {
  const [LOST, CLOSED] = ['语音没有发出，请重试', '牌桌已关闭'];
  // Each case has a name, what happens during the upload, and the expected outcome; `hasWayOut`
  // counts as false unless a case sets it.
  const cases: [string, (sitting: SittingAt, table: TableScene) => unknown, object][] = [
    [
      'is heard at its table after a gap',
      async (sitting, table) => {
        table.send_ready_data();
        await sitting.until(() => sitting.user.table?.isPlaying);
        await sitting.reconnect();
      },
      { sent: 1, isTold: false },
    ],
    ['is told as lost in a gap', (sitting) => sitting.stopServers(), { sent: 0, isTold: true }],
    [
      'is dropped at the next table',
      async (sitting, table) => {
        table.changeTable();
        await sitting.wait(1);
      },
      { sent: 0, isTold: false },
    ],
    [
      'leaves the way out of a closed table',
      (_, table) => table.on_game_close(CLOSED),
      { sent: 0, isTold: true, hasWayOut: true },
    ],
  ];
  test.each(cases)('%s', async (_, meanwhile, expected) => {
    const sitting = await new SittingAt('GameScene106', 106).enter(1, A_YEAR_MEMBER);
    const table = shown('Canvas').need(TableScene);
    const policy = { flag: 0, result: JSON.stringify({ rescode: 0, resdata: { token: 'https://store.test/a' } }) };
    // Answers the request for an upload policy at once, leaving the upload itself as the only step
    // that waits.
    const relay = vi.spyOn(g_the_web_socket, 'sendWeb').mockImplementation((_address, asker, answer) => {
      answer?.call(asker as never, null, Object.assign(new struct_receive_web_msg(), policy));
    });
    onTestFinished(() => relay.mockRestore());
    platform.openMicrophone = async () => ({
      start: (take) => take(new Float32Array(4096), new Float32Array(4096)),
      close() {},
    });
    // Each request stays pending until `store` is called, which completes it with status 200.
    let store = () => {};
    platform.request = () => new Promise((resolve) => (store = () => resolve(httpReply(200))));

    const finger = press('VoiceBtn');
    await settle();
    await sitting.wait(2);
    finger.release();
    await meanwhile(sitting, table);
    // Spied on only after the event, and still calling the real method, so `sent` counts the calls
    // made once the upload is through that returned something truthy.
    const said = vi.spyOn(table, 'send_voice');
    store();
    await sitting.wait(0.2);
    expect({
      sent: said.mock.results.filter(({ value }) => value).length,
      isTold: texts().includes(LOST),
      hasWayOut: texts().includes(CLOSED),
    }).toEqual({ hasWayOut: false, ...expected });
  });
});
