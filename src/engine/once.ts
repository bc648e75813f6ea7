/** Shares one load among all who ask, and forgets a failed one so that it can be tried again. */
export function once<T extends Kept, Kept>(loads: Map<string, Promise<Kept>>, key: string, load: () => Promise<T>) {
  if (!loads.has(key)) {
    const loading = load();
    loads.set(key, loading);
    loading.catch(() => loads.get(key) === loading && loads.delete(key));
  }
  return loads.get(key) as Promise<T>;
}
