/** What differs at the mahjong table in a replay, whose bar keeps all touches from the table. */
import { expect, test } from 'vitest';
import { read, sitDown, table } from '../../test/fixtures/mahjongTable.ts';
import { isShown, pass, shown, tap } from '../../test/stage.ts';
import { state } from '../base/global/state.ts';
import { replayPrefab } from '../Public/replay/ReplayLayer.ts';
import { SELF_DRAWN } from './common/GameData.ts';
import * as M from './common/GameMessage.ts';

/** A whole recording takes long to make, and is played in the bar's own tests. */
async function inReplay() {
  // The flag is raised only once the table is set up, and the bar is added last. `add` gives back
  // the bar, so that is what `active` switches on.
  const sitting = await sitDown();
  await sitting.pretend();
  state._bool_replay = true;
  table().node.add(replayPrefab()).active = true;
  return sitting;
}

test('the missions open from their button', async () => {
  const sitting = await inReplay();
  await sitting.hear(M.ASS_MISSION_INFO, new M.CMD_S_MissionInfo({ nFanCount: 32, nFanCountGift: 8 }));
  pass(6);
  expect({ hasSign: isShown('ImageTM'), scale: shown('MissionBack').scale }).toEqual({ hasSign: true, scale: 0 });
  tap('ButtonMission');
  pass(0.5);
  expect(shown('MissionBack').scale).toBe(1);
});

test("the player's winning tile lies beside the hand, and the result offers no button", async () => {
  const sitting = await inReplay();
  await sitting.hand('123c 5d 5d');
  await sitting.wins(2, '123c 5d 5d', SELF_DRAWN);
  const { m_phandMahsNode, m_pMingMahNode } = table().ownTiles;
  // A dot is an empty slot. The hand keeps four tiles in slots 9 to 12 of 14, counted from 0, and
  // the winning 5d stands alone in slot 13 of the open row.
  expect([m_phandMahsNode, m_pMingMahNode].map(read)).toEqual(['.........1c2c3c5d.', '.............5d']);
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2());
  await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2());
  // In a replay `EndLayer.show` calls `offer` without names, which switches every button off.
  expect(shown('EndButtons').children.filter(({ active }) => active)).toEqual([]);
});
