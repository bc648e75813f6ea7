/** Spreads the slow jobs of the build over worker threads. */
import { on } from 'node:events';
import { existsSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { parentPort, Worker } from 'node:worker_threads';
import { expectJobs } from './jobs.ts';

/** Has the `serve` of a file write each job's file, on all cores. A file that is there is not made again. */
export async function inWorkers(file: string, all: { file: string }[]) {
  const jobs = all.filter((job) => !existsSync(job.file));
  const tick = expectJobs(jobs.length);
  const count = Math.min(jobs.length, availableParallelism());
  const work = async (_: unknown, turn: number) => {
    const worker = new Worker('./tools/run.mjs', { workerData: { file } });
    // Its whole share at once, for this thread is often too busy to hand out the next job.
    const share = jobs.filter((_, i) => i % count === turn);
    worker.postMessage(share);
    const answers = on(worker, 'message');
    for (const _ of share) await answers.next().then(tick);
    await worker.terminate();
  };
  await Promise.all(Array.from({ length: count }, work));
}

export const serve = <Job>(work: (job: Job) => unknown) =>
  parentPort?.on('message', async (share: Job[]) => {
    for (const job of share) parentPort?.postMessage(await work(job));
  });
