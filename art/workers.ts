/** Spreads the slow jobs of the build over worker threads. */
import { once } from 'node:events';
import { availableParallelism } from 'node:os';
import { parentPort, Worker } from 'node:worker_threads';

/** Has the `serve` of a file do each job, on all cores. */
export async function inWorkers<Job, Made>(file: string, jobs: Job[]) {
  const made: Made[] = [];
  const waiting = jobs.entries();
  const work = async () => {
    const worker = new Worker('./tools/run.mjs', { workerData: { file } });
    for (const [i, job] of waiting) {
      worker.postMessage(job);
      [made[i]] = await once(worker, 'message');
    }
    await worker.terminate();
  };
  await Promise.all(Array.from({ length: Math.min(jobs.length, availableParallelism()) }, work));
  return made;
}

export const serve = <Job>(work: (job: Job) => unknown) =>
  parentPort?.on('message', async (job) => parentPort?.postMessage(await work(job)));
