/** Dealings with others at the landlord table in Chromium: by the player card, and from behind a chair. */
import { test, vi } from 'vitest';
import { lingerIn } from './enterRoom.ts';
import { openPage } from './harness.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

// The environment must be set before the imported modules run, which is what hoisting ensures.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3' }));

const LEFT_HEAD = 'Player_2/Chair/Head/Portrait';
/**
 * The panels share the same header, so the path to the return button differs only in the panel's
 * name.
 */
const back = (panel: string) => `${panel}/ImageInfoBack/Header/Return`;

/**
 * Opens a page of its own for each account, so two players can be in the game side by side.
 */
const arrive = async (account: string) => logOn(await openPage(), account);

test('from the card a yearly member gives a present, blacklists a bot and pardons it', async () => {
  const player = await lingerIn(await arrive('collector'));
  await player.tapAll(LEFT_HEAD, 'Wealth/Present', 'CheckBoxGift_1', 'Image_base/ButtonSend');
  await player.reads('49950', 'PresentLayer');
  await player.shot('company-present');
  await player.tapAll(back('PresentLayer'), 'AtTable/Blacklist');
  await player.isTold('三张踢人卡', 'btn_ok');
  await player.reads('请出了牌桌');
  // The way to the list goes through the player's own head, seat 1. The bot just sent away is its
  // first entry, and deleting it leaves the list empty.
  await player.tapAll('Player_1/Chair/Head/Portrait', 'AtTable/xiangqing', 'User0/Delete');
  await player.reads('名单上还没有人');
});

test('who throws their gold away as props is offered the top-up', async () => {
  const player = await lingerIn(await arrive('player3'), 106, 3);
  await player.sees('Player_0/Chair/Head');
  await player.tapAll(LEFT_HEAD, 'TabProps', 'CheckBoxGift_2', 'WuLianFa');
  // Four bursts bring the player's gold down to 40000, which is too little for getting ready in
  // this room.
  for (let burst = 0; burst < 4; burst++) await player.tap('ButtonSendAll');
  await player.sees('CharmValue');
  await player.shot('company-props');
  await player.reads('40000', 'Player_1');
  await player.tapAll(back('FriendInfoLayer'), 'FreeButtons/ReadyBtn');
  await player.isTold('金币不足', 'btn_ok');
  await player.spot('Offer/ButtonBuy');
  await player.shot('company-top-up');
});

test('who has bought a day of membership kicks; then a friend watches, and sees the hand once allowed', async () => {
  const [watcher, player] = await Promise.all([arrive('player1'), arrive('player2')]);
  // Nobody has played in this room yet, so the neighbour is always the same one, who is no member.
  await lingerIn(player, 106, 2);
  // Without membership the first try at a kick leads to a purchase. The same tap has to be
  // repeated afterwards, and only then is a kick card asked for.
  await player.tapAll(LEFT_HEAD, 'AtTable/Kick', 'Buttons/Diamond');
  await player.isTold('购买成功');
  await player.tapAll(LEFT_HEAD, 'AtTable/Kick');
  await player.isTold('一张踢人卡', 'btn_ok');
  await player.reads('请出了牌桌');
  // The hand has to be under way before the friend arrives, or there would be nothing to see.
  await player.tap('FreeButtons/ReadyBtn');

  // List entries are named after user ids: the watcher looks for 100002, and the player later
  // allows 100001.
  await watcher.tapAll('ButtonFriend', 'TabFriends', '100002/Action', 'Friend/See');
  await watcher.reaches('GameScene106');
  await watcher.tap('CheckBoxApplyLook');
  await player.sees('ImageLookRedPoint');
  await player.tapAll('LookBtn', '100001/Allow');
  const mayAsk = () => watcher.page.evaluate(() => probe.isShown('CheckBoxApplyLook'));
  // The box for asking goes away once the look is granted, so its absence is the sign that is
  // awaited here.
  await waitFor('the look to be allowed', mayAsk, (shown) => !shown);
});
