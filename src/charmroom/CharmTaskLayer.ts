/** The lucky bag: the day's tasks, each with its award in charm. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import type { CMD_GF_TaskList, task } from '../base/messages/frame/GlobalFrame.ts';
import * as Words from '../base/vocabulary/index.ts';
import { bind, type Node, ScrollView, sprite } from '../engine/index.ts';
import { slidePanel } from '../Public/dialogs/SlideLayer.ts';
import * as kit from '../Public/kit/index.ts';
import { isWeChatGame } from '../platform/index.ts';
import { CharmSlide } from './CharmSlide.ts';

const { TASK_STATE, TASK_TYPE } = Words;
const { palette, type } = kit;

/**
 * Serves as a filter as well as a table of looks: isFeasible drops any type without an entry, so
 * taskRow can read its entry without a check. A new kind of task appears in the list once it is
 * added here.
 */
const KINDS: Record<number, { picture: string; goal(total: number): string }> = {
  [TASK_TYPE.minutes]: { picture: Words.TASK_CHARM_TIME_PATH, goal: (total) => `魅力抢位赛参与${total}分钟` },
  [TASK_TYPE.comments]: { picture: Words.TASK_CHARM_DAN_PATH, goal: (total) => `发${total}条弹幕` },
  [TASK_TYPE.items]: { picture: Words.TASK_CHARM_ITEM_PATH, goal: (total) => `发送${total}次魅力道具` },
};

/** The mini-game runtime has no chat room, where comments are written. */
const isFeasible = ({ type }: task) => type in KINDS && !(type === TASK_TYPE.comments && isWeChatGame());

/** A task of an unknown state or type is left out. */
export const listedTasks = ({ size, items }: CMD_GF_TaskList) =>
  [TASK_STATE.complete, TASK_STATE.open, TASK_STATE.taken].flatMap((state) =>
    items.filter((one, i) => i < size && one.state === state && isFeasible(one)).sort((a, b) => a.num - b.num),
  );

/**
 * The bar and the count both stop at the goal: 3 of 5 fills 0.6, while 7 of 5 fills the bar and
 * reads 5 / 5. Testing cnt < total first also avoids dividing by a total of 0.
 */
function taskRow({ taskId, type: kind, cnt, total, state, charm }: task) {
  // Claiming only posts the task's id. The row keeps its look until a new task list reaches
  // AddItem.
  const claim = () => NotificationCenter.postNotification(Words.GAMECHARMPTAKEAWARD, taskId);
  // A complete task is one whose award waits to be taken, so it alone gets the chosen row and a
  // working button. An open task shows the button disabled, and a taken one shows a chip instead.
  const isDue = state === TASK_STATE.complete;
  return kit.listRow(`Task${taskId}`, { w: 484, h: 82, picture: isDue ? 'ui/rowChosen' : 'ui/row' }, [
    sprite('Icon', { picture: KINDS[kind].picture, x: -202 }),
    kit.label('Goal', { x: -162, y: 18, align: 'left', text: KINDS[kind].goal(total) }),
    kit.progress('Progress', { x: -94, y: -16, w: 136, h: 26, value: cnt < total ? cnt / total : 1 }, [
      kit.figures('Count', { text: `${Math.min(cnt, total)} / ${total}`, size: type.small }),
    ]),
    kit.note('Caption', { x: -14, y: -16, align: 'left', text: '魅力值：' }),
    kit.figures('Award', { x: 54, y: -16, align: 'left', size: type.body, text: `+${charm}`, color: palette.lacquer }),
    state === TASK_STATE.taken
      ? kit.chip('Taken', { x: 180, y: -2, look: 'leaf', text: '已领取', angle: 8 })
      : kit.smallButton('Take', { x: 180, y: -2, text: '领取', enabled: isDue, sound: 'scene', onClick: claim }),
  ]);
}

/**
 * Each answer replaces the whole list, so no row has to be matched with an earlier one or updated
 * in place.
 */
export class CharmTaskLayer extends CharmSlide {
  empty!: Node;

  AddItem(answer: CMD_GF_TaskList) {
    const tasks = listedTasks(answer);
    this.list.content.destroyChildren();
    for (const one of tasks) this.list.content.add(taskRow(one));
    this.list.scrollToStart();
    // Goes by the tasks left after filtering, so an answer with nothing but unlisted tasks shows
    // the note too.
    this.empty.active = !tasks.length;
  }
}

export function tasksPrefab() {
  const tree = slidePanel('CharmTaskLayer', { w: 520, title: '福袋任务', order: 70 }, [
    kit.list('List', { y: -44, w: 492, h: 528, gap: 6, edge: 'top bottom' }),
    kit.emptyNote('Empty', '今天没有任务'),
  ]);
  return bind(tree, CharmTaskLayer, (at) => ({ list: at('List', ScrollView), empty: at('Empty') }));
}
