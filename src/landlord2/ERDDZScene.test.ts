/*
 * Plays the two-player table from the player's side and checks what is seen and heard there. A
 * test sits down, drives the hand through the `sitting` it gets back, waits until a condition
 * holds, and then reads the stage by node paths or the live scene through `duel()`. Some tests
 * also reach past the client: they change the server's table, mute or close the line, or feed in a
 * single message with `hear`. The scene is asked for anew at each use, because entering another
 * room can replace it.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { allowLook } from '../../localserver/room/talk.ts';
import { cards, faces } from '../../test/fixtures/cards.ts';
import { BOT_ROBS, duel, sitDown } from '../../test/fixtures/duelTable.ts';
import { choices, tapCards } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM, GOLD_ROOM, listen, sitDown as sitAtTableForThree } from '../../test/fixtures/landlordTable.ts';
import { drag, isShown, pass, tap, texts } from '../../test/stage.ts';
import { JavaDLCallBack } from '../base/global/device.ts';
import { SUB_GR_USER_REQ_LOOK_USER, SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { finder, type Node, pressExit, sound, times } from '../engine/index.ts';
import { AudioUtils } from './AudioUtils110.ts';
import * as M from './logic/GameMessage110.ts';

/**
 * Gives back the shown paths in the order asked, so one comparison also proves that the others are
 * hidden. An empty string means that none is shown.
 */
const allShown = (...paths: string[]) => paths.filter((path) => isShown(path)).join(' ');
/**
 * Hidden places are left out, since a place can keep its mark after its card has gone:
 * `setOtherHandCards` does not touch the covers.
 */
const countWith = (row: Node, child: string) =>
  row.children.filter((place) => place.active && finder(place)(child).active).length;
const shaded = () => countWith(duel().cardMgr.otherHandNode.node, 'shadow');
const ringed = () => countWith(duel().cardMgr.selfHandNode, 'yuan');
/**
 * Joins the hints of both roles. Were both shown at once, the text would be too long and the
 * comparison would fail.
 */
const hint = () => ['RangHint', 'BeiRangHint'].flatMap((name) => (isShown(name) ? texts(name) : [])).join('');
const inFriendRoom = () => sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE);

/** All that a player can read of the hand. */
const seen = () => ({
  hand: faces(duel().cardMgr.gethanddata()),
  other: duel().cardMgr.getOtherCardNum(),
  marks: [ringed(), shaded(), hint(), choices()],
  signs: [texts('TopBar'), isShown('TopBack') && texts('TopBack')],
  roles: duel().marks.map((seat) => seat.m_pLandFlag.active),
  toBeat: duel().gameData.preCombo,
});

test('four robs make the last robber landlord, who sees the handicap shaded and told in words', async () => {
  const heard = listen(/landlord2/);
  const sitting = await (await sitDown()).deal(BOT_ROBS);
  await sitting.wait(1);
  expect({ choices: choices(), ringed: ringed(), isTouchable: duel().cardMgr.bSelfCardCanTouch }).toEqual({
    choices: 'bujiao jiao',
    ringed: 1,
    isTouchable: false,
  });
  await sitting.bid('BtnJiao');
  // `choices` itself is the condition: its text is empty, and so false, as long as no button is
  // offered.
  await sitting.until(choices);
  expect({ choices: choices(), signs: allShown('Player_0/qiang', 'Player_1/jiao', 'QiangCount/num0') }).toEqual({
    choices: 'buqiang qiang',
    signs: 'Player_0/qiang QiangCount/num0',
  });
  await sitting.bid('BtnQiang', 'BtnQiang');
  await sitting.until(choices);
  // The last two characters are not part of the names in `VOICES` and are cut off. What remains is
  // one call and four robs, taken in turn by the opponent and the player.
  expect(heard.map((clip) => clip.slice(0, -2))).toEqual(['ac_3_1', ...times(4, () => 'ac_3_3')]);
  expect({ info: texts('GameInfo'), signs: allShown('QiangCount', 'TopBack/duizi', 'TopBack/shunzi') }).toEqual({
    info: ['倍数', '10', '让牌', '4'],
    signs: 'TopBack/duizi',
  });
  // The opponent holds 17 cards and is let off 4 of them, so 13 are left to play.
  expect({ held: duel().cardMgr.getSelfCardsNum(), shaded: shaded(), hint: hint() }).toEqual({
    held: 20,
    shaded: 4,
    hint: '让对手4张他再出13张获胜',
  });

  // The hint goes with the player's own move and returns with the next turn. The opponent has
  // answered with two cards by then, so 13 has become 11.
  tapCards(cards('55'));
  await sitting.press('out');
  expect(hint()).toBe('');
  await sitting.until(choices);
  expect(hint()).toBe('让对手4张他再出11张获胜');
});

