/** The log-on scene. */
import type { Looks } from '../../test/looks.ts';
import { build } from './scene.ts';

export default { first: build } satisfies Looks;
