/** What would leave the game by accident: the browser's "back" on a phone, a swipe, and a new start without a network. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileNetwork, raise } from './fragileSockets.ts';
import { openPage, type Player, restartServer } from './harness.ts';
import { takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '5' }));

const phone = { viewport: { width: 844, height: 390 }, hasTouch: true, isMobile: true };

/** By a mouse's side button, which passes over the same entries of the history as a phone's gesture. */
async function goBack({ page }: Player) {
  // Playwright's own mouse has only a left, a right and a middle button, so the side button is
  // sent over Chromium's DevTools protocol.
  const session = await page.context().newCDPSession(page);
  for (const type of ['mousePressed', 'mouseReleased'] as const)
    await session.send('Input.dispatchMouseEvent', { type, x: 1, y: 1, button: 'back', clickCount: 1 });
  await session.detach();
}

/** Presses it once for each of these, the uppermost first, and sees them close. */
async function closeInTurn(player: Player, ...paths: string[]) {
  for (const path of paths) {
    // Pressed too early, "back" would act on whatever lies beneath the panel.
    await player.sees(path);
    await goBack(player);
    await waitFor(`${path} to close`, async () => !(await player.isShown(path)));
  }
}

test('a phone\'s "back" only asks, at a table and in the lobby; a yes leaves, and so does a second one at once', async () => {
  const player = await openPage({ ...phone, prepare: (page) => page.addInitScript(fragileNetwork) });
  const { page } = player;
  await logOn(player, 'player3');
  await enterRoom(player, 110, 1);
  await player.tap('FreeButtons/ReadyBtn');
  // Once cards have been played the hand is under way, which the question about leaving below
  // depends on.
  while ((await takeTurn(player)) !== 'btnNode/out');

  await raise(player, 'cut');
  await player.isTold('与服务器断开连接');
  // With the line cut, each press uses up one entry of the history, and the table stays. Going
  // back is asynchronous, so each press waits for its place before the next.
  for (const place of [4, 3]) {
    await goBack(player);
    await page.waitForFunction((place) => history.state.place === place, place);
  }
  expect(await page.evaluate(() => probe.scene()), 'a cut line').toBe('GameScene110');
  await raise(player, 'mend');
  await waitFor('the hand', async () => !(await player.isShown('LossLine')));
  // Chromium's "back" passes over entries that a page has added without a user's gesture, so a
  // real touch comes before the next presses.
  await page.touchscreen.tap(1, 1);
  // The second round shows that a no leaves the player at the table, and that "back" still asks
  // afterwards.
  for (let i = 0; i < 2; i++) {
    await goBack(player);
    await player.isTold('现在离开将自动托管到本局游戏结束，确定要离开？', 'btn_cancel');
  }

  // Compared again after the reload and one "back": neither may make the history longer.
  const entries = await page.evaluate(() => history.length);
  await page.reload();
  await player.reads('是否重连进入原房间？', 'TipNode');
  await goBack(player);
  // The question was already open before the press, so the place in the history is what tells that
  // "back" has arrived.
  await page.waitForFunction(() => history.state.place === 4);
  await player.isTold('是否重连进入原房间？', 'btn_cancel');
  expect(await page.evaluate(() => history.length)).toBe(entries);
  await goBack(player);
  await player.isTold('是否确定退出游戏？', 'btn_ok');
  // A new tab starts at about:blank, so this is the page before the game.
  await page.waitForURL('about:blank');

  // Coming back by "forward" must set everything up again. This time the question is not answered:
  // a second "back" while it is open leaves as well.
  await page.goForward();
  await player.isTold('是否重连进入原房间？', 'btn_cancel');
  await goBack(player);
  await player.reads('是否确定退出游戏？', 'TipNode');
  const game = page.url();
  await goBack(player);
  await page.waitForURL('about:blank');

  // With another page visited just before the game, a yes has to lead there, and not to the older
  // about:blank.
  const other = 'data:text/html,another page';
  await page.goto(other);
  await page.goto(game);
  await player.isTold('是否重连进入原房间？', 'btn_cancel');
  await goBack(player);
  await player.isTold('是否确定退出游戏？', 'btn_ok');
  await page.waitForURL(other);
});

test('"back" closes what lies uppermost: the terms, panels in panels, a menu, and a question without an answer', async () => {
  const player = await openPage(phone);
  // Opens a panel by the given taps, and expects a single "back" to close it.
  const closes = async (path: string, ...taps: string[]) => {
    await player.tapAll(...taps);
    await closeInTurn(player, path);
  };
  await player.reaches('LogonScene');
  await closes('ContentServiceLayer', 'Documents/Terms');
  await logOn(player);
  await closes('BankLayer', 'ButtonBank');
  // With the bank closed nothing else is open in the lobby, so the same press now asks about
  // leaving the game.
  await goBack(player);
  await player.isTold('是否确定退出游戏？', 'btn_cancel');
  await closes('UserActionLayer', 'ButtonFriend', 'TabFriends', '901001/Action');
  await closes('FriendMainLayer', 'TabConversations');
  await player.tapAll('CheckBoxDiamond', 'ButtonFCreate', 'TabDDZ', 'Sure');
  await player.reaches('GameScene106');
  await closes('ToolbarLayer/Menu', 'ToolbarLayer/Toggle');
  await closes('DialogLayer', 'ToolbarLayer/Leave');
  await player.tapAll('ToolbarLayer/Leave', 'Image_Dialog/Close', 'FreeButtons/ReadyBtn');
});