test('the farmer sees no shade, wins with cards left, sees the nine, and plays on at a cleared table', async () => {
  const sitting = await (await sitDown()).becomeFarmer();
  // Here the player is the one let off: 17 cards less 3 make 14. The opponent as landlord must
  // play everything, so nothing in that row is shaded.
  expect({ shaded: shaded(), hint: hint() }).toEqual({ shaded: 0, hint: '被让3张再出14张获胜' });
  await sitting.playUntil(() => isShown('SettlementLayer'));
  await sitting.wait(1.5);
  // The handicap ends the hand early, so a winning farmer still holds cards.
  expect(duel().cardMgr.getSelfCardsNum()).toBeGreaterThan(0);
  // The names are joined by single spaces, so the pattern fits only if something stands between
  // `Win` and `pokerui`. That is `card8`, the ninth card counted from 0.
  expect(allShown('Win', 'ImageBack/Unused/freeHand/card8', 'pokerui/Unused')).toMatch(/Win .* pokerui/);
  expect({ breakdown: texts('Breakdown').slice(0, 4), multiple: texts('Mutiple') }).toEqual({
    breakdown: ['叫/抢地主', '+ 4', '底牌', 'x 3'],
    multiple: ['底分：100起'],
  });
  await sitting.press('Buttons/ReadyBtn');
  // Getting ready has to clear the table under the panel too, not just close the panel.
  expect(allShown('pokerui/Unused', 'otherHand/card0', 'TopBack', 'GameInfo/BeiNum', 'RangNum')).toBe('');
});

test('only a double tap on the felt lowers the cards', async () => {
  await (await sitDown()).becomeLandlord();
  tapCards(cards('55'));
  const raisedAfterTap = (seconds: number) => {
    pass(seconds);
    tap(duel().node.toWorld({ x: 300, y: 0 }));
    return duel().cardMgr.getSelectCard().length;
  };
  // A second tap counts within 250 ms. Pauses of 500 and 300 ms leave both fives raised, while 100
  // ms after the last tap lowers them.
  expect([0.5, 0.3, 0.1].map(raisedAfterTap)).toEqual([2, 2, 0]);
});

test('a cut line restores the bidding and the play in place, and leaves nothing of a hand that has ended', async () => {
  const sitting = await (await (await sitDown()).deal(BOT_ROBS)).bid('BtnJiao');
  // Kept to prove at the end that reconnecting restores this very scene and does not build
  // another.
  const scene = duel();
  // Waits for the player's turn first, because the table then stands still: a difference between
  // the two snapshots can only come from the reconnection.
  const comesBackTheSame = async () => {
    await sitting.until(choices);
    const before = seen();
    await sitting.reconnect();
    await sitting.wait(1);
    expect(seen()).toEqual(before);
  };
  await comesBackTheSame();
  await sitting.bid('BtnQiang', 'BtnQiang');
  await comesBackTheSame();
  tapCards(cards('55'));
  await sitting.press('out');
  await comesBackTheSame();

  // The client hears nothing while the server plays the hand out.
  duel().handOverPlay();
  // Lets the handover get through before the line falls silent.
  await sitting.wait(0.1);
  sitting.line.send = () => {};
  // The muted client cannot show the end of the hand, so the changed gold on the server's side
  // tells that it has been settled.
  await sitting.until(() => sitting.me.gold !== 123_456, 300);
  await sitting.reconnect();
  await sitting.wait(1);
  expect(duel()).toBe(scene);
  expect(seen()).toMatchObject({ hand: '', other: 0, marks: [0, 0, '', ''], roles: [false, false], toBeat: null });
  expect(allShown('CancelTuo', 'TopBack', 'Player_0/Clock', 'FreeButtons/ReadyBtn')).toBe('FreeButtons/ReadyBtn');
});

test('leaving asks already in the bidding, and the end of a trusteeship brings the bids back', async () => {
  const sitting = await (await sitDown()).deal(BOT_ROBS);
  expect(duel().leavingQuestion()).toContain('托管');
  // Handing over hides the bids, but half a second later the step is still open, so cancelling has
  // to offer the same choices again.
  duel().handOverPlay();
  await sitting.wait(0.5);
  expect(choices()).toBe('');
  await sitting.press('CancelTuo');
  expect(choices()).toBe('bujiao jiao');
});

test('a rob without an actor hides the counter, says nothing, and still passes the turn', async () => {
  const sitting = await (await (await sitDown()).deal(BOT_ROBS)).bid('BtnJiao');
  await sitting.until(choices);
  // Takes the offered buttons away, so that those found at the end can only come from the message
  // below.
  duel().buttons.withdraw();
  const heard = listen(/landlord2/);
  // The count of 2 must not appear: `OnSubQiangLand` shows 0 instead when there is no actor.
  await sitting.hear(M.SUB_S_QIANG_LAND, new M.CMD_S_QiangLand({ bQiangLand: 1, bQiangCount: 2, bActionUser: 255 }));
  expect({ signs: allShown('QiangCount', 'Player_0/qiang', 'Player_1/qiang'), heard, choices: choices() }).toEqual({
    signs: '',
    heard: [],
    choices: 'buqiang qiang',
  });
});

