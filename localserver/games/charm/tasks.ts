/** The six daily tasks of the lucky bag. */
import { CMD_GF_TaskList, task } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { TASK_STATE, TASK_TYPE, TASKS_KIND } from '../../../src/base/vocabulary/contest.ts';
import type { Account } from '../../people/accounts.ts';
import { dayOf, logCharm } from '../../people/charm.ts';
import { accountShare } from '../../people/shares.ts';
import type { World } from '../../world.ts';

/**
 * A task's id is its place here plus one, and `taken` holds those ids, so moving an entry changes
 * which task a stored id stands for.
 */
const TASKS = [
  { type: TASK_TYPE.minutes, total: 1, charm: 100 },
  { type: TASK_TYPE.minutes, total: 10, charm: 300 },
  { type: TASK_TYPE.comments, total: 1, charm: 100 },
  { type: TASK_TYPE.comments, total: 3, charm: 300 },
  { type: TASK_TYPE.items, total: 1, charm: 200 },
  { type: TASK_TYPE.items, total: 10, charm: 500 },
];

const newDay = (day: number) => ({ day, seconds: 0, comments: 0, items: 0, taken: [] as number[] });
const progressOf = accountShare('charmTasks', () => newDay(0));

/**
 * A record from another day is overwritten in place with a fresh one, so `claim` pushes onto the
 * `taken` of today. Both readers go through here, so yesterday's counts never complete a task.
 */
export function progressToday({ clock }: World, account: Account) {
  const [progress, day] = [progressOf(account), dayOf(clock.now())];
  return progress.day === day ? progress : Object.assign(progress, newDay(day));
}

/**
 * Whole minutes count: 125 seconds give 2, so the one-minute task is complete and the ten-minute
 * task stays open. `taken` outranks both states.
 */
function tasksOf(world: World, account: Account) {
  const { seconds, comments, items, taken } = progressToday(world, account);
  const counts = {
    [TASK_TYPE.minutes]: Math.floor(seconds / 60),
    [TASK_TYPE.comments]: comments,
    [TASK_TYPE.items]: items,
  };
  return TASKS.map((goal, num) => {
    const [taskId, cnt] = [num + 1, counts[goal.type]];
    const untaken = cnt < goal.total ? TASK_STATE.open : TASK_STATE.complete;
    return new task({ ...goal, taskId, num, cnt, state: taken.includes(taskId) ? TASK_STATE.taken : untaken });
  });
}

export const taskList = (world: World, account: Account) =>
  new CMD_GF_TaskList({ size: TASKS.length, items: tasksOf(world, account) });

/** Pays a complete task once, and gives its charm; else 0. */
export function claim(world: World, account: Account, taskId: number) {
  // An unknown id, an open task and a taken one all find nothing here and earn 0.
  const due = tasksOf(world, account).find((one) => one.taskId === taskId && one.state === TASK_STATE.complete);
  if (!due) return 0;
  // Once the id is in `taken`, a second claim on the same day finds no complete task.
  progressToday(world, account).taken.push(taskId);
  logCharm(account, TASKS_KIND, due.charm);
  world.accounts.book(account, { charm: due.charm });
  return due.charm;
}
