/** Whole visits to the local room server, by real clients in processes of their own. */
import { expect, test } from 'vitest';
import * as Game from '../src/base/messages/game/CMD_Game.ts';
import { useLocalServer } from './fixtures/localServer.ts';
import { spawnClient } from './remote/spawn.ts';
import type { commands } from './remote/visitor.ts';

const LANDLORD = 106;
/**
 * Room ids within the kind, as `enterRoom` looks them up.
 */
const [BEGINNERS, MIDDLE, FRIENDS] = [1, 2, 5];
const SLOW = 90_000;

/** The server's clock stands still, so nothing happens that the clients do not cause. */
async function visitors(...accounts: string[]) {
  const server = await useLocalServer({ speed: 0, bots: false });
  const clients = accounts.map(() => spawnClient<typeof commands>('visitor', server.host));
  // The clients log on side by side and are returned in the order of the accounts.
  await Promise.all(clients.map((client, i) => client.logOn(accounts[i])));
  return { server, clients };
}

test('players meet at a table, are watched and refused, and one comes back to a hand in play', {
  timeout: SLOW,
}, async () => {
  const { clients } = await visitors('player1', 'player2', 'player3');
  const [anna, ben, cleo] = clients;

  await anna.enter(LANDLORD, BEGINNERS);
  // `hears` takes the lines it returns out of the client's log, so each list starts where that
  // client's last one ended. Leaving out a call changes what the next one gives.
  expect(await anna.hears('scene')).toEqual([
    'entering',
    'entered',
    'StartGame',
    'enter 100001@0 sitting',
    'gold 100001 880000',
    'scene 0',
  ]);

  await ben.enter(LANDLORD, BEGINNERS);
  // The three lines cut off are 'entering', 'entered' and 'StartGame', as in the list above.
  expect((await ben.hears('scene')).slice(3)).toEqual([
    'enter 100001@0 sitting',
    'enter 100002@1 sitting',
    'gold 100002 120000',
    'scene 0',
  ]);
  expect(await ben.names()).toEqual(['竹林小侠', '桂花糕']);
  await ben.say('快点吧');
  // Anna's log was last read before Ben came, so his arrival precedes the chat.
  expect(await anna.hears('chat')).toEqual(['enter 100002@1 sitting', 'chat 100002 快点吧']);
  expect(await ben.hears('chat')).toEqual(['chat 100002 快点吧']);

  // Another table, and back: nobody of the former table stays behind in the frame.
  await ben.changeTable();
  expect(await anna.hears('left')).toEqual(['left 100002@1 sitting']);
  // The names are asked for only after the new scene, or they could still be those of the former
  // table.
  await ben.hears('scene');
  expect(await ben.names()).toEqual(['桂花糕']);
  await ben.changeTable();
  await ben.hears('scene');
  expect(await ben.names()).toEqual(['竹林小侠', '桂花糕']);

  // An account without gold is refused a seat, and may still watch.
  await cleo.logOn('player4');
  await cleo.enter(LANDLORD, BEGINNERS);
  expect((await cleo.hears('failed')).at(-1)).toMatch(/^failed 2 -666 您的金币不足/);
  await cleo.enter(LANDLORD, BEGINNERS, [Game.SUB_GR_USER_REQ_LOOK_USER, 100002]);
  expect((await cleo.hears('scene')).slice(3)).toEqual([
    'enter 100001@0 sitting',
    'enter 100002@1 sitting',
    'enter 100004~1 watching',
    'gold 100004 500',
    'scene 0 watching',
  ]);
  await cleo.leave();
  // The list is exact: the refused attempt to sit left no line at Ben's table.
  expect(await ben.hears('left')).toEqual(['enter 100004~1 watching', 'left 100004~1 watching']);

  // A watcher takes the empty chair, and the hand begins.
  await cleo.logOn('player3');
  await cleo.enter(LANDLORD, BEGINNERS, [Game.SUB_GR_USER_REQ_LOOK_USER, 100001]);
  await cleo.hears('scene');
  await cleo.sitFromWatching(2);
  // Taking a chair comes as leaving and entering again, and the status turns to sitting only after
  // that.
  expect(await ben.hears('status')).toEqual([
    'enter 100003~0 watching',
    'left 100003~0 watching',
    'enter 100003@2 watching',
    'status 100003@0 sitting',
  ]);
  for (const client of clients) await client.ready();
  // Reading up to this line also clears the other changes of status before it from each log.
  await Promise.all(clients.map((client) => client.hears('status 100003@2 playing')));

  // One leaves in play: another room names the one in which that player still has a seat.
  await anna.close();
  // Makes sure that the server has noticed the loss before Anna tries another room.
  await ben.hears('status 100001@0 offline');
  await anna.enter(LANDLORD, MIDDLE);
  expect((await anna.hears('failed')).at(-1)).toMatch(/^failed 2 106101 /);
  await anna.enter(LANDLORD, BEGINNERS, [Game.SUB_GR_USER_SIT_REQ]);
  // She returns as playing, and the scene is 100 where it was 0 before the hand.
  expect(await anna.hears('scene')).toEqual([
    'entering',
    'entered',
    'StartGame',
    'enter 100001@0 playing',
    'gold 100001 880000',
    'enter 100002@1 playing',
    'enter 100003@2 playing',
    'scene 100',
  ]);
  // Ben hears only a change of status and no new arrival, since the seat was never given up.
  expect(await ben.hears('status')).toEqual(['status 100001@0 playing']);
});