test('a series that is played out leads to its bill by a button, which "back" presses too', async () => {
  const sitting = await inFriendRoom();
  expect(isShown('RoomNumber') && texts('RoomNumber').join('')).toMatch(/^房号550\d{3}$/);
  await sitting.deal();
  for (let hand = 1; hand <= 4; hand++) {
    await sitting.until(() => duel().isInHand());
    expect(texts('RuleBack')[0]).toMatch(new RegExp(`/第${hand}局,房号\\d{6}$`));
    expect(isShown('RoomNumber')).toBe(false);
    duel().handOverPlay();
    await sitting.until(() => isShown('SettlementLayer'), 300);
    await sitting.wait(1.2);
    // The fourth hand is the last of the series, so it is left at its result with no new hand to
    // get ready for.
    if (hand < 4) await sitting.press('Buttons/ReadyBtn');
  }
  const ways = () =>
    allShown(
      'Buttons/BillBtn',
      'FreeButtons/BillBtn',
      'Buttons/ReadyBtn',
      'FreeButtons/ReadyBtn',
      'ImageBack/CloseBtn',
      'ShareBtn',
    );
  expect({ ways: ways(), hasBill: duel().m_pEndLayer.node.active }).toEqual({
    ways: 'Buttons/BillBtn',
    hasBill: false,
  });
  // The first press is taken and leads from the result to the bill. The second finds nothing to
  // take it and returns false.
  expect(pressExit()).toBe(true);
  expect(isShown('SettlementLayer')).toBe(false);
  expect(duel().m_pEndLayer.node.active).toBe(true);
  expect(pressExit()).toBe(false);
});

test('who has not voted when the hand ends can still do so', async () => {
  const sitting = await (await inFriendRoom()).becomeLandlord();
  const { table } = sitting.user;
  duel().handOverPlay();
  // The vote is asked for near the end, so that it is still open when the hand finishes.
  await sitting.until(() => duel().cardMgr.getSelfCardsNum() < 6, 300);
  for (const bot of table?.players.filter((user) => user.isBot) ?? []) table?.vote.ask(bot);
  await sitting.until(() => isShown('SettlementLayer'), 60);
  expect(isShown('DissRoomLayer/Image_Dialog/Button_No')).toBe(true);
});

test('a bill that is asked for before it has come opens by itself', async () => {
  const sitting = await (await inFriendRoom()).becomeLandlord();
  // Makes the hand count as the last of its series, so that the result offers the bill and not a
  // new hand.
  g_the_game_room._the_table_info2.wTablePlayRanderTimes = g_the_game_room._the_table_info2.nJS;
  await sitting.hear(M.SUB_S_GAME_END, new M.CMD_S_GameEnd());
  pass(1.2);
  await sitting.press('Buttons/BillBtn');
  // The bill arrives only after the button was pressed. It must then open without another press
  // and take the loading sign with it.
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2());
  expect(allShown('EndLayer', 'SettlementLayer', 'LoadingLayer')).toBe('EndLayer');
});

test('a dissolved series shows its bill at once, and a result that comes after it still leads there', async () => {
  const sitting = await (await inFriendRoom()).becomeLandlord();
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2({ nReason: 2 }));
  expect(isShown('FreeButtons/BillBtn')).toBe(true);
  // The late result covers the bill again, so it needs its own button back to it.
  await sitting.hear(M.SUB_S_GAME_END, new M.CMD_S_GameEnd());
  expect({ ways: allShown('Buttons/BillBtn', 'Buttons/ReadyBtn'), hasBill: duel().m_pEndLayer.node.active }).toEqual({
    ways: 'Buttons/BillBtn',
    hasBill: false,
  });
  duel().vote.on_btn_diss_ok();
  await sitting.until(() => duel().m_pEndLayer.node.active);
});

test('the bill outlasts a cut line, and reaches a player who was cut off over the end of the series', async () => {
  const sitting = await (await inFriendRoom()).becomeLandlord();
  const scene = duel();
  sitting.line.close();
  sitting.world.roomUsers.get(sitting.me.id)?.table?.dissolve();
  await sitting.until(() => isShown('EndLayer'));
  await sitting.reconnect();
  // Leaves time for anything that would still close the scene or put a message over the bill.
  await sitting.wait(5);
  expect({ isGone: scene.destroyed, windows: allShown('EndLayer', 'TipNode') }).toEqual({
    isGone: false,
    windows: 'EndLayer',
  });
  // On the server the player has left the room, so the bill stands without a seat behind it.
  expect(sitting.world.roomUsers.size).toBe(0);
});

