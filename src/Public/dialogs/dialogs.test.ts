/*
 * Plays the shared boxes, overlays, sliding panel and row list through a simulated stage, with
 * fingers, keys and time under the test's control. Most tests mount a scene with `screen`, call a
 * layer's method, let time go by with `pass`, and then read what is shown and what the callbacks
 * have pushed into `heard`. A recurring rule is that a box or row that takes another's place
 * ignores a finger meant for the old one, so many tests wait 0.4 seconds before a tap that should
 * count. The Android tests answer the host's dialog instead and need `settle` after each press.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useDevice } from '../../../test/fixtures/simulatedHost.ts';
import {
  drag,
  isShown,
  pass,
  press,
  resize,
  settle,
  show,
  shown,
  showWith,
  step,
  tap,
  texts,
  type,
} from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { CMD_GF_ReqDissTableInfo } from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_AGREE_DISSMISS_TABLE, MSG_LOGGED_ON_ELSEWHERE, MSG_SHOW_SHOP_LAYER } from '../../base/vocabulary/index.ts';
import { bind, canvas, finder, Label, type Node, node, pressExit, times } from '../../engine/index.ts';
import { simulate } from '../../platform/simulated/index.ts';
import { INTERCEPT_MODE, TINY_MODE } from '../Constant.ts';
import { button } from '../kit/index.ts';
import { cardTableOverlayMembers, cardTableOverlays } from '../table/tableOverlays.ts';
import { InputDisplayerLayer, inputDisplayerPrefab } from './InputDisplayerLayer.ts';
import { rowList } from './RowList.ts';
import { SlideLayer, slidePanel } from './SlideLayer.ts';
import { BtnEvent, TipNode } from './TipScript.ts';

const INVITATION = '该账号好友房局数超过限制，请前往商城开通会员享受更多特权。';

/** All the boxes over a button "Below". */
async function screen(more: () => Node[] = () => []) {
  // Without arguments it restores the 960 by 640 screen, which positions such as 640 - 32 below
  // rely on, whatever size an earlier test has left.
  resize();
  // `more` is a function so that its nodes are built inside this callback, together with the
  // button. They lie between that button and the overlays, so the boxes come after them.
  const root = await showWith(['common'], () =>
    canvas([button('Below', { x: -380, text: '名字' }), more(), cardTableOverlays()]),
  );
  // The array is also the key under which the observer is registered, so the clean-up removes just
  // this call's observer, even if the test fails.
  const heard: unknown[] = [];
  NotificationCenter.addObserver(MSG_SHOW_SHOP_LAYER, heard, () => heard.push('shop'));
  onTestFinished(() => NotificationCenter.removeObserver(MSG_SHOW_SHOP_LAYER, heard));
  return { ...cardTableOverlayMembers(finder(root)), at: finder(root), heard };
}

// The text is an invitation to the shop, and the single button of the first set leads there after
// its callback has run. With two buttons even `btn_ok` gives the answer alone.
test.each([
  [BtnEvent.MB_TIP_OK, 'btn_sure', ['yes', 7, 'thing', 'shop']],
  [BtnEvent.MB_TIP_OKCANCEL, 'btn_ok', ['yes', 7, 'thing']],
  [BtnEvent.MB_TIP_OKCANCEL, 'btn_cancel', ['no', 7, 'thing']],
])('a box of set %i replaces the open one, is modal, and answers %s on its target', async (set, pressed, expected) => {
  const { m_pTIpNodeComponent: box, heard } = await screen();
  function answer(this: { name: string }, number: number, object: string) {
    heard.push(this.name, number, object);
  }
  box.confirm(
    '先来的',
    () => heard.push('replaced'),
    () => heard.push('replaced'),
  );
  // Each callback has its own target, which arrives as `this`. The last two arguments, 7 and
  // 'thing', are handed on to whichever callback is called.
  box.showTipeNode('开房', INVITATION, set, true, { name: 'yes' }, answer, { name: 'no' }, answer, 7, 'thing');
  // The value of a set is also its number of buttons, so it serves here as the expected length.
  expect(['btn_sure', 'btn_ok', 'btn_cancel'].filter(isShown)).toHaveLength(set);
  // A tap by name throws if something else would catch it, and the error names what lies on top.
  expect(() => tap('Below')).toThrow('Shade');
  // The finger that was meant for the first one.
  tap(shown(pressed).toWorld());
  expect(heard).toEqual([]);
  pass(0.4);
  tap(pressed);
  expect({ heard, isOpen: isShown('TipNode') }).toEqual({ heard: expected, isOpen: false });
});

