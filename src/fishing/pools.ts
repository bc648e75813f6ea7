/** What the pooled things of the table share. */

/** Moves a thing from those in use to the free ones, unless it is free already. */
export function handBack<Thing>(thing: Thing, inUse: Thing[], pool: Thing[]) {
  const at = inUse.indexOf(thing);
  if (at < 0) return;
  inUse.splice(at, 1);
  pool.push(thing);
}
