/*
 * Checks which pictures, colours and clips the dressing functions leave on real sprites, labels
 * and players. The sheets are loaded once beforehand, and results are read back through the label
 * of a sprite's frame. Badges and bubbles are read right after the call, while the head frame
 * tests let the stage's time run, since animations build their pictures as they play.
 */
import { beforeAll, expect, test } from 'vitest';
import { pass, png, show, step } from '../../../test/stage.ts';
import { refreshDrawn } from '../../engine/drawn.ts';
import { ClipPlayer, Label, loadSheets, node, Sprite, sprite, text } from '../../engine/index.ts';
import { g_the_global_data as data } from '../global/class_global_data.ts';
import { setGameChat, setGameVipInfo, setTXKView, setVipInfo } from './dressDisplay.ts';

const newSprite = () => sprite('Picture').need(Sprite);
/**
 * The last part of the picture's path, or undefined while the sprite has no frame.
 */
const shownBy = ({ frame }: Sprite) => frame?.label?.split('/').at(-1);

beforeAll(() => loadSheets(['heads', 'dress']));

/**
 * The label starts with a dash in black, so a call that changes nothing can be told from one that
 * dresses the badge.
 */
function badgeAfter(dress: (badge: Sprite, label: Label) => void) {
  const [badge, label] = [newSprite(), text('Level', { text: '-', color: '#000000' }).need(Label)];
  dress(badge, label);
  return [label.text, shownBy(badge), label.color, label.style.outline?.color];
}

/**
 * Plate, ink and outline colour, in the order in which badgeAfter returns them after the text.
 */
const month = ['mingpai_yuehuiyuandi', '#FFF3CD', '#BA4814'];
const red = ['mingpai_nianhuiyuanhong1', '#FFCAD3', '#81051D'];
const purple = ['mingpai_nianhuiyuandi', '#FDE2FF', '#AC0AAC'];

// An order with 0x80 set counts months, so 0x85 is month 5; without it the order counts years. The
// matching months are divided by twelve: 59 is still year 4 and red, 60 is year 5 and purple. With
// no seconds left, the badge stays untouched.
test.each([
  { order: 0x85, secondsLeft: 1, months: 5, badge: ['月5', ...month] },
  { order: 0x8b, secondsLeft: 1, months: 11, badge: ['月11', ...month] },
  { order: 1, secondsLeft: 1, months: 12, badge: ['年1', ...red] },
  { order: 4, secondsLeft: 1, months: 59, badge: ['年4', ...red] },
  { order: 5, secondsLeft: 1, months: 60, badge: ['年5', ...purple] },
  { order: 5, secondsLeft: 0, months: 0, badge: ['-', undefined, '#000000', undefined] },
])("the player's order $order and another's $months months give one badge", ({ order, secondsLeft, months, badge }) => {
  data.setMemberOverTime(order, secondsLeft);
  expect(badgeAfter(setVipInfo)).toEqual(badge);
  expect(badgeAfter((plate, label) => setGameVipInfo(plate, label, months))).toEqual(badge);
});

test('every bubble but the default has its pictures, on both sides', () => {
  const dressed = (id: number, isLeft: boolean) => {
    const [bubble, arrow] = [newSprite(), newSprite()];
    setGameChat(bubble, arrow, id, isLeft);
    return [shownBy(bubble), shownBy(arrow)];
  };
  for (const id of [8002, 8003, 8004, 8007, 8010, 8013, 8016, 8022]) {
    expect(dressed(id, true)).toEqual([expect.stringMatching(/_left$/), expect.stringMatching(/^arrow_/)]);
    expect(dressed(id, false)[0]).toMatch(/_right$/);
  }
  // Neither the default bubble nor the id of a head frame is in the bubble table, so both sprites
  // stay without a frame.
  expect([8001, 5002].flatMap((id) => dressed(id, true)).filter(Boolean)).toEqual([]);
});

test('a head frame is a picture or an animation, and a new animation replaces the old', () => {
  const [still, lively] = [sprite('Still'), node('Lively')];
  show(node('Head', {}, [still, lively]));
  const player = lively.addComponent(ClipPlayer);
  // Hides both nodes first, as setTXKView expects of its caller. One player serves all ids, so
  // parts left over from an earlier clip would show up as a second name in the joined text.
  const worn = (id: number) => {
    still.active = lively.active = false;
    setTXKView(still.need(Sprite), player, id);
    pass(0.1);
    const shown = [still, lively].filter(({ active }) => active).flatMap((part) => part.getComponentsBelow(Sprite));
    return shown
      .map(shownBy)
      .filter((name) => name !== 'glint')
      .join();
  };
  expect([5001, 5002, 5003, 5004, 5007, 5013, 5010, 5016, 5019, 5022].map(worn)).toEqual([
    '',
    ...['yuehuiyuan', 'nianhuiyuan1', 'long', '2025', 'caishen'].map((name) => `touxiangkuang_${name}`),
    ...['mlzw', 'hhyy', 'mashangfacai', 'nianhuiyuan'],
  ]);
  // Ten seconds is more than three rounds of the three-second clip, so it must have looped to be
  // playing still.
  pass(10);
  expect({ clip: player.clip?.name, isPlaying: player.playing }).toEqual({ clip: 'animation', isPlaying: true });
});

test('the glints of all head frames have the screen drawn twenty times a second', () => {
  const heads = show(node('Heads'));
  // The heads start one step apart; poses timed from each clip's own start would fall on different
  // steps and raise the count. With the shared 50 ms beat, 180 steps, or three seconds, give 60
  // redraws.
  for (const id of [5010, 5016, 5022]) {
    setTXKView(newSprite(), heads.add(node('Lively')).addComponent(ClipPlayer), id);
    step();
  }
  png();
  let frames = 0;
  for (let i = 0; i < 180; i++) {
    step();
    if (refreshDrawn()) frames += 1;
  }
  expect(frames).toBe(60);
});