test('a callback may open the next box, and the longest text leaves its button within reach', async () => {
  const { m_pTIpNodeComponent: box, heard } = await screen();
  // The callback opens the second box from within the answer to the first. If the first one closed
  // itself only after its callback, it would take the new box along.
  box.notice('第一个', () => box.notice(INVITATION.repeat(40)));
  tap('btn_sure');
  expect(heard).toEqual([]);
  pass(0.3);
  // By the sums in `WordsBox`, words capped at 360 give a panel of 62 + 360 + 134 = 556 and a
  // ribbon 276 above its middle. With the panel centred on the screen that is 320 + 276 = 596,
  // under the limit of 608.
  expect(shown('public_bg/Ribbon').toWorld().y).toBeLessThan(640 - 32);
  tap('btn_sure');
  expect(heard).toEqual(['shop']);
});

test('"back" reads a notice without its way to the shop, declines a question, and leaves one that insists', async () => {
  const { m_pTIpNodeComponent: box, m_pDialogLayer: dialog, heard } = await screen();
  const hear = (word: string) => () => heard.push(word);
  // `pressExit` tells whether anything has taken the key. With no box open the answer is false.
  expect(pressExit()).toBe(false);
  box.notice(INVITATION, hear('read'));
  expect(pressExit()).toBe(true);
  box.confirm('离开吗？', hear('yes'), hear('no'));
  expect(pressExit()).toBe(true);
  // "Back" closes this dialog without calling either callback, so neither 'keep' nor 'dissolve'
  // turns up in `heard`.
  dialog.ask('保留房间吗？', ['保留', hear('keep')], ['解散', hear('dissolve')]);
  expect(pressExit()).toBe(true);
  box.insist('是否重连？', hear('back'));
  // False here means that the box has refused the key, not that none is open: `TipNode` is still
  // shown below.
  expect(pressExit()).toBe(false);
  expect({ heard, open: ['DialogLayer', 'TipNode'].filter(isShown) }).toEqual({
    heard: ['read', 'no'],
    open: ['TipNode'],
  });
});

test("on Android the host's dialog stands in for the box, and asks in vain once the scene is gone", async () => {
  const { m_pTIpNodeComponent: box, heard } = await screen();
  const { device } = await useDevice();
  await simulate('android', device);
  box.confirm(
    '离开吗？',
    () => heard.push('yes'),
    () => heard.push('no'),
  );
  // The host's dialog opens and answers asynchronously, so what it shows can be read only after
  // settling.
  await settle();
  expect([isShown('TipNode'), device.screen.dialog]).toMatchObject([false, { title: '提示', text: '离开吗？' }]);
  device.screen.press('取消');
  await settle();
  expect(heard).toEqual(['no']);

  box.confirm('离开吗？', () => heard.push('too late'));
  // Mounting a second scene removes the one whose box asked. The host's dialog is still open, but
  // its answer must not reach a callback of the old scene.
  await screen();
  device.screen.press('确定');
  await settle();
  expect(heard).toEqual(['no']);
});

test('on Android the question of another device is asked again once another box has taken its answer', async () => {
  const { m_pTIpNodeComponent: box } = await screen();
  const { device } = await useDevice();
  await simulate('android', device);
  // The mock clears the flag in place of a real log-on. Its number of calls shows whether an
  // answer has reached the question about the other device or was spent on another box.
  const goOn = vi.spyOn(g_the_web_socket, 'on_btn_relogin').mockImplementation(() => {
    g_the_web_socket.isElsewhere = false;
  });
  // Gives the text that the host shows after the press, or undefined when nothing is left to ask,
  // and the log-ons so far.
  const answer = async (button: string) => {
    device.screen.press(button);
    await settle();
    return { asked: device.screen.dialog?.text, wentOn: goOn.mock.calls.length };
  };
  const asked = '您的账号在其他设备登录，是否重新登录？';
  box.notice('先来的');
  g_the_web_socket.isElsewhere = true;
  NotificationCenter.postNotification(MSG_LOGGED_ON_ELSEWHERE);
  box.notice('操作没有提交');
  expect(await answer('确定')).toEqual({ asked, wentOn: 0 });
  expect(await answer('确定')).toEqual({ asked, wentOn: 0 });
  box.notice('又来一个');
  expect(await answer('确定')).toEqual({ asked, wentOn: 0 });
  // Declining does not settle the matter either: the earlier notice comes up, and once that is
  // read the question is back. It ends only with the answer that calls the log-on.
  expect(await answer('取消')).toEqual({ asked: '先来的', wentOn: 0 });
  expect(await answer('确定')).toEqual({ asked, wentOn: 0 });
  expect(await answer('确定')).toEqual({ asked: undefined, wentOn: 1 });
  goOn.mockRestore();
});

