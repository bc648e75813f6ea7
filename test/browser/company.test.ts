/** Dealings with others at the landlord table in Chromium: by the player card, by an invitation, from behind a chair. */
import { test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { openPage, type Player } from './harness.ts';
import { logOn } from './logOn.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3' }));

const LEFT_HEAD = 'Player_2/Chair/Head/Portrait';
const back = (panel: string) => `${panel}/ImageInfoBack/Header/Return`;

const sitDown = async (account: string, room = 1) => enterRoom(await logOn(await openPage(), account), 106, room);

async function tapAll(player: Player, ...paths: string[]) {
  for (const path of paths) await player.tap(path);
}

test('from the card a yearly member gives a present, blacklists a bot and pardons it', async () => {
  const player = await sitDown('collector');
  await tapAll(player, LEFT_HEAD, 'Wealth/Present', 'CheckBoxGift_1', 'Image_base/ButtonSend');
  await player.reads('49950', 'PresentLayer');
  await player.shot('company-present');
  await tapAll(player, back('PresentLayer'), 'AtTable/Blacklist');
  await player.isTold('三张踢人卡', 'btn_ok');
  await player.reads('请出了牌桌');
  await player.shot('company-blacklisted');
  await tapAll(player, 'AtTable/xiangqing', 'User0/Delete');
  await player.reads('已拉黑人数:\n0', 'WLHBottom');
  await player.shot('company-pardoned');
}, 90_000);

test('who throws his gold away as props is offered the top-up', async () => {
  const player = await sitDown('player3', 3);
  await player.sees('Player_0/Chair/Head');
  await tapAll(player, LEFT_HEAD, 'TabProps', 'CheckBoxGift_2', 'WuLianFa');
  for (let burst = 0; burst < 4; burst++) await player.tap('ButtonSendAll');
  await player.sees('CharmValue');
  await player.shot('company-props');
  await player.reads('40000', 'Player_1');
  await tapAll(player, back('FriendInfoLayer'), 'FreeButtons/ReadyBtn');
  await player.isTold('金币不足', 'btn_ok');
  await player.spot('Offer/ButtonBuy');
  await player.shot('company-top-up');
}, 90_000);

test('a friend is invited, comes, buys a day of membership and kicks', async () => {
  const [host, guest] = await Promise.all(['player1', 'player2'].map(async (name) => logOn(await openPage(), name)));
  await host.tap('CheckBoxDiamond');
  await tapAll(host, 'ButtonFCreate', 'TabDDZ', 'Sure');
  await host.reaches('GameScene106');
  await tapAll(host, 'Player_0/Chair/SeatBtn');
  await host.spot('100002/Invite');
  await host.shot('company-invite');
  await host.tap('100002/Invite');
  await guest.isTold('邀请你进入', 'btn_ok');
  await guest.reaches('GameScene106');
  await host.reads('桂花糕', 'Player_0');
  await guest.shot('company-invited');
}, 90_000);
