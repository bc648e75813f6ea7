/** No touch gets through the mini-game runtime's menu, so no button may lie under it. */
import { expect, test } from 'vitest';
import { Button, sceneName, visibleSize } from '../src/engine/index.ts';
import { spot } from '../src/engine/probe.ts';
import { sceneRoot } from '../src/engine/scenes.ts';
import fishing from '../src/fishing/fishing.look.ts';
import { isUnderHostMenu } from '../src/Public/kit/index.ts';
import staring from '../src/staring/staring.look.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { stageLook } from './looks.ts';
import { resize, shown } from './stage.ts';

/**
 * The road lists the buttons to press in turn from the lobby, and the scene is where they lead.
 * Some places are windows of the lobby itself, so their scene does not change.
 */
const PLACES: [name: string, scene: string, road: string[]][] = [
  ['a list of rooms', 'LobbyScene', ['Game106']],
  ['the bills', 'LobbyScene', ['CheckBoxDiamond', 'ButtonFBill']],
  ['the form of a friend room', 'LobbyScene', ['CheckBoxDiamond', 'ButtonFCreate']],
  ['mahjong', 'GameScene', ['Game298', 'Room298_1']],
  ['landlord', 'GameScene106', ['Game106', 'Room106_1']],
  ['the staring game', 'GameScene107', ['Game107', 'Room107_1']],
  ['the zodiac table', 'GameScene315', ['Game315', 'Room315_1']],
  ['the charm room', 'GameScene318', ['CheckBoxMatch', 'ButtonJoin']],
];

test.for(PLACES)('on a phone of 16:9, %s has no button under the menu', async ([, scene, road]) => {
  const visit = useSteadyVisit('minigame', { signed: true });
  resize(1138, 640);
  await visit.launch('monthly');
  await visit.go(...road);
  await visit.until(() => sceneName() === scene);
  // For places within LobbyScene the condition above can hold at once, so this second is what
  // gives their window time to open.
  await visit.wait(1);
  const covered = sceneRoot()
    .getComponentsBelow(Button)
    .map(({ node }) => node)
    .filter((node) => {
      // The menu is tested in coordinates that start at the centre of the view. In a view of 1138
      // by 640 the point (1100, 600) becomes (531, 280). Only a button's middle counts, so an edge
      // may reach under the menu.
      const { x, y } = node.toWorld(node.middle);
      return node.activeInTree && isUnderHostMenu({ x: x - visibleSize.width / 2, y: y - visibleSize.height / 2 });
    });
  expect(covered.map(({ path }) => path)).toEqual([]);
});

/**
 * Width to height runs from 4:3 through 3:2 to 16:9. Each look is staged once and then resized, so
 * its layout has to follow while it is open.
 */
const SHAPES = [
  [960, 640],
  [1138, 640],
  [960, 720],
];

test('the result of six staring players can be closed beside the table’s own menu, which has moved', async () => {
  await stageLook(staring.miniGameResult);
  for (const shape of SHAPES) {
    resize(...shape);
    expect(spot('EndPanel/Sheet/Top/CloseBtn')).toBeDefined();
  }
});

test('a want of gold hides no name at the fish table, whose upper seat has moved', async () => {
  await stageLook(fishing.miniGameShortage);
  for (const shape of SHAPES) {
    resize(...shape);
    for (const chair of [1, 2, 3]) {
      const [mark, name] = [shown(`NoMoney${chair}`), shown(`Seat${chair}/Name`)];
      const apart = Math.abs(mark.toWorld().y - name.toWorld(name.middle).y);
      // Boxes centred on the two points stop overlapping at half the sum of their heights: heights
      // of 40 and 30 need more than 35 between them. Sideways distance does not count.
      expect(apart, `chair ${chair}`).toBeGreaterThan((mark.height + name.height) / 2);
    }
  }
});
