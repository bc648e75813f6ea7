/*
 * Exercises the gift windows from the outside: paying for props at a table, the flights that carry
 * them, and the panel that sends a present. The purchase tests sit down, build the prop page on
 * the table's node, tap its nodes by name and compare diamonds and gold once time has passed. The
 * flight tests show a GameAnimationLayer by itself and step the time, so that sounds and numbers
 * can be checked at chosen moments.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { table } from '../../../test/fixtures/landlordPlayer.ts';
import { listen, sitDown } from '../../../test/fixtures/landlordTable.ts';
import { isShown, pass, show, tap, texts } from '../../../test/stage.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { FRIENDMESSAGE, MLDJ_GUN_1_TIME } from '../../base/vocabulary/index.ts';
import { setBackground } from '../../engine/index.ts';
import { CharmValueNode, GameAnimationLayer, gameAnimationPrefab } from './GameAnimationLayer.ts';
import { GamePropLayer, gamePropPrefab } from './GamePropLayer.ts';
import { PresentLayer, presentPrefab } from './PresentLayer.ts';

test('five in a row to the whole table cost what the page says, stock first', async () => {
  const sitting = await sitDown(1, { diamonds: 30, items: { [MLDJ_GUN_1_TIME]: { count: 3, until: 0 } } });
  await sitting.wait(3);
  const stock = vi.spyOn(g_the_global_data, 'getPropCntEndTimeByID');
  // Must be in place before init, which reads the stock: 3 gives the gun its "已拥有: 3", while -1
  // leaves the rose showing its price. It is lifted before any tap.
  stock.mockImplementation((item) => (item === MLDJ_GUN_1_TIME ? 3 : -1));
  const page = table().node.add(gamePropPrefab());
  page.order = 90;
  page.need(GamePropLayer).init();
  stock.mockRestore();
  expect(texts('CheckBoxGift_4')).toEqual(['机枪', '魅力值', '-1000', '已拥有: 3']);
  expect(texts('CheckBoxGift_2')).toEqual(['玫瑰', '魅力值', '+200', '1000']);
  tap('CheckBoxGift_0');
  expect(isShown('ButtonSendAll')).toBe(false);

  const heard = listen(/Prop/);
  // WuLianFa is tapped once and holds for both sends.
  for (const name of ['CheckBoxGift_4', 'WuLianFa', 'ButtonSendAll', 'CheckBoxGift_2', 'ButtonSendAll']) tap(name);
  await sitting.wait(5);
  // Ten guns are thrown, five for each of two receivers. Three come from stock and seven cost a
  // diamond each, so 23 remain; the ten roses cost 1000 gold each.
  expect({ diamonds: sitting.me.diamonds, gold: sitting.me.gold }).toEqual({
    diamonds: 30 - 7,
    gold: 123_456 - 10 * 1000,
  });
  // Sorted, since the count of each sound matters here and not how the two volleys interleave.
  expect(heard.toSorted()).toEqual([...Array(10).fill('hua'), ...Array(10).fill('jiqiang')]);
  // None flies over the settings, whichever was built first.
  const { m_pSetLayer: settings, m_pGameAnimationLayer: flights } = table();
  expect(settings?.node.order).toBeGreaterThan(flights.node.order);
});

test('five in a row end with the table that they were meant for', async () => {
  const sitting = await sitDown(1, { diamonds: 30 });
  await sitting.wait(3);
  const page = table().node.add(gamePropPrefab());
  page.order = 90;
  page.need(GamePropLayer).init();
  for (const name of ['CheckBoxGift_2', 'WuLianFa', 'ButtonSendAll']) tap(name);
  // Long enough for some throws to be paid, but short of the whole series.
  await sitting.wait(1.5);
  const { gold } = sitting.me;
  expect(gold).toBeLessThan(123_456);
  table().changeTable();
  await sitting.wait(5);
  // Company at the new table shows that the gold stood still although there was somebody to throw
  // at.
  expect({ hasCompany: table().players().length > 1, gold: sitting.me.gold }).toEqual({ hasCompany: true, gold });
});

test('each flight sounds when it strikes, and ends with its own number at its own seat', () => {
  const layer = show(gameAnimationPrefab()).need(GameAnimationLayer);
  const heard = listen(/Prop/);
  for (const [i, charm] of [1000, -200, 0, undefined].entries())
    layer.PlayAnim({ x: 0, y: 0 }, { x: 480 + 100 * i, y: 320 }, i, charm);
  // There is no ninth scene, so this throw must give neither a sound nor a number.
  layer.PlayAnim({ x: 0, y: 0 }, { x: 0, y: 0 }, 8, 5);
  // Just short of IMPACT_SECONDS, 0.7, so nothing has struck yet.
  pass(0.65);
  expect(heard).toEqual([]);
  pass(2.8);
  expect(heard).toEqual(['qiubite', 'qian', 'hua', 'dian']);
  const numbers = () =>
    layer.node.getComponentsBelow(CharmValueNode).map(({ node, m_pTextName }) => [m_pTextName.text, node.x, node.y]);
  // 480, 320 is the middle of the screen and a number stands 50 to the left, so x = 580 gives 100
  // - 50 = 50. A charm of 0 is shown, an undefined one is not.
  expect(numbers()).toEqual([
    ['+1000', -50, 20],
    ['-200', 50, 20],
    ['0', 150, 20],
  ]);
  pass(1.3);
  expect(numbers()).toEqual([]);
});

test.each([
  [0, 300],
  [-440, 200],
  [440, -300],
])('a change of charm at a head at %i, %i rises within the screen', (x, y) => {
  const layer = show(gameAnimationPrefab()).need(GameAnimationLayer);
  layer.playCharmAni(20, layer.node.toWorld({ x, y }), 3);
  pass(0.4);
  const { node } = layer.node.getComponentsBelow(CharmValueNode)[0];
  // 16 is kept free for half the number's size: from a head at y = 300 it may rise no higher than
  // 304.
  expect(Math.abs(node.x) + 16).toBeLessThanOrEqual(480);
  expect(Math.abs(node.y) + 16).toBeLessThanOrEqual(320);
});

test('what is thrown and won behind a hidden page does not show all at once when it comes back', () => {
  const layer = show(gameAnimationPrefab()).need(GameAnimationLayer);
  setBackground(true);
  layer.PlayAnim({ x: 0, y: 0 }, { x: 9, y: 9 }, 0, 20);
  layer.playCharmAni(20, { x: 9, y: 9 });
  setBackground(false);
  expect(layer.node.children.filter(({ active }) => active)).toEqual([]);
});

test('fifty flights are in the air at most, and their nodes fly again', () => {
  const layer = show(gameAnimationPrefab()).need(GameAnimationLayer);
  const heard = listen(/Prop/);
  for (let round = 0; round < 2; round++) {
    // The 51st throw of a round is dropped, not queued, hence 100 sounds and not 102. Adding the
    // round shifts the kinds, so nodes are not simply given the same scenes again.
    for (let i = 0; i < 51; i++) layer.PlayAnim({ x: 0, y: 0 }, { x: 9, y: 9 }, (i + round) % 8);
    pass(3.1);
  }
  expect(heard).toHaveLength(100);
});

test('the present panel keeps its choice for the next receiver', () => {
  const hub = { [FRIENDMESSAGE]: vi.fn() };
  addObservers(hub, hub);
  onTestFinished(() => removeObservers(hub, hub));
  const panel = show(presentPrefab()).need(PresentLayer);
  panel.ShowLayer(true, 7);
  pass(0.3);
  expect(isShown('ButtonSend')).toBe(false);
  tap('CheckBoxGift_5');
  panel.ShowLayer(false);
  panel.ShowLayer(true, 8);
  pass(0.3);
  // Sent without a new tap on a gift: present 5 was chosen while the panel was open for 7.
  tap('ButtonSend');
  expect(hub[FRIENDMESSAGE].mock.calls[0][0]).toMatchObject({ m_iNotifyID: 30, m_pdata: { userid: 8, presentid: 5 } });
});
