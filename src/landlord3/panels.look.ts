/** The shared panels, and the card counter, at the three-player table. */
import { choices, table } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM, sitDown } from '../../test/fixtures/landlordTable.ts';
import { A_YEAR_MEMBER, broadcast, sitDownAs } from '../../test/fixtures/tablePanels.ts';
import type { Looks } from '../../test/looks.ts';
import { pass, tap } from '../../test/stage.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import { ClipPlayer, times } from '../engine/index.ts';

async function counting() {
  // The item is the card counter, with 80,000 seconds or about 22 hours left.
  const sitting = await sitDownAs({
    ...A_YEAR_MEMBER,
    items: { 1001: { count: 1, until: Date.now() / 1000 + 80_000 } },
  });
  await sitting.becomeLandlord('3 44 55 6 7 88 9 TT J QQ K A | 2 w | 22 | A 2 W');
  // Stops at the player's own turn with fewer than five cards in hand, when many plays have been
  // made for the counter to show.
  await sitting.playUntil(() => choices() && table().cardMgr.gethanddata().length < 5);
  return sitting;
}

async function blessing() {
  const sitting = await sitDownAs({ diamonds: 660, items: { 2002: { count: 4, until: 0 } } });
  tap('GameBlessLayer/Move');
  await sitting.wait(0.3);
  // The count starts at 1, so two taps make it 3, which the stock of 4 covers for Xianglu.
  times(2, () => tap('Count/Add'));
  return sitting;
}

/**
 * Time has to pass before the pause: clips paused first would stand at their beginning.
 */
function holdStill(seconds: number) {
  pass(seconds);
  for (const player of table().node.getComponentsBelow(ClipPlayer)) player.paused = true;
}

/**
 * Returns a function, so that each look opens a blessing panel of its own when it is run.
 */
const ceremony = (stem: string) => async () => {
  await (await blessing()).wait(2.5);
  tap(`${stem}/Take`);
  holdStill(1.1);
};

async function blacklist(topic: string) {
  const sitting = await sitDownAs({ ...A_YEAR_MEMBER, blacklist: [900_003, 900_006, 900_011, 900_010, 900_020] });
  // The uploaded faces are served over the network.
  for (const bot of sitting.world.accounts.troupe('tables')) bot.faceUrl = '';
  // The topic picks the view: xiangqing opens the list, shuoming the explanation.
  table().doLaHeiAction(topic);
  await sitting.wait(0.5);
}

async function rules(kind: number) {
  await sitDown();
  // Without a rule layer the call does nothing, and the look would show the bare table.
  table().m_pGameRuleLayer?.Show(kind);
}

export default {
  counter: async () => {
    const sitting = await counting();
    broadcast('拿不准出什么牌？点一下“提示”试试。');
    await sitting.wait(6);
  },
  talk: async () => {
    await counting();
    // The chair's number is also the second argument, so no two seats are given the same one.
    for (const chair of [0, 1, 2]) table().chat?.PlayChat(chair, chair);
  },
  plays: async () => {
    await counting();
    tap('cardLeft/Details');
  },
  blessing,
  basin: ceremony('Xishou'),
  incense: ceremony('Xianglu'),
  wealth: ceremony('Caishen'),
  seats: async () => {
    await (await sitDown()).wait(3);
    const { m_pGameBlessLayer: layer, headNode } = table();
    layer?.showPlayerBlessing(0, 0, headNode[0].node.toWorld());
    layer?.showBlessingFinishAni(2, headNode[2].node.toWorld());
    holdStill(0.8);
  },
  blacklist: () => blacklist('xiangqing'),
  explanation: () => blacklist('shuoming'),
  offer: async () => {
    await sitDownAs({}, FRIEND_ROOM, SUB_GR_USER_REQ_NEW_TABLE);
    // The account has no counter item, so the table offers one through noJPQFlag.
    tap('noJPQFlag');
  },
  ranking: async () => {
    const sitting = await sitDown(
      FRIEND_ROOM,
      { nickname: '一个有十六个字那么长的好听的名字' },
      SUB_GR_USER_REQ_NEW_TABLE,
    );
    await sitting.deal();
    // The scores go in by hand, in the order of players(), and must be there before the tap opens
    // the ranking.
    for (const [n, player] of table().players().entries()) player.lScore = [-1200, 3600, -2400][n];
    table().m_pGameRankLayer?.showRankBtnNode(true);
    tap('RankBtn');
  },
  landlordRules: () => rules(110),
  mahjongRules: () => rules(298),
} satisfies Looks;
