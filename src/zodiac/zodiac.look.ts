/** The zodiac table in each of its states. */
import { broadcast } from '../../test/fixtures/tablePanels.ts';
import { animalAt, sitDown, table, watch } from '../../test/fixtures/zodiacTable.ts';
import type { Looks } from '../../test/looks.ts';
import { pass, tap } from '../../test/stage.ts';

/**
 * Brings the zodiac table into each state that is to be looked at. Most looks start from this
 * seated table with a full board and two tiles, then add messages or press buttons by name through
 * `after`. The passes between steps choose the moment at which the animations are seen, so their
 * order and lengths matter. The watcher's look starts without a seat.
 */
async function inCompany() {
  const sitting = await sitDown();
  await sitting.wait(2.2);
  pass(2);
  await sitting.board([0, 11, 2, 3, 4, 5, 8, 7, 10, 9]);
  await sitting.tiles([0x23, 0x25]);
  sitting.overhear();
  return sitting;
}

async function after(...buttons: string[]) {
  const sitting = await inCompany();
  for (const button of buttons) {
    await sitting.press(button);
    pass(0.4);
  }
}

export default {
  async table() {
    const sitting = await inCompany();
    await sitting.kills(1, 7, 1200);
    pass(1.9);
    await sitting.refresh(7, 6, 1);
    pass(0.35);
    await sitting.kills(0, 6);
    await sitting.refresh(0, 1, 1);
    pass(0.08);
    await sitting.hits(2, 3, 4);
    await sitting.hits(1, 8);
    tap(animalAt(8));
    // Shorter than the 0.26 s of a swing, so a blow just begun is still in view.
    pass(0.05);
  },
  async prize() {
    const sitting = await inCompany();
    // These four make a run in any order, which pays the 80 told below.
    await sitting.tiles([0x23, 0x25, 0x24, 0x22], 4);
    await sitting.prize(80);
    // Past the words' wait of 1 s and fade of 0.2 s, so they are fully visible and rising.
    pass(1.4);
  },
  multiples: () => after('Button_mul'),
  picker: () => after('ZdBtn', 'CheckBox_4', 'CheckBox_11'),
  auto: () => after('ZdBtn', 'Button_select_all', 'Button_confirm', 'Button_right', 'Button_right', 'ZdBtn'),
  toolbar: () => after('Button_arrow'),
  help: () => after('Button_arrow', 'Button_help'),
  helpTiles: () => after('Button_arrow', 'Button_help', 'Help1/Right'),
  settings: () => after('Button_arrow', 'Button_setting'),
  blessing: () => after('GameBlessLayer/Move'),
  async blessed() {
    await inCompany();
    broadcast('恭喜晚风轻轻集齐顺子，赢得80倍大奖！');
    pass(3);
    for (const [seat, { node }] of table().headNode.entries())
      table().m_pGameBlessLayer?.showBlessingFinishAni(seat, node.toWorld());
  },
  watcher: async () => (await watch()).wait(3),
} satisfies Looks;
