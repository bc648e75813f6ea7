/** Two windows become friends, and a line that has waited is answered and outlasts a reload. */
import { test } from 'vitest';
import { openPage } from './harness.ts';
import { logOn } from './logOn.ts';

test('player3 finds player2, who accepts, and answers the line of player1', async () => {
  const [asker, asked] = await Promise.all(['player3', 'player2'].map(async (name) => logOn(await openPage(), name)));
  for (const player of [asker, asked]) await player.tap('ButtonFriend');
  await asker.type('SearchID', '100002');
  await asker.tap('Upper/Search');
  await asker.tap('100002/Add');
  await asker.isTold('你的好友申请已发送');

  await asked.sees('HintFriends');
  for (const path of ['TabFriends', '100003/Answer', 'Accept']) await asked.tap(path);
  await asked.sees('100003/Action');
  await asker.tap('TabFriends');
  await asker.reads('在线', 'CardFriendLayer');

  for (const path of ['TabConversations', 'Conversations/view/content/100001']) await asked.tap(path);
  await asked.type('Writing/Words', '好啊 😀');
  await asked.tap('Writing/Send');
  await asked.reads('好啊 😀', 'Conversations');
  await asked.shot('friends-chat');
  await asked.page.reload();
  await asked.reaches('LobbyScene');
  for (const path of ['ButtonFriend', 'TabConversations']) await asked.tap(path);
  await asked.reads('好啊 😀', 'Conversations');
});
