/** The pictures of the other programs that the daily panel offers, by task. */
import { material } from '../../src/Public/kit/palette.ts';
import { tile } from '../kit/trinkets.ts';
import { centred, each } from '../sheet.ts';

const tasks = {
  1: ['tanabata-tree', material.leaf],
  2: ['fishing-pole', material.sea],
  3: ['red-paper-lantern', material.plum],
} as const;

export default each('tasks/', tasks, ([name, look]) => centred({ w: 80, scale: 2 }, tile(name, look)));