test('one "back" after another leads from a table, a list of rooms and panels in panels to the question, and out', async () => {
  const player = await enterRoom(await logOn(await openPage(phone), 'player2'));
  await goBack(player);
  await player.reaches('LobbyScene');
  await goBack(player);
  await player.reads('是否确定退出游戏？', 'TipNode');
  // A tablet's mouse is no touch.
  const { x, y } = await player.spot('btn_cancel');
  // Answers no by a click instead of a touch, and the next "back" must still ask.
  await player.page.mouse.click(x, y);
  await goBack(player);
  await player.isTold('是否确定退出游戏？', 'btn_cancel');
  await player.tapAll('Game106', 'ButtonSet', 'Button_changeinfo');
  // The reverse of the order in which they were opened: the editor lies over the settings, and
  // these over the list of rooms.
  await closeInTurn(player, '个人信息编辑', 'SettingLayer', 'NormalRoomLayer');
  await goBack(player);
  await player.reads('是否确定退出游戏？', 'TipNode');
  await goBack(player);
  await player.page.waitForURL('about:blank');
});

test('who has paid on the way leaves by one yes, for the page before the first visit', async () => {
  const player = await logOn(await openPage(phone), 'player2');
  const { page } = player;
  await player.tapAll('ButtonAddGold', 'Tile2/ButtonBuy');
  // These buttons are found by their role in the document, and not by a node's path as on the
  // canvas.
  await page.getByRole('button', { name: '确认支付' }).click();
  await page.getByRole('button', { name: '返回游戏' }).click();
  await player.reaches('LobbyScene');
  await player.tap('CheckBoxDiamond');
  // The payment and this reload both lie between the first visit and the way out, and still one
  // yes must reach about:blank.
  await page.reload();
  await player.reaches('LobbyScene');
  await goBack(player);
  await player.isTold('是否确定退出游戏？', 'btn_ok');
  await page.waitForURL('about:blank');
});

test('swipes over the canvas turn no page, and the wheel still moves about one that is zoomed in', async () => {
  const { page } = await openPage(phone);
  await page.waitForFunction(() => globalThis.probe?.scene() === 'LogonScene');
  const prevented = await page.evaluate(() => {
    // dispatchEvent gives false once a listener has called preventDefault, which works only on a
    // cancelable event. The negation makes true mean "prevented".
    const prevents = (event: Event) => !document.querySelector('canvas')?.dispatchEvent(event);
    // Browsers report a pinch on a touchpad as a wheel with ctrlKey set, so that one has to keep
    // its default, the zoom.
    const turn = (ctrlKey = false) => prevents(new WheelEvent('wheel', { deltaX: 90, ctrlKey, cancelable: true }));
    const seen = {
      swipe: prevents(new TouchEvent('touchmove', { cancelable: true })),
      wheel: turn(),
      ctrl: turn(true),
    };
    // A scale of 2 stands for a page zoomed in twofold, where the wheel must be free to move the
    // view. It is configurable so that it can be deleted below.
    Object.defineProperty(globalThis, 'visualViewport', { value: { scale: 2 }, configurable: true });
    const zoomedIn = turn();
    // As in older Firefoxes.
    Reflect.deleteProperty(globalThis, 'visualViewport');
    // The check with "in" makes sure that the property is really gone, or the last case would only
    // repeat an earlier one.
    return { ...seen, zoomedIn, old: !('visualViewport' in globalThis) && turn() };
  });
  expect(prevented).toEqual({ swipe: true, wheel: true, ctrl: false, zoomedIn: false, old: true });
});

test('a laptop that is opened after minutes keeps the game until the network is there, and then starts it anew', async () => {
  const player = await logOn(await openPage());
  const { page } = player;
  // The page's clock must be replaced before it can be sent forward.
  await page.clock.install();
  await restartServer(async () => {
    // Listens before the page is shown again, or the failed request for the page's own address
    // could be missed.
    const refused = page.waitForEvent('requestfailed', (request) => request.url() === page.url());
    await player.hide(true);
    await page.clock.fastForward(61_000);
    await player.hide(false);
    await refused;
    // The request has failed, and the running game must still be there.
    await player.reaches('LobbyScene');
  });
  // Hiding sets a property of its own on the document, where normally only the prototype has one.
  // Its absence proves that a new document has loaded.
  await page.waitForFunction(() => !Object.hasOwn(document, 'hidden'));
  await player.reaches('LobbyScene');
});