test('the busy overlay gives up at its earliest time-out, never after it was hidden, and blocks by its mode', async () => {
  const { m_pLoadingLayer: busy } = await screen();
  busy.ShowLoading(true, 1);
  busy.setMode(INTERCEPT_MODE);
  busy.setMode(INTERCEPT_MODE);
  expect(() => tap('Below')).toThrow('ImageBack');
  // The mode is set, not counted: one change to `TINY_MODE` undoes two of `INTERCEPT_MODE`, and
  // the tap gets through to the button.
  busy.setMode(TINY_MODE);
  tap('Below');
  busy.ShowLoading(false);

  busy.ShowLoading(true);
  pass(4);
  // A second call does not prolong the first. The overlay is still busy 4 + 5.9 = 9.9 seconds
  // after the first call and gives up by 10.1, whereas counting from the second would allow 14.
  busy.ShowLoading(true);
  pass(5.9);
  expect(isShown('TipNode')).toBe(false);
  pass(0.2);
  expect({ isBusy: isShown('LoadingLayer'), told: texts('content') }).toEqual({
    isBusy: false,
    told: ['网络超时，请重试'],
  });
  tap('btn_sure');
  busy.ShowLoading(true);
  // The second call's time-out would have fallen due about 4 seconds into this stretch. It must
  // have ended with the overlay, or the box would open here.
  pass(9);
  expect(isShown('TipNode')).toBe(false);
});

test('a busy overlay that follows another at once keeps its look, and any other comes unseen', async () => {
  const { m_pLoadingLayer: busy } = await screen();
  // Hides the overlay for just 0.02 seconds, as when one request follows another, and gives the
  // opacity right after it is shown again.
  const after = (seconds: number) => {
    pass(seconds);
    busy.ShowLoading(false);
    pass(0.02);
    busy.ShowLoading(true);
    return busy.node.opacity;
  };
  busy.ShowLoading(true);
  // The entries run in this order and build on each other. After 0.1 seconds the overlay had not
  // yet appeared, so its successor starts unseen too; after 9 it was visible, and the successor is
  // so at once. A gap of 0.2 seconds, below, is too long to carry the look over.
  expect({ unseen: after(0.1), seen: after(9), again: after(9) }).toEqual({ unseen: 0, seen: 255, again: 255 });
  busy.ShowLoading(false);
  pass(0.2);
  busy.ShowLoading(true);
  expect(busy.node.opacity).toBe(0);
});

test('a second toast replaces the first and restarts its time; a long one stays on the screen', async () => {
  const { m_pTastLayer: toast } = await screen();
  toast.ShowMsg('长'.repeat(90));
  // 912 leaves 24 free on either side of the 960 wide screen.
  expect(toast.panes[0].width).toBeLessThan(912);
  pass(5);
  toast.ShowMsg('六个字的提示', 3);
  // A toast given a time of 3 is still there after 3.9 seconds and gone after 4.1.
  pass(3.9);
  expect({ words: texts('ToastLayer'), width: toast.m_pToastBack.width }).toEqual({
    words: ['六个字的提示'],
    width: 6 * 20 + 10,
  });
  pass(0.2);
  expect(isShown('ToastLayer')).toBe(false);
});

test('a question that is one sign too long for its line leaves no single sign on the next', async () => {
  const { at } = await screen();
  at('TipNode', TipNode).notice('长'.repeat(21));
  // A line holds 20 signs of 24 each, so plain wrapping would give 20 and 1. Evened out, the 21
  // signs fall into 11 and 10, and the wider line sets the width.
  expect(at('TipNode/public_bg/content', Label).textWidth).toBe(11 * 24);
});

test.each([1, 4, 7, 20])('a toast keeps off the title of a box of %d lines, and goes back after it', async (lines) => {
  const { m_pTastLayer: toast, at } = await screen();
  const [glass, ribbon] = [toast.panes[0], at('TipNode/public_bg/Ribbon')];
  // As low as in the lobby.
  toast.node.y = -90;
  toast.ShowMsg('网络连接断开');
  const usual = glass.toWorld().y;
  at('TipNode', TipNode).notice(Array(lines).fill('行').join('\n'));
  pass(1);
  const { y } = glass.toWorld();
  // Two centres further apart than half the sum of both heights mean no overlap, whether the toast
  // has moved above the ribbon or below it.
  expect(Math.abs(y - ribbon.toWorld().y)).toBeGreaterThan((glass.height + ribbon.height) / 2);
  // The toast must not dodge a high box by leaving the screen at its top.
  expect(y + glass.height / 2).toBeLessThanOrEqual(640);
  tap('btn_sure');
  pass(0.1);
  expect(glass.toWorld().y).toBe(usual);
});

