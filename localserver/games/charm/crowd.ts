/** What those of the crowd who are in the room do. Their throws and words cost them nothing. */
import { CHARM_CHAT } from '../../../src/base/vocabulary/contest.ts';
import { CHARM_PROPS, type CharmProp } from '../../../src/base/vocabulary/props.ts';
import type { Account } from '../../people/accounts.ts';
import type { GameTable } from '../../room/game.ts';
import { gbk } from '../../texts.ts';
import { land, speak } from './deeds.ts';
import { ranking } from './ranking.ts';
import { crowdPresent, publish } from './standings.ts';

/** The heads, and the next who could be one. */
const TARGETS = 16;
const RETURN_SECONDS = 4;
const LINES = [
  '大家晚上好',
  '谁送我一朵玫瑰呀',
  '互送的来',
  '差一点就进前十了',
  '别再泼我水啦',
  '福袋记得领哦',
  '谢谢老板',
];
const COMMENTS = ['魅力之王非我莫属', '为榜一加油', '冲冲冲', '今晚好热闹', '送花的都是好人'];

function chance({ world }: GameTable) {
  const random = world.chanceOf('crowd');
  return { random, pick: <Item>(list: readonly Item[]) => list[Math.floor(random() * list.length)] };
}

export function enliven(table: GameTable) {
  const { random, pick } = chance(table);
  const somebody = () => pick(crowdPresent(table));
  /** The room has one crowd, so only the table of its first guest moves it. */
  const every = (seconds: number, odds: number, act: () => void) =>
    table.every(seconds, () => table.viewers.includes(table.present[0]) && random() < odds && act());

  every(2, 0.5, () => {
    const thrower = somebody();
    const rivals = ranking(table.world).slice(0, TARGETS);
    land(table, thrower, pick(rivals.filter((rival) => rival !== thrower)), pick(CHARM_PROPS));
    publish(table);
  });
  every(20, 1, () => speak(table, somebody(), CHARM_CHAT.line, gbk(pick(LINES))));
  every(15, 0.25, () => speak(table, somebody(), CHARM_CHAT.bullet, gbk(pick(COMMENTS))));
}

/** Like for like, if the target is of the crowd and has seen it. */
export function returnThrow(table: GameTable, target: Account, thrower: Account, prop: CharmProp) {
  if (!crowdPresent(table).includes(target)) return;
  table.after(RETURN_SECONDS + chance(table).random(), () => {
    land(table, target, thrower, prop);
    publish(table);
  });
}
