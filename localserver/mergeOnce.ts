/** Joins the tables of files that are found by glob, where nobody sees that two of them want the same key. */
export function mergeOnce<T>(tables: [file: string, table: Record<string, T> | undefined][]) {
  const merged: Record<string, T> = {};
  const owners = new Map<string, string>();
  for (const [file, table = {}] of tables)
    for (const [key, value] of Object.entries(table)) {
      if (owners.has(key)) throw new Error(`${owners.get(key)} and ${file} both claim ${key}`);
      owners.set(key, file);
      merged[key] = value;
    }
  return merged;
}