test('the dialog keeps its last captions, calls nothing without a target, and stays away from a replay', async () => {
  const { m_pDialogLayer: dialog } = await screen();
  const yes = vi.fn();
  dialog.ask('保留吗？', ['保留房间'], ['解散房间']);
  // Empty captions keep those of the question before. The null target means that `yes` is not
  // called, although its button closes the dialog.
  dialog.ShowDialogLayer('再问一次', '', '', null, yes);
  expect(texts('DialogLayer/Image_Dialog/Buttons')).toEqual(['解散房间', '保留房间']);
  pass(0.4);
  tap('Button_Yes');
  g_the_global_data._bool_replay = true;
  dialog.ShowDialogLayer('回放中');
  // The flag is global, so it is put back at once, before a failing check could leave it on for
  // later tests.
  g_the_global_data._bool_replay = false;
  expect({ agreed: yes.mock.calls, isOpen: isShown('DialogLayer') }).toEqual({ agreed: [], isOpen: false });
});

test('a vote that takes the place of a question is not answered by the finger that meant the question', async () => {
  const { m_pDissRoomLayer: vote, heard } = await screen();
  const agree = () => heard.push('agreed');
  // The callback is its own key here, and the removal at the end must name the same one.
  NotificationCenter.addObserver(MSG_AGREE_DISSMISS_TABLE, agree, agree);
  vote.ask('申请解散游戏', ['继续游戏'], ['解散游戏']);
  pass(0.4);
  vote.showVote('', true);
  tap(shown('Button_Yes').toWorld());
  expect(heard).toEqual([]);
  pass(0.4);
  // Showing the same vote again, as when its words change, does not restart the wait: the tap
  // right after it counts.
  vote.showVote('', true);
  tap('Button_Yes');
  expect(heard).toEqual(['agreed']);
  NotificationCenter.removeObserver(MSG_AGREE_DISSMISS_TABLE, agree);
});

test('a question that takes the place of another is not answered by a finger that is on its button already', async () => {
  const { m_pTIpNodeComponent: box, heard } = await screen();
  box.notice('第一个', () => heard.push('first'));
  pass(0.4);
  const finger = press('btn_sure');
  box.notice('第二个', () => heard.push('second'));
  // By the time the finger lifts, the wait after the replacement is over. The press is still
  // ignored, because it began on the first question's button.
  pass(0.4);
  finger.release();
  expect({ heard, texts: texts('content') }).toEqual({ heard: [], texts: ['第二个'] });
  tap('btn_sure');
  expect(heard).toEqual(['second']);
});

test('the vote restarts its count from the newest figure and stops at 0', async () => {
  const { m_pDissRoomLayer: vote } = await screen();
  vote.showVote('', false);
  // Seconds left are rounded up: 180 - 2.7 = 177.3 shows 178, and 120 - 0.7 = 119.3 shows 120.
  // Figures that run out or arrive negative show 0.
  for (const [curWaitTime, seconds, left] of [
    [180, 2.7, '178'],
    [120, 0.7, '120'],
    [2, 5, '0'],
    [-4, 0, '0'],
  ] as const) {
    vote.SetDissInfo(new CMD_GF_ReqDissTableInfo({ curWaitTime }));
    pass(seconds);
    expect(texts('Seconds')).toEqual([left]);
  }
});

test('a sliding panel rests flush with any screen, and opening it on its way out keeps it open', async () => {
  const { at } = await screen(() => [bind(slidePanel('Drawer', { title: '账号', w: 400 }, []), SlideLayer)]);
  const drawer = at('Drawer', SlideLayer);
  const rightEdge = () => drawer.m_pImgInfoBack.toWorld().x;
  // Closed, the panel waits just beyond the right edge, moved out by its full width.
  expect(rightEdge()).toBe(960 + 400);
  drawer.ShowLayer(true);
  expect(pressExit()).toBe(true);
  // `isOpen` turns false as soon as closing begins, while the panel is still on its way out.
  expect(drawer.isOpen).toBe(false);
  drawer.ShowLayer(true);
  pass(0.1);
  // The width changes in mid-slide, so the panel has to end at the new edge and not at the one it
  // set out for.
  resize(1280, 640);
  pass(0.1);
  expect(rightEdge()).toBe(1280);

  tap('Return');
  pass(0.1);
  drawer.ShowLayer(true);
  // Long enough for the interrupted way out to have ended, which must not hide the panel that was
  // opened again.
  pass(1);
  resize();
  expect({ isOpen: isShown('Drawer'), rightEdge: rightEdge() }).toEqual({ isOpen: true, rightEdge: 960 });
  // The open panel covers x from 560 to 960, so this tap lands beside it and closes it.
  tap({ x: 100, y: 320 });
  pass(0.2);
  expect({ isOpen: isShown('Drawer'), rightEdge: rightEdge() }).toEqual({ isOpen: false, rightEdge: 960 + 400 });
});

