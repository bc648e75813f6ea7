/** Whole hands against the local server, and every way of leaving one. */
import { expect, test, vi } from 'vitest';
import { STAGES } from '../../localserver/games/mahjong/staged.ts';
import { read, sitDown, table } from '../../test/fixtures/mahjongTable.ts';
import { isInReach, isShown, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { HINTKICKUSERMESSAGE } from '../base/vocabulary/index.ts';
import { sceneName } from '../engine/index.ts';
import { g_GameData } from './common/GameClientData.ts';
import { TileRow } from './TileRow.ts';

const isOver = () => isShown('WinLoseNode');

/** The tiles on the table. Those on the claim buttons are left out. */
const tilesShown = () =>
  table().seatViews.flatMap(({ m_pMahNode }) => m_pMahNode.node.getComponentsBelow(TileRow).map(read));

// Every staged hand goes through the same checks, so a new stage is covered as soon as it is in
// STAGES.
test.each(Object.values(STAGES))(
  '$name: played to its end, with an account of the gold that was paid',
  async (stage) => {
    const sitting = await (await sitDown()).deal(stage);
    await sitting.playUntil(isOver);
    await sitting.wait(0.5);
    // The account is opened first, because the sum is read from it below.
    await sitting.press('ButtonWinLose');
    const faces = tilesShown().join('').match(/\d\w/g) ?? [];
    // The sum shown has to equal the change in the player's gold, counted from 123,456. A final
    // 123,956 asks for 500, and a loss gives a negative number.
    expect(Number(texts('TextWinLose')[0])).toBe(sitting.me.gold - 123_456);
    expect(tilesShown().join('')).not.toContain('#');
    // Tiles that have left the wall have to be in view: with 20 still in the wall, at least 88
    // faces must be found.
    expect(faces.length).toBeGreaterThanOrEqual(108 - g_GameData.m_nWallCount);
    expect(isShown('PlayingMah') || isShown('ActionNode')).toBe(false);
  },
);

test('a cut brings back the same tiles and the same offer, and nothing stale', async () => {
  const sitting = await (await sitDown()).deal(STAGES.pungAndSong);
  await sitting.until(() => isShown('ButtonPeng'));
  // Taken before the two made-up messages below, so that equality at the end proves that their
  // traces are gone.
  const before = tilesShown();
  // A pile and a win that the staged hand does not have are put on the table. Only a table that is
  // swept on reconnecting loses them.
  await sitting.pile(0, '123d');
  await sitting.wins(1, '11d', 255);
  await sitting.reconnect();
  // The button alone is not enough, since the loading layer may still cover a table that is being
  // rebuilt.
  await sitting.until(() => isShown('ButtonPeng') && !isShown('LoadingLayer'), 3);
  expect({ tiles: tilesShown(), hasWon: isShown('ImageHu'), isLying: isShown('Signs3/PlayingMah') }).toEqual({
    tiles: before,
    hasWon: false,
    isLying: true,
  });
});

test('when the server stops, a box says so, nothing can be played, and the way to the lobby is free', async () => {
  const sitting = await (await sitDown()).deal(STAGES.threeKongs);
  await sitting.until(() => isShown('ButtonGang0'));
  await sitting.stopServers();
  await sitting.until(() => isShown('TipNode'), 25);
  expect(texts('TipNode').join()).toMatch(/连接|网络/);
  await sitting.press('btn_sure');
  // The long wait gives late timers and retries the time to bring back a box, a clock or an offer,
  // which the next line rules out.
  await sitting.wait(15);
  expect(['TipNode', 'LoadingLayer', 'ActionNode', 'ClockNode'].filter(isShown)).toEqual([]);
  expect(g_GameData.m_bCanPlay).toBe(0);
  await sitting.press('Leave');
  expect(sceneName()).toBe('LobbyScene');
});

test('who leaves in mid-hand is asked first, and finds the hand again', async () => {
  const sitting = await (await sitDown()).deal(STAGES.nineWaits);
  await sitting.press('Leave');
  expect(texts('TipNode')).toContain('现在离开将自动托管到本局游戏结束，确定要离开？');
  await sitting.press('btn_ok');
  await sitting.until(() => sceneName() === 'LobbyScene');
  await sitting.enter(1, sitting.me);
  await sitting.wait(0.3);
  // The pattern fixes the thirteen dealt tiles at the start and leaves the end open, since a drawn
  // tile may follow them.
  expect(read(table().ownTiles.m_phandMahsNode)).toMatch(/^1d1d1d2d3d4d5d6d7d8d9d9d9d/);
});

test('a winner leaves without a question, and is welcome in another room', async () => {
  const sitting = await (await sitDown()).deal(STAGES.twoWinners);
  await sitting.playUntil(() => isShown('Player2/ImageHu'));
  await sitting.press('Leave');
  // The scene is checked right after the press, without waiting. A question in between would leave
  // the player at the table.
  expect(sceneName()).toBe('LobbyScene');
  await sitting.enter(2, sitting.me);
  await sitting.until(() => isShown('ButtonReady'), 3);
});

test('an idle player is played for until they take over', async () => {
  const sitting = await (await sitDown()).deal(STAGES.dancer);
  // The player does nothing here, so the button can only come from the server taking over. The
  // limit leaves time for idle turns to run out.
  await sitting.until(() => isShown('ButtonCancelTuoGuan'), 90);
  await sitting.press('ButtonCancelTuoGuan');
  expect(isShown('ButtonCancelTuoGuan')).toBe(false);
});

test('who does not get ready is sent to the lobby, and told why', async () => {
  // The spy is set before sitting down, so that no notice can be posted unseen. No hand is dealt,
  // and nobody presses ready.
  const posted = vi.spyOn(NotificationCenter, 'postNotification');
  const sitting = await sitDown();
  await sitting.until(() => sceneName() === 'LobbyScene', 35);
  expect(posted).toHaveBeenCalledWith(HINTKICKUSERMESSAGE, '长时间未准备，您已自动离开牌桌，请重新进入');
});

test('who has lost their gold is told so', async () => {
  // The winning hand of the stage is moved to chair 1, which also becomes the banker, so the
  // player with only 1000 gold loses to it. The spread is replaced for hands as a whole, not
  // merged.
  const sitting = await (await sitDown(1, { gold: 1000 })).deal({
    ...STAGES.heavenly,
    banker: 1,
    hands: { 1: STAGES.heavenly.hands[0] },
  });
  await sitting.playUntil(() => isOver() || isShown('TipNode'));
  // The box may come only when the player asks for another hand, so the ready button is pressed
  // whenever it is in reach.
  await sitting.until(
    () => isShown('TipNode'),
    5,
    () => isInReach('ButtonReady') && sitting.press('ButtonReady'),
  );
  expect(texts('TipNode').join()).toContain('金币');
});
