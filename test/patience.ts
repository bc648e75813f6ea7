/** How long any wait of a test lasts before it fails. It is long for a busy machine's sake, and costs nothing otherwise. */
export const PATIENCE_MS = 60_000;
