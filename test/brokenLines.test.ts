/** However a line ends, the player is back in place without a tap: the whole client against all the local servers. */
import { expect, test } from 'vitest';
import { g_the_web_socket } from '../src/base/gate/class_web_socket.ts';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { sceneName } from '../src/engine/index.ts';
import { arrival } from './fixtures/fakeRoom.ts';
import { table } from './fixtures/landlordPlayer.ts';
import { submitAccount } from './fixtures/logonVisit.ts';
import type { ServerLine } from './fixtures/serverLine.ts';
import { type SteadyVisit, useSteadyVisit } from './fixtures/steadyVisit.ts';
import { drag, isInReach, isShown, tap, texts, type } from './stage.ts';

/**
 * The gate line and the room lines carry different messages, and `breakAll` judges them
 * differently.
 */
const isGate = ({ path }: ServerLine) => path === 'gate';
/**
 * A message body that is cut short, for the ways that need one the client cannot read.
 */
const HALF = new Uint8Array(3);

/**
 * Each way takes the server's end of one line and ruins it. The two that set `spoil` alter the
 * bytes of what the server sends: one zeroes byte 3, the other flips the lowest bit of byte 2, so
 * that the check code is wrong whatever it was, as 0x4A becomes 0x4B. `with` returns a copy and
 * leaves the original bytes alone.
 */
const WAYS: Record<string, (line: ServerLine) => unknown> = {
  'a close': (line) => line.close(),
  // The line stays open and just says nothing more, so no close event tells the client; it has to
  // notice by itself.
  silence: (line) => (line.isSilent = true),
  'a broken head': (line) => (line.spoil = (bytes) => bytes.with(3, 0)),
  'a wrong check code': (line) => (line.spoil = (bytes) => bytes.with(2, bytes[2] ^ 1)),
  'a malformed message': (line) => (isGate(line) ? line.send(1, 103, HALF) : line.send(2, 101, HALF)),
  'a message on which the client fails': (line) =>
    isGate(line) ? line.send(1, 103, HALF) : line.send(...arrival(9, [9999, 0])),
};

/**
 * The last entry uses the same function as the plain close. `breakAll` tells it apart by the word
 * "follows" in its name, so that word must stay if the name is changed.
 */
const ENDS = [...Object.entries(WAYS), ['a close that follows upon a close', WAYS['a close']] as const];

async function breakAll({ network, wait, device }: SteadyVisit, [name, end]: (typeof ENDS)[number]) {
  // A copy, because the set changes while lines end and new ones open. It is also what the check
  // after the wait compares with.
  const before = [...network.lines].filter(({ path }) => path !== 'aux');
  for (const line of before) end(line);
  if (name.includes('follows')) {
    // After 1.5 s the client is on its way back. This cut meets whatever lines are open by then,
    // the aux ones included, so a reconnect that is itself interrupted has to recover too.
    await wait(1.5);
    for (const line of [...network.lines]) end(line);
  }
  await wait(30);
  // No room line from before may still be in use. A silenced one is left out, since the server's
  // end of it was not closed, and so is the gate.
  expect(before.filter((line) => network.lines.has(line) && !line.isSilent && !isGate(line))).toEqual([]);
  // Recovery must have run to its end without asking the player anything, be it in a box of the
  // game or in a dialog of the device.
  expect({
    hasBox: isShown('TipNode'),
    isBusy: isShown('LoadingLayer'),
    isCutOff: isShown('LossLine'),
    dialog: device.screen.dialog,
  }).toEqual({ hasBox: false, isBusy: false, isCutOff: false, dialog: undefined });
}

/** Sits down at the landlord table that the player has come to, and breaks the lines in the hand. */
async function breakHand(visit: SteadyVisit, way: (typeof ENDS)[number], players: number) {
  const { network, go, until } = visit;
  await go('FreeButtons/ReadyBtn');
  await until(() => table().get_game_status(), 60);
  // Asks the server's world, not the client, where the player sits; it is called anew each time
  // because the answer could change over the break.
  const seat = () => network.world?.roomUsers.get(g_the_global_data._the_user_data._int_user_id)?.table;
  // Taken before the lines break. The table is compared by identity, so being seated at another
  // table with an equal hand would not pass.
  const [before, hands] = [seat(), seat()?.hands];
  await breakAll(visit, way);
  expect({ isSameSeat: seat() === before, hands: seat()?.hands, isPlaying: seat()?.isPlaying }).toEqual({
    isSameSeat: true,
    hands,
    isPlaying: true,
  });
  // The same hand from the client's side: the server may have kept it while the screen shows an
  // empty table.
  expect({ players: table().players().length, isInHand: table().get_game_status() > 0 }).toEqual({
    players,
    isInHand: true,
  });
  // The table is played over the room's line, so the gate's logon has to be checked separately.
  expect(g_the_web_socket.m_bIsAuthSuccess).toBe(true);
}

