/** The log-on scene. */
import { palette } from '../../src/Public/kit/palette.ts';
import { ageMark, titleTile } from '../kit/lobby.ts';
import { picture, type Sheet } from '../sheet.ts';

const title = [...'熊猫棋牌'].map((words, i) => [
  `logon/title${i}`,
  picture({ w: 104, h: 132 }, titleTile({ words, fill: i % 2 ? palette.jade : palette.lacquer })),
]);

export default {
  ...Object.fromEntries(title),
  'logon/age': picture({ w: 88, h: 62 }, ageMark({})),
} satisfies Sheet;