test('the input overlay writes what is typed into its label', async () => {
  const { at } = await screen(() => [inputDisplayerPrefab()]);
  const overlay = at('InputDisplayerLayer', InputDisplayerLayer);
  overlay.ShowLayer(at('Below/Label'));
  expect(overlay.m_inputText.text).toBe('名字');
  type('Input', '小满');
  tap({ x: 100, y: 100 });
  expect({ text: at('Below/Label', Label).text, isOpen: isShown('InputDisplayerLayer') }).toEqual({
    text: '小满',
    isOpen: false,
  });
});

test('a list that is told anew glides on', () => {
  const make = () => ({ node: node('Row', { w: 200, h: 90 }), SetValue() {} });
  const list = rowList<number>('Rows', { w: 200, h: 200 }, { pitch: 100, keyOf: (item) => item, make });
  const items = times(20, (n) => n);
  show(list.node);
  list.show(items);
  const finger = press('Rows');
  // Moving frame by frame gives the finger a speed, without which the release would start no
  // glide.
  for (let i = 0; i < 5; i++) {
    finger.moveBy({ y: 20 });
    step();
  }
  finger.release();
  const { offset } = list.view;
  // A new array with the same keys must count as the same list, so the glide continues instead of
  // stopping.
  list.show([...items]);
  pass(0.5);
  expect(list.view.offset).toBeGreaterThan(offset + 100);
});

test('a row that has become another one spares the finger that meant the old one, but still scrolls; a new row is ready', async () => {
  const tapped: number[] = [];
  function make() {
    // `own` is the item that the row shows at the moment of the tap, so `tapped` reveals a row
    // that has been given another item.
    let own = 0;
    const row = button('Row', { w: 200, h: 90, onClick: () => tapped.push(own) });
    return { node: row, SetValue: (item: number) => (own = item) };
  }
  const list = rowList<number>('Rows', { w: 200, h: 200 }, { pitch: 100, keyOf: (item) => item, make });
  await showWith(['common'], () => list.node);
  // Two points 100 apart, one pitch, so each falls on a different one of the two rows in view.
  const [first, second] = [70, -30].map((y) => list.node.toWorld({ x: 0, y }));
  const tapBoth = () => {
    tap(first);
    tap(second);
  };

  list.show([1]);
  tapBoth();
  list.show([1, 2]);
  tapBoth();
  list.show([2, 1, 3]);
  tapBoth();
  // The first list gives 1, with nothing under the second point, and the next gives 1 and 2, as a
  // row in an empty place answers at once. After the swap to 2, 1, 3 both places hold another
  // item, so neither tap counts.
  expect(tapped.splice(0)).toEqual([1, 1, 2]);
  drag(second, { y: 100 });
  expect(list.view.offset).toBe(100);
  pass(0.36);
  // Scrolled by 100, the list 2, 1, 3 shows its last two rows, hence 1 and 3.
  tapBoth();
  expect(tapped.splice(0)).toEqual([1, 3]);
  // Without its last row the list slides down, and another row comes under the finger.
  list.show([2, 1]);
  tapBoth();
  expect(tapped).toEqual([]);

  // A finger that is there already means the row on which it came down.
  list.show([2, 1, 3]);
  list.view.offset = 20;
  pass(0.4);
  const finger = press(second);
  // Dropping the last row takes the offset from 20 back to 0, but item 1 is still under the
  // finger, so the tap counts.
  list.show([2, 1]);
  finger.release();
  expect({ offset: list.view.offset, tapped: tapped.splice(0) }).toEqual({ offset: 0, tapped: [1] });
  pass(0.4);
  const late = press(second);
  // Now the finger came down on item 1 and lifts over item 2, so neither is tapped.
  list.show([1, 2]);
  late.release();
  expect(tapped).toEqual([]);
});
