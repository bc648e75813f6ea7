/** Runs the actions of all nodes. */
import type { Node } from './node.ts';
import { report } from './world.ts';

/** What `Advance` answers while its action goes on. */
export const RUNNING = -1;

/** Moves an action on by some seconds. Once it has ended, it answers with the seconds that it did not need. */
type Advance = (dt: number) => number;
/** A recipe without state of its own, so one action can serve many nodes, and many times. */
export type Action = (node: Node, run: { readonly stopped: boolean }) => Advance;
/** Wherever an action is asked for, a list stands for a sequence. */
export type Steps = Action | readonly Steps[];
export type Tag = number | string;

class Run {
  stopped = false;
  /** The step in which it was started or went on again, and of which it gets no time. */
  born = 0;
  readonly advance: Advance;

  constructor(
    readonly node: Node,
    steps: Steps,
    readonly tag: Tag | undefined,
  ) {
    this.advance = toAction(steps)(node, this);
  }
}

let stepCount = 0;
/** Paused ones are held by their nodes alone, so that a node that is dropped takes them with it. */
const runs = new Set<Run>();
const runsOf = new WeakMap<Node, Run[]>();

export const toAction = (steps: Steps): Action =>
  typeof steps === 'function' ? steps : inTurn(steps.length, (index) => steps[index]);

/** One action after the other, each getting the time that the one before left over. */
export function inTurn(count: number, stepAt: (index: number) => Steps): Action {
  return (node, run) => {
    let index = 0;
    let advance: Advance | undefined;
    return (dt) => {
      let left = dt;
      while (index < count) {
        const fresh = !advance;
        const given = left;
        advance ??= toAction(stepAt(index))(node, run);
        left = advance(given);
        if (left === RUNNING || run.stopped) return RUNNING;
        advance = undefined;
        index += 1;
        // An endless loop of what takes no time goes round once a step.
        if (count === Infinity && fresh && left >= given) return RUNNING;
        if (!node.activeInTree) left = 0;
      }
      return left;
    };
  };
}

function enter(run: Run) {
  run.born = stepCount;
  runs.delete(run);
  runs.add(run);
}

export function startAction(node: Node, steps: Steps, tag?: Tag) {
  const run = new Run(node, steps, tag);
  enter(run);
  runsOf.set(node, [...(runsOf.get(node)?.filter(({ stopped }) => !stopped) ?? []), run]);
}

/** For a node that has become active. Its actions keep their order. */
export function resumeActions(node: Node) {
  runsOf.get(node)?.forEach(enter);
}

export function stopActions(node: Node, tag?: Tag) {
  for (const run of runsOf.get(node) ?? []) if (tag === undefined || run.tag === tag) run.stopped = true;
}

/** Whether the node has an action that has not ended. */
export const isActing = (node: Node) => runsOf.get(node)?.some((run) => !run.stopped) ?? false;

/** An action that another one starts begins with the next step. */
export function stepActions(dt: number) {
  stepCount += 1;
  // Most steps of a screen that waits have none, and need no iterator.
  if (!runs.size) return;
  for (const run of runs) {
    if (run.stopped || !run.node.activeInTree) runs.delete(run);
    else if (run.born !== stepCount) stepRun(run, dt);
  }
}

function stepRun(run: Run, dt: number) {
  try {
    if (run.advance(dt) !== RUNNING) run.stopped = true;
  } catch (error) {
    run.stopped = true;
    report(error);
  }
}
