/** Two windows become friends, write to each other, and meet at a table. */
import { test } from 'vitest';
import { openPage, type Player } from './harness.ts';
import { logOn } from './logOn.ts';

test('player3 finds player2, who accepts; the first line and its answer are there after a reload', async () => {
  const [asker, asked] = await Promise.all(['player3', 'player2'].map(async (name) => logOn(await openPage(), name)));
  for (const player of [asker, asked]) await player.tap('ButtonFriend');
  // The number belongs to player2, as 100003 does to player3; the rows of the lists are found by
  // it.
  await asker.type('SearchID', '100002');
  await asker.tap('Upper/Search');
  await asker.tap('100002/Add');
  await asker.isTold('你的好友申请已发送');

  // The hint must come by itself, for the asked player has done nothing since opening the friends
  // panel.
  await asked.sees('HintFriends');
  await asked.tapAll('TabFriends', '100003/Answer', 'Accept');
  await asked.sees('100003/Action');
  // Opened only after the acceptance, so that the list already has the new friend in it.
  await asker.tap('TabFriends');
  await asker.reads('在线', 'CardFriendLayer');

  await asker.tapAll('100002/Action', 'Talk');
  await asker.type('Writing/Words', '来玩吗 😀');
  await asker.tap('Writing/Send');
  await asked.tapAll('TabConversations', 'Conversations/view/content/100003');
  await asked.reads('来玩吗 😀', 'Lines');
  await asked.type('Writing/Words', '好啊 👍');
  await asked.tap('Writing/Send');
  await asker.reads('好啊 👍', 'Lines');
  await asked.shot('friends-chat');
  // A reload empties the window's memory, so the conversation can come only from what was kept
  // outside it. Both sides are tried, the one who wrote the last line and the one who received it.
  for (const player of [asker, asked]) {
    await player.page.reload();
    await player.reaches('LobbyScene');
    await player.tapAll('ButtonFriend', 'TabConversations');
    await player.reads('好啊 👍', 'Conversations');
  }
});

test('two friends write to each other, and one brings the other to an empty seat', async () => {
  const both = await Promise.all(['player1', 'player2'].map(async (name) => logOn(await openPage(), name)));
  const [host, guest] = both;
  const write = async (player: Player, peer: number) => {
    await player.tapAll('ButtonFriend', 'TabConversations', `Conversations/view/content/${peer}`);
    // Quotes, a format placeholder and markup in one line: it must arrive character by character,
    // neither filled in nor rendered.
    await player.type('Writing/Words', `"%s" <b>${peer}</b>`);
    await player.tap('Writing/Send');
  };
  await Promise.all([write(host, 100002), write(guest, 100001)]);
  // Each line bears the number of the one it is for, so the host reads 100001 in what the guest
  // wrote.
  await host.reads('"%s" <b>100001</b>', 'Lines');
  await guest.reads('"%s" <b>100002</b>', 'Lines');

  // The conversation covers the panel with the tabs and has to be left first.
  await host.tap('UserChatLayer/ImageInfoBack/Header/Return');
  await host.tapAll('TabFriends', 'OpenRoom', 'Next', 'Games/view/content/106', 'OK', 'Sure');
  await host.reaches('GameScene106');
  await host.tap('Player_0/Chair/SeatBtn');
  // This room was opened from the friends panel, but the invitation goes the same way as at any
  // table: from the empty seat to the friend's row.
  await host.tap('100002/Invite');
  await guest.isTold('邀请你进入', 'btn_ok');
  await guest.reaches('GameScene106');
  await host.reads('桂花糕', 'Player_0');
});
