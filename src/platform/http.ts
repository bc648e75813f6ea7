/** Direct HTTP over `fetch`. */
import { webAddress } from '../engine/webAddress.ts';
import { joinBytes } from './bytes.ts';
import type { HttpReply, HttpRequest } from './types.ts';

export function httpReply(status: number, bytes: Uint8Array = new Uint8Array(0), timedOut = false): HttpReply {
  return {
    status,
    timedOut,
    bytes,
    // Decodes at each access, so replies that are used as bytes cost nothing extra. Invalid UTF-8
    // gives replacement characters, not an error.
    get text() {
      return new TextDecoder().decode(bytes);
    },
  };
}

export async function fetchReply(request: HttpRequest, base: string): Promise<HttpReply> {
  const { url, method, headers, body, timeout, progress } = request;
  const address = webAddress(url, base);
  if (!address) return httpReply(0);
  // `AbortSignal.timeout` is younger than the oldest browsers.
  const patience = new AbortController();
  const { signal } = patience;
  // The limit covers the body as well, and a `timeout` of 0 means none.
  const timer = timeout ? setTimeout(() => patience.abort(), timeout) : undefined;
  try {
    const response = await fetch(address, { method, headers, body: body as BodyInit | undefined, signal });
    // The body is awaited inside the `try`, so a connection that breaks halfway also ends as
    // status 0.
    return httpReply(response.status, await readBody(response, progress));
  } catch {
    return httpReply(0, undefined, signal.aborted);
  } finally {
    clearTimeout(timer);
  }
}

async function readBody({ body, headers }: Response, progress: HttpRequest['progress']) {
  // A missing header gives 0, so `progress` must cope with an unknown total.
  const total = Number(headers.get('content-length'));
  const reader = body?.getReader();
  const pieces: Uint8Array[] = [];
  let loaded = 0;
  // A reply without a body has no reader and ends the loop at once with no bytes.
  for (let piece = await reader?.read(); piece?.value; piece = await reader?.read()) {
    pieces.push(piece.value);
    loaded += piece.value.length;
    progress?.(loaded, total);
  }
  return joinBytes(pieces);
}
