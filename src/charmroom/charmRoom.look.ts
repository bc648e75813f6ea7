/*
 * Sets up the charm room in a number of named states to be looked at. Most entries sign in with a
 * prepared account, press buttons by their names and leave the stage as it then stands. Those that
 * need time or chat comments drive the visit themselves, and two run the same steps inside
 * `inMiniGame`.
 */
import type { ReadyName } from '../../localserver/people/readyAccounts.ts';
import { CharmVisit } from '../../test/fixtures/charmRoom.ts';
import { inMiniGame } from '../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../test/looks.ts';
import { CMD_GF_UserRankChatResp } from '../base/messages/frame/GlobalFrame.ts';
import { base64_encode } from '../base/text/textCodings.ts';

/**
 * The presses run in the order given, so a later name may belong to a panel that an earlier one
 * opened.
 */
async function after(name: ReadyName, ...buttons: string[]) {
  const visit = await new CharmVisit().as(name);
  await visit.go(...buttons);
  return visit;
}

export default {
  room: () => after('king'),
  lively: async () => {
    const visit = await after('player1');
    const comments = ['魅力之王非我莫属啦！', 'GOOD GAME, WELL DONE', '魅力之王非我莫属啦！', '13800138000138001380'];
    for (const [i, memberOrder] of [0, 7, 24, 60].entries()) {
      const sender = { dwSendUserID: visit.crowd[i].id, nickName: base64_encode(visit.crowd[i].nickname), memberOrder };
      visit.room.bullets.launch(new CMD_GF_UserRankChatResp(sender), comments[i]);
      // The pauses spread the comments out: when the item is thrown, the first has been under way
      // for 4 + 4 + 4 + 1 = 13 seconds.
      await visit.wait(i < 3 ? 4 : 1);
    }
    await visit.go('Rank2', 'Item3001');
  },
  card: () => after('player1', 'Rank3'),
  raise: () => after('player1', 'Improve'),
  lookup: () => after('player1', 'Lookup'),
  keypad: () => after('player1', 'Lookup', 'Entry', 'Key_2', 'Key_8'),
  holder: () => after('player1', 'Lookup', 'Entry', 'Key_3', 'Key_sure', 'Check'),
  users: () => after('player1', 'OnLine'),
  lastUsers: () => after('player4', 'OnLine', 'Next', 'Next', 'Next', 'Next'),
  tasks: async () => {
    const visit = await after('player1', 'Own', 'Item3005');
    // Moves the server's clock without any wait on the stage.
    visit.world.clock.advance(61);
    await visit.go('Tasks', 'Task5/Take');
  },
  miniGameTasks: inMiniGame(() => after('player1', 'Tasks')),
  miniGameRaise: inMiniGame(() => after('player1', 'Improve')),
  itemLog: () => after('player1', 'Log'),
  gameLog: () => after('player1', 'Log', 'GameTab'),
  emptyLog: () => after('player4', 'Log'),
  chat: () => after('player1', 'qiangweisai_icon_liaotianshi'),
} satisfies Looks;
