/** Counts the slow jobs of the build for whoever waits for it. */
import { progress } from '../tools/progress.mjs';

export const told = progress('Building the art');
let [done, total] = [0, 0];

/** Announces jobs, and gives the function to call after each. */
export function expectJobs(count: number) {
  total += count;
  if (count) told.show(done, total);
  return () => told.show(++done, total);
}

export const counted = <Made>(job: Promise<Made>) => job.finally(expectJobs(1));