test('a friend room is joined by its number, and dissolved by vote before it has a bill', {
  timeout: SLOW,
}, async () => {
  const { server, clients } = await visitors('player1', 'player2');
  const [anna, ben] = clients;

  await anna.enter(LANDLORD, FRIENDS, [Game.SUB_GR_USER_REQ_NEW_TABLE]);
  await anna.hears('scene');
  const number = await anna.roomNumber();
  expect(number).toMatch(/^\d{6}$/);

  await ben.enter(LANDLORD, FRIENDS);
  // Without an action the entry counts as a return to a friend room, and Ben has no seat in one
  // yet.
  expect((await ben.hears('failed')).at(-1)).toBe('failed 2 -5 好友房重连失败，请重新进入');
  await ben.enter(LANDLORD, FRIENDS, [Game.SUB_GR_USER_REQ_JOIN_TABLE, 0, '000000']);
  expect((await ben.hears('failed')).at(-1)).toMatch(/^failed 2 -666 /);
  await ben.enter(LANDLORD, FRIENDS, [Game.SUB_GR_USER_REQ_JOIN_TABLE, 0, number]);
  await ben.hears('scene');
  expect(await ben.roomNumber()).toBe(number);

  // A reconnect finds the seat kept.
  await ben.cutLines();
  expect(await ben.hears('lost')).toEqual(['lost 网络连接已断开，请尝试重新进入房间。']);
  await ben.comeBack();
  // Ben is back on chair 1 without giving the room's number again.
  expect(await ben.hears('scene')).toEqual([
    'entering',
    'entered',
    'StartGame',
    'enter 100001@0 sitting',
    'enter 100002@1 sitting',
    'gold 100002 120000',
    'scene 0',
  ]);

  await anna.say('再来一局');
  await anna.askToDissolve();
  // One number for each chair: the asker on chair 0 has 2, Ben 1 while his answer is due, and the
  // empty chair 0.
  expect(await ben.hears('vote')).toEqual(['chat 100001 再来一局', 'vote 2,1,0']);
  await ben.answerVote(0);
  // Answer 0 turns Ben's 1 into 3, and the room stays open.
  expect(await ben.hears('vote')).toEqual(['vote 2,3,0']);
  await anna.askToDissolve();
  // Asking again starts a fresh vote, in which Ben's 3 is back to 1. Answer 1 then makes it 2, and
  // the room closes.
  await ben.hears('vote 2,1,0');
  await ben.answerVote(1);
  const ending = ['vote 2,2,0', 'system 4096 房间已解散', 'closed 房间已解散'];
  expect(await ben.hears('closed')).toEqual(ending);
  const live = await anna.hears('closed');
  // Anna's log was not read since her first scene and still holds Ben's comings and goings, so
  // only its end is compared.
  expect(live.slice(-3)).toEqual(ending);

  // No hand was played, so there is nothing to bill.
  expect(server.world.bills.all).toEqual([]);
});
