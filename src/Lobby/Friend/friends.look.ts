/*
 * Brings the friend pages into named states, so that each can be looked at. An entry opens the
 * pages through a fixture, taps its way along node paths and lets time pass until replies and
 * movements are done. Two helpers cover the usual start: `after` for the friend pages and `card`
 * for a user's card. The entries at a table call sitDown first and then find the FriendLayer that
 * is already there.
 */
import { openFriends } from '../../../test/fixtures/friendVisit.ts';
import { sitDown } from '../../../test/fixtures/landlordTable.ts';
import { go } from '../../../test/fixtures/lobbyVisit.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, shown, type } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { enter, FRIEND } from '../../Public/friends/friendState.ts';
import { cardFrom, personFrom } from '../../Public/friends/records.ts';
import type { PlatformKind } from '../../platform/index.ts';
import { FriendLayer } from './FriendLayer.ts';

/**
 * Waits 0.3 seconds before the taps, so that the rows to be tapped have come, and hands back the
 * visit for further steps.
 */
async function after(taps: string[], kind?: PlatformKind) {
  const visit = await openFriends('player1', kind);
  pass(0.3);
  go(...taps);
  return visit;
}

/**
 * The second wait lets the card's reply arrive before a tab on it is tapped.
 */
async function card(...taps: string[]) {
  const visit = await after(['TabFriends', 'Friends/view/content/903003']);
  pass(0.3);
  go(...taps);
  return visit;
}

export default {
  add: () => after([]),
  list: () => after(['TabFriends']),
  request: () => after(['TabFriends', '903006/Answer']),
  friend: () => after(['TabFriends', '901001/Action']),
  conversations: () => after(['TabConversations']),
  chat: async () => {
    const { hub } = await after(['TabConversations', 'Conversations/view/content/901001']);
    type('Writing/Words', '今晚八点老地方，三缺一，就等你了！'.repeat(3), 'enter');
    pass(0.3);
    // With the gate marked as down, the voice line sent next cannot go out, which adds an
    // undelivered line to the picture.
    g_the_web_socket.m_bIsAuthSuccess = false;
    hub.commands.talk.say(901001, { url: 'x', time: 7 });
    pass(0.3);
  },
  faceToFace: () => after(['FaceToFace']),
  group: async () => {
    const { world } = await after(['FaceToFace']);
    pass(1);
    type('Digits', '2468', 'enter');
    pass(0.3);
    // Moves the server's clock on, as pass alone only moves the client's side; the group's other
    // members come with it.
    world.clock.advance(3);
    pass(0.3);
    pass(0.5);
  },
  card: () => card(),
  cardAtTable: async () => {
    await sitDown();
    const hub = shown('FriendLayer').need(FriendLayer);
    hub.FriendInfoLayer.ShowLayer(true, 7);
    // Very long sums, a negative charm, a long name and a signature three times over show how the
    // page copes with crowded fields.
    const sums = { gold: 9_007_199_254_740_991, diamond: 99_999, userCharm: -1200, el: 128, gp: 0.9, gl: 16, pid: 7 };
    const words = { nick: '天下无敌最长昵称', sig: '牌品如人品，输赢都开心。'.repeat(3), ip: '10.20.*.*' };
    hub.FriendInfoLayer.info.SetValue(cardFrom({ userid: 7, memberOrder: 144, ...sums, ...words }));
    // The reply to ShowLayer's own request is not awaited here, so the overlay is taken away by
    // hand.
    hub.FriendInfoLayer.m_pLoadingLayer.ShowLoading(false);
    pass(0.5);
  },
  props: () => card('TabProps'),
  games: () => card('TabProfile'),
  invite: async () => {
    (await after([])).hub.InviteLayer.ShowLayer(true);
    pass(0.5);
  },
  invited: async () => {
    await sitDown();
    // User 7 is entered as a friend directly, to have a row that can be invited.
    enter(personFrom({ userid: 7, nick: '桂花糕', gold: 5000 }), FRIEND);
    g_the_web_socket.m_bIsAuthSuccess = true;
    shown('FriendLayer').need(FriendLayer).InviteLayer.ShowLayer(true);
    pass(4);
    go('7/Invite');
  },
  guests: () => after(['TabFriends', 'OpenRoom', 'OpenRoomLayer/ImageInfoBack/Image_base/Friends/view/content/901001']),
  game: () => after(['TabFriends', 'OpenRoom', 'Next', 'Games/view/content/106']),
  miniGame: () => after(['TabConversations', 'Conversations/view/content/100002'], 'minigame'),
} satisfies Looks;
