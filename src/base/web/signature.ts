/** The signature of a service request, as the client makes it and a service checks it. */
import { md5 } from '../text/textCodings.ts';

type Parameter = readonly [key: string, value: string];

const byKey = ([a]: Parameter, [b]: Parameter) => (a < b ? -1 : Number(a > b));

/** Values are signed as they stand in the address, so still URL-encoded. Of two equal keys the later counts. */
export function signature(prefix: string, path: string, method: string, appSign: string, params: Iterable<Parameter>) {
  // An object walks its whole-number keys first, which is the order that the services expect.
  const sorted = Object.entries(Object.fromEntries([...params].sort(byKey)));
  return md5([prefix, path, method, appSign + sorted.flat().join('')].join('&'));
}

/** Checks a whole relayed address, such as "v2/game/notice?areaid=4&app_key=298-1&_signature=…". */
export function hasValidSignature(address: string, appSign: string) {
  const [, prefix, path, query] = /^([^/]*)([^?&]*)(.*)$/s.exec(address) ?? [];
  const params = [...query.matchAll(/[?&]([^&=]+)=([^&]*)/g)].map(([, key, value]): Parameter => [key, value]);
  const signed = params.filter(([key]) => key !== 'app_key' && key !== '_signature');
  return params.findLast(([key]) => key === '_signature')?.[1] === signature(prefix, path, 'GET', appSign, signed);
}
