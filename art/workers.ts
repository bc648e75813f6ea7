/** Spreads the slow jobs of the build over worker threads. */
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { parentPort, Worker } from 'node:worker_threads';
import { expectJobs } from './jobs.ts';

/** Has the `serve` of a file write each job's file, on all cores. A file that is there is not made again. */
export async function inWorkers(file: string, all: { file: string }[]) {
  const jobs = all.filter((job) => !existsSync(job.file));
  const waiting = jobs.values();
  const tick = expectJobs(jobs.length);
  const work = async () => {
    const worker = new Worker('./tools/run.mjs', { workerData: { file } });
    for (const job of waiting) {
      worker.postMessage(job);
      await once(worker, 'message');
      tick();
    }
    await worker.terminate();
  };
  await Promise.all(Array.from({ length: Math.min(jobs.length, availableParallelism()) }, work));
}

export const serve = <Job>(work: (job: Job) => unknown) =>
  parentPort?.on('message', async (job) => parentPort?.postMessage(await work(job)));