// The rest parameter gathers the name and the function back into the pair that `breakAll` takes.
// The lines are broken twice: in the lobby, where a purchase must then succeed, and in a running
// hand.
test.each(ENDS)('after %s the shop answers, and the hand goes on', async (...way) => {
  const visit = useSteadyVisit('web', { seed: 4, signed: true });
  const { go, until } = visit;
  await visit.launch('player1');
  await breakAll(visit, way);
  await go('ButtonAddGold', 'Conversion/ButtonBuy');
  type('Count', '1');
  await go('ButtonOk');
  await until(() => isShown('TipNode'));
  expect(texts('TipNode')).toContain('兑换成功');
  await go('btn_sure', 'Window/Close');

  await go('CheckBoxGold', 'Game106', 'Room106_1');
  await until(() => sceneName() === 'GameScene106');
  await breakHand(visit, way, 3);
});

test.each(ENDS)('after %s the charm room takes a throw, and the hand for two goes on', async (...way) => {
  const visit = useSteadyVisit('web', { seed: 4, signed: true });
  const { go, wait, until } = visit;
  await visit.launch('player1');
  await go('CheckBoxMatch', 'CharmAwardNode/Panel/Sure', 'ButtonJoin');
  await until(() => sceneName() === 'GameScene318');
  await breakAll(visit, way);
  await go('Rank1');
  expect(texts('Item3001')).toContain('已拥有: 2');
  await go('Item3001');
  await wait(4);
  await go('Rank1');
  // One of the two is gone, so the throw has reached the room over the new line, and it was
  // counted once.
  expect(texts('Item3001')).toContain('已拥有: 1');
  await go('CharmUserInfoLayer/Panel/Close', 'Leave');
  await until(() => sceneName() === 'LobbyScene');

  await go('CheckBoxGold', 'Game106');
  // Room 110 is listed under game 106 too, but beyond the edge, so the list is dragged to the left
  // first.
  drag({ x: 800, y: 320 }, { x: -3000 });
  await go('Room110_1');
  await until(() => sceneName() === 'GameScene110');
  await breakHand(visit, way, 2);
});

/** Until the client asks whether to go on here. */
function logOnElsewhere({ network, until }: SteadyVisit) {
  const account = network.world?.accounts.byId(g_the_global_data._the_user_data._int_user_id);
  // Joins the gate with the same account as a second device would. Its `send` drops everything,
  // because nobody plays there; what matters is that the first client is told.
  if (account) network.world?.gate.join({ account, send() {} });
  return until(() => isShown('ElsewhereBox/TipNode'));
}

test('a table whose player has logged on elsewhere enters no room until they say so', async () => {
  const visit = useSteadyVisit('web', { seed: 4, signed: true });
  const { network, go, wait, until, launch } = visit;
  // Counts afresh at each call, as lines come and go.
  const rooms = () => [...network.lines].filter((line) => !isGate(line));
  await launch('player1');
  await go('CheckBoxGold', 'Game106', 'Room106_1');
  await until(() => sceneName() === 'GameScene106');
  await logOnElsewhere(visit);
  for (const line of network.lines) line.close();
  await wait(10);
  // Ten seconds would be enough to reconnect, yet no room line may open while the question stands
  // unanswered.
  expect({ rooms: rooms().length, isCutOff: isShown('LossLine'), told: texts('ElsewhereBox') }).toEqual({
    rooms: 0,
    isCutOff: true,
    told: expect.arrayContaining(['您的账号在其他设备登录，是否重新登录？']),
  });
  await go('btn_ok');
  await wait(4);
  expect({ rooms: rooms().length, isCutOff: isShown('LossLine') }).toEqual({ rooms: 1, isCutOff: false });
});

test('who puts that question off is told that the table stands still, and is led back to the hand from the lobby', async () => {
  const visit = useSteadyVisit('web', { seed: 4, signed: true });
  const { network, go, wait, until, launch } = visit;
  await launch('player1');
  await go('CheckBoxGold', 'Game106', 'Room106_1');
  await until(() => sceneName() === 'GameScene106');
  await go('FreeButtons/ReadyBtn');
  await until(() => table().get_game_status(), 60);
  await logOnElsewhere(visit);
  await go('btn_cancel');
  for (const line of network.lines) line.close();
  await wait(4);
  expect(texts('LossLine')).toEqual(['您的账号在其他设备登录，这里已停止连接', '返回大厅']);
  await go('ToolbarLayer/Toggle', 'Menu/Entries/set');
  // The settings cover the way out, so it has to be out of reach until they are closed again.
  expect(isInReach('ToLobby')).toBe(false);
  await go('SettingLayer/ImageInfoBack/Header/Return');
  await go('ToLobby');
  // The refusal at the table is not final: the lobby puts the question again, and only a yes there
  // leads to the offer of the running hand.
  await until(() => isShown('ElsewhereBox/TipNode'));
  await go('btn_ok');
  await until(() => isShown('TipNode'));
  expect(texts('TipNode')).toContain('您正在三人斗地主新手场中游戏，是否重连进入原房间？');
  await go('btn_ok');
  await until(() => sceneName() === 'GameScene106');
  expect(table().get_game_status()).toBeGreaterThan(0);

  // Whoever leaves the table by their own choice knows of the hand.
  await logOnElsewhere(visit);
  // The first `btn_ok` answers the question about the other device, the second confirms leaving in
  // the middle of a hand.
  await go('btn_ok', 'Leave', 'btn_ok');
  await until(() => sceneName() === 'LobbyScene');
  await wait(3);
  expect(isShown('TipNode')).toBe(false);
});