test('a watcher sees backs that grow fewer, no choices or hints, and faces only while they have leave', async () => {
  const sitting = await (await sitDown()).becomeLandlord();
  await sitting.enter(GOLD_ROOM, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, duel().headNode[0].m_nUserID);
  const held = duel().cardMgr.getSelfCardsNum();
  // Handed to `until` beside the condition, so that the quiet is tested during the wait and not
  // only after it.
  const stayQuiet = () =>
    expect({
      choices: choices(),
      hint: hint(),
      ringed: ringed(),
      faces: duel().cardMgr.gethanddata().filter(Boolean),
    }).toEqual({ choices: '', hint: '', ringed: 0, faces: [] });
  await sitting.until(() => duel().cardMgr.getSelfCardsNum() < held, 300, stayQuiet);
  expect(duel().cardMgr.getSelfCardsNum()).toBeGreaterThan(0);

  const watcher = sitting.world.roomUsers.get(sitting.me.id);
  for (const mayLook of [true, false]) {
    if (watcher?.table) allowLook(watcher.table, watcher, mayLook);
    await sitting.wait(0.1);
    // The set has one member only if all cards are faces or all are backs. A mixed hand gives two
    // and an empty one none, and both fail.
    expect(new Set(duel().cardMgr.gethanddata().map(Boolean))).toEqual(new Set([mayLook]));
  }
});

test('a watcher who was cut off over the end of a hand sees the next one begin without its stakes', async () => {
  const sitting = await (await sitDown()).watch();
  await sitting.until(() => duel().isPlaying(), 100);
  sitting.line.send = () => {};
  // Asks the server's own table, as the muted client still believes the hand is going on.
  await sitting.until(() => !sitting.user.table?.isPlaying, 300);
  await sitting.reconnect();
  await sitting.until(() => duel().isInHand(), 60);
  expect(texts('GameInfo')).toEqual(['倍数', '1', '让牌', '0']);
});

test('the three-player table has neither the music nor the bids of this one', async () => {
  const heard = listen(/bgm|landlord[23]/);
  const [play, stop] = [vi.spyOn(sound, 'play'), vi.spyOn(sound, 'stop')];
  await (await (await sitDown()).deal(BOT_ROBS)).bid('BtnJiao');
  // Picks out what `play` returned for the tune, to check later that this very sound was stopped.
  const music = play.mock.results[play.mock.calls.findIndex(([clip]) => clip.endsWith('bgm'))].value;
  // `splice` empties the list while it is compared, so that the later check sees only what the
  // other table plays.
  expect(heard.splice(0)).toEqual(['bgm', expect.stringMatching(/^ac_3_1/)]);
  await sitAtTableForThree();
  expect({ heard, voices: AudioUtils.audioUtils?.voices.folder }).toEqual({ heard: [], voices: 'sound/landlord3' });
  expect(stop).toHaveBeenCalledWith(music);
});

test('the tune follows the slider, also out of silence, and is never begun anew', async () => {
  const heard = listen(/bgm/);
  await sitDown();
  const setVolume = vi.spyOn(sound, 'setVolume');
  for (const button of ['ToolbarLayer/Toggle', 'Menu/Entries/set']) {
    tap(button);
    pass(1);
  }
  // Drags to silence and then to the full volume. One `bgm` in the list shows that the tune was
  // turned up again, not restarted.
  for (const x of [-400, 400]) drag('Music/Slider/Handle', { x });
  tap('SettingLayer/ImageInfoBack/Header/Return');
  expect({ heard, volume: setVolume.mock.lastCall?.[1] }).toEqual({ heard: ['bgm'], volume: 1 });
});

test('the battery shows only a level that a host has reported', async () => {
  await sitDown();
  // The level outlives the scene, so it is set back even if the test fails.
  onTestFinished(() => JavaDLCallBack('0'));
  const shownAt = (level: string) => {
    JavaDLCallBack(level);
    // The battery is read every 10 seconds, so this just covers the next reading.
    pass(10.1);
    return allShown(...times(5, (i) => `battery_${i + 1}`));
  };
  // 0.8 reaches all four steps and so picks the fifth picture. 0 picks none, as a level must be
  // above zero to show.
  expect(['0.8', '0'].map(shownAt)).toEqual(['battery_5', '']);
});

test('no message throws the player off the table, whatever its length, its bytes and its moment', async () => {
  const sitting = await (await sitDown()).becomeLandlord();
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => complaint.mockRestore());
  await sitting.hearNoise([46, 54]);
  // Complaints that mention places are allowed here; any other fails the test.
  expect(complaint.mock.calls.filter(([text]) => !/places/.test(text))).toEqual([]);
  expect(sitting.line.closed).toBe(false);
});
