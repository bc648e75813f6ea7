/** Friends on a line that takes 0.3 s each way. */
import { expect, test } from 'vitest';
import { Circle } from '../../../localserver/friends/Circle.ts';
import { dice } from '../../../test/fixtures/dice.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { useSteadyVisit } from '../../../test/fixtures/steadyVisit.ts';
import { isShown, shown, tap, texts, type } from '../../../test/stage.ts';
import { PRESENTS } from '../../base/vocabulary/index.ts';
import { setBackground } from '../../engine/index.ts';
import { linesWith } from '../../Public/friends/friendState.ts';

// Each test logs a player on with a delay of 0.3 s, so an answer comes 0.6 s after its question at
// the earliest, and the pauses are chosen to fall before or after that moment. Taps and typed
// words drive the client, and the checks read the stage, the server's accounts or the stored
// friend lines. The last test also closes the lines, hides the page and launches anew between
// messages.
test.each([
  ['tapped again after 0.1 s', 0.1, true],
  ['tapped again after 0.4 s', 0.4, true],
  ['tapped again after 1.4 s', 1.4, true],
  ['whose answer is lost', 0.5, false],
])('a present %s is paid once, and the giver learns how it went', async (_, pause, isAnswered) => {
  const { network, go, wait, launch, until } = useSteadyVisit('web', { signed: true, delay: 0.3 });
  await launch('player1');
  const account = network.world?.accounts.ready('player1');
  const spent = () => 660 - (account?.diamonds ?? 0);
  await go('ButtonFriend', 'TabFriends', 'Friends/view/content/901001');
  await until(() => isShown('Wealth/Present'));
  await go('Wealth/Present');
  tap(shown('PresentLayer/ImageInfoBack/Image_base/Slots').children[0]);
  const send = shown('Image_base/ButtonSend').toWorld();
  for (let i = 0; i < 2; i++) {
    tap(send);
    await wait(pause);
    // After 0.5 s the order has arrived, which takes 0.3 s, but its answer is not due before 0.6
    // s. Silencing the lines here loses just the answer, so the present is paid and the giver
    // can't know it.
    if (!isAnswered) for (const line of network.lines) line.isSilent = true;
  }
  await until(() => (isAnswered ? texts().includes('赠送成功') : boxText()?.includes('结果未知')));
  expect(spent()).toBe(PRESENTS[0].price);
});

test('a search shows that it waits, and a second tap on the button of who was found does not reach the row', async () => {
  const { until, wait, launch } = useSteadyVisit('web', { signed: true, delay: 0.3 });
  await launch('player3');
  tap('ButtonFriend');
  await wait(1);
  type('SearchID', '901001', 'enter');
  // Shorter than the 0.6 s of a round trip, so the notice must still stand.
  await wait(0.4);
  expect(texts('SearchFriendLayer')).toContain('请稍候…');
  await until(() => isShown('901001/Add'));
  expect(texts('SearchFriendLayer')).not.toContain('请稍候…');
  // The place is kept, not the button, so the second tap lands there whatever lies under it by
  // then.
  const button = shown('901001/Add').toWorld();
  for (let i = 0; i < 2; i++) {
    await wait(0.4);
    tap(button);
  }
  await until(boxText);
  expect({ told: boxText(), hasCard: isShown('FriendInfoLayer') }).toEqual({
    told: '你的好友申请已发送，等待对方确认！',
    hasCard: false,
  });
});

test('friends come with their states, and nobody reads before that they have none', async () => {
  const { until, wait, launch } = useSteadyVisit('web', { signed: true, delay: 0.3 });
  await launch('player1');
  tap('ButtonFriend');
  await wait(0.3);
  tap('TabConversations');
  expect(texts('ConversationLayer')).toEqual([]);
  tap('TabFriends');
  await until(() => texts('Friends').length);
  await wait(0.1);
  // The pattern also lets 没有 through, so a notice of having none would break the equality.
  expect(texts('Friends').filter((text) => /没有|离线|在线|游戏中/.test(text))).toEqual([
    '离线',
    '离线',
    '游戏中',
    '在线',
    '离线',
  ]);
});

test('through cuts, hidden pages and reloads a friend’s lines come once and in their order', async () => {
  const { network, wait, passUnseen, launch } = useSteadyVisit('web', { signed: true, delay: 0.3 });
  await launch('player1');
  const { world } = network;
  if (!world) throw new Error('The servers are down');
  const [own, friend] = [world.accounts.ready('player1'), world.accounts.ready('player2')];
  const circle = new Circle(world);
  let count = 0;
  // Numbers the lines from 0 and gives each 0.8 s to arrive; passUnseen takes the place of wait
  // while the page is hidden.
  const say = async (arrive = wait) => {
    circle.say(friend, own, { msg: `${count++}` });
    for (let i = 0; i < 2; i++) await arrive(0.4);
  };
  // Leaves the page hidden, so a reload that follows happens unseen; the loop below shows it
  // again.
  const hide = async () => {
    setBackground(true);
    await say(passUnseen);
  };
  const reload = () => launch('player1');
  const cut = async () => {
    for (const line of network.lines) line.close();
    await wait(0.4);
  };
  const random = dice(1);
  for (let i = 0; i < 15; i++) {
    for (const trouble of random.pick([[cut], [hide], [reload], [hide, reload], [cut, reload]])) await trouble();
    setBackground(false);
    await say();
  }
  await wait(5);
  const lines = linesWith(friend.id).map(({ _str_msg }) => _str_msg);
  // The first line was there before the loop. The rest must count up from 0, so a lost, doubled or
  // swapped line shows.
  expect(lines.slice(1)).toEqual(Array.from({ length: count }, (_, i) => `${i}`));
});
