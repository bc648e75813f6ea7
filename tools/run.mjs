/** Runs a TypeScript file in plain Node, also as a worker: node tools/run.mjs art/build.ts */
import { workerData } from 'node:worker_threads';
import { runnerImport } from 'vite';

await runnerImport(`./${workerData?.file ?? process.argv[2]}`);
