/** Hands direct HTTP requests to the services, as the platform's own `Request` and `Response`. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Roads } from '../service.ts';

const MAX_BODY = 4_000_000;

/** Nothing when the body is too large or breaks off. */
async function readBody(request: IncomingMessage) {
  const chunks: Buffer[] = [];
  let size = 0;
  try {
    for await (const chunk of request) {
      size += chunk.length;
      if (size <= MAX_BODY) chunks.push(chunk);
    }
  } catch {
    return undefined;
  }
  return size <= MAX_BODY ? Buffer.concat(chunks) : undefined;
}

/** A route that ends in "/" answers for all the names below it. */
export function directRoute(routes: Required<Roads>['direct'], method: string | undefined, path: string) {
  const route = `${method} ${path}`;
  return routes[route] ?? routes[route.replace(/[^/]*$/, '')];
}

export async function answerDirect(
  routes: Required<Roads>['direct'],
  request: IncomingMessage,
  response: ServerResponse,
  next: () => void,
) {
  const { method, url = '', headers } = request;
  const answer = directRoute(routes, method, url.split('?')[0]);
  const address = `http://${headers.host}${url}`;
  if (!answer || !URL.canParse(address)) return next();

  const body = await readBody(request);
  if (!body) return void response.writeHead(413).end();
  const told = { 'content-type': headers['content-type'] ?? '', range: headers.range ?? '' };
  const reply = await answer(new Request(address, { method, headers: told, body: method === 'GET' ? null : body }));
  response.writeHead(reply.status, Object.fromEntries(reply.headers));
  for await (const piece of reply.body ?? []) if (!response.destroyed) response.write(piece);
  response.end();
}