/** Makes the servers deaf to a line until they are told what they have missed. */
function holdBack(line: ServerLine) {
  const missed: Uint8Array[] = [];
  // Bound, because it is called later without its line.
  const receive = line.receive.bind(line);
  line.receive = (bytes) => void missed.push(bytes);
  return () => {
    // The real `receive` is put back before the replay, so anything that arrives from then on goes
    // straight through. The missed bytes follow in the order in which they came.
    line.receive = receive;
    missed.forEach(receive);
  };
}

test.each(['never', 'too late'])('a room that answers %s is told of once, and the next tap enters it', async (when) => {
  const { network, go, wait, until, launch } = useSteadyVisit('web', { seed: 4, signed: true, delay: 0.3 });
  const rooms = () => [...network.lines].filter((line) => !isGate(line));
  await launch('player1');
  await go('CheckBoxGold', 'Game106');
  await go('Room106_1');
  await until(() => rooms().length);
  // Held back as soon as the room line is there, so the server does not hear the request to enter.
  const answers = rooms().map(holdBack);
  await until(() => isShown('TipNode'));
  expect(texts('TipNode')).toContain('网络超时，请重试');
  // The room now answers a request that the client has given up. That answer must neither move the
  // player into the room nor raise a second box.
  if (when === 'too late') for (const answer of answers) answer();
  await go('btn_sure');
  await wait(5);
  expect({ scene: sceneName(), isTold: isShown('TipNode') }).toEqual({ scene: 'LobbyScene', isTold: false });
  await go('Room106_1');
  await until(() => sceneName() === 'GameScene106');
});

test.each([
  ['web', 2.2, 106],
  ['android', 1.8, 106],
  // Mahjong runs at 30 frames a second.
  ['android', 1.8, 298],
] as const)('on %s a line that takes %f s each way leads to table %i, and back after a gap', async (...slow) => {
  // The delay counts for each way, so 2.2 s means 4.4 s from a question to its answer.
  const [host, delay, game] = slow;
  const { network, go, wait, until, begin } = useSteadyVisit(host, { seed: 4, signed: true, delay });
  await begin('player1');
  // Stops at a message box as well, so that a failed logon shows up in the next line instead of
  // running into a timeout.
  await until(() => isShown('TipNode') || sceneName() === 'LobbyScene');
  expect(sceneName()).toBe('LobbyScene');
  await wait(1.5);
  await go('CheckBoxGold', `Game${game}`, `Room${game}_1`);
  await until(() => sceneName().startsWith('GameScene'));
  for (const line of network.lines) if (!isGate(line)) line.close();
  // The loss has to be seen before its end is awaited. Right after the close the sign is not up
  // yet, and waiting only for its absence would pass at once.
  await until(() => isShown('LossLine'));
  await until(() => !isShown('LossLine'));
});

test('after a change of account nothing is left of the player before, though the gate says nothing yet', async () => {
  const { network, go, wait, until, launch } = useSteadyVisit('web', { seed: 4, signed: true, delay: 0.3 });
  Object.assign(network.world?.accounts.byName('player1') ?? {}, { safeBox: 5000 });
  await launch('player1');
  // A friend room that is held open.
  g_the_global_data.set_self_position(106_005);
  // `tap` returns nothing, so `??` goes on to read the texts of the bank that the tap has opened.
  const savings = () => tap('ButtonBank') ?? texts('ImageBankBack');
  expect(savings()).toEqual(['存款:5000']);
  await go('ImagePopBack/Close', 'ButtonSet', 'Button_SwitchAccount');
  await until(() => isShown('agree'));
  await go('agree');
  submitAccount('player2');
  await until(() => g_the_global_data._the_user_data._str_account === 'player2');
  // From here on the gate cannot correct the client, so any savings of the first player that were
  // left over would still be on show.
  for (const line of network.lines) line.isSilent = isGate(line);
  await until(() => sceneName() === 'LobbyScene');
  await wait(0.6);
  expect(savings()).toEqual(['存款:0']);
  await go('ImagePopBack/Close', 'CheckBoxDiamond', 'ButtonFJoin');
  // The keyboard asks for a room number. With the first player's position left in place, the
  // button would have a held room to go back to.
  expect(isShown('KeyboardLayer')).toBe(true);
});
