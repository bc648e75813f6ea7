import { afterEach, expect, test } from 'vitest';
import { setClock } from '../engine/component.ts';
import { sound } from '../engine/sound.ts';
import * as define from './lobby_define.ts';
import { UrlEncodeString } from './web/UrlEncode2.ts';

const { changeStr, Convert, filpYImage, format, inet_addr, membershipOfMonths, membershipOfOrder } = define;

afterEach(() => setClock(Date.now));

test('a map walks whole numbers first, then the other keys as they came', () => {
  const map = new define.Map<number>();
  for (const [i, key] of ['b', 10, 'a', '2', '01', -1, 2 ** 32 - 1, 2 ** 32 - 2].entries()) map.add(key, i);
  map.add(2, 9);
  map.remove('a');
  map.add('a', 8);
  map.add('b', 0);
  const copy = new define.Map<number>();
  define.mapcopy(copy, map);
  expect(copy.keys()).toEqual(['2', '10', '4294967294', 'b', '01', '-1', '4294967295', 'a']);
  expect([copy.find('2'), copy.find('b'), copy.find('c')]).toEqual([9, 0, null]);
  map.kSort();
  expect(map.keys()).toEqual(['2', '10', '4294967294', '-1', '01', '4294967295', 'a', 'b']);
  expect(map.values()).toEqual([9, 1, 7, 5, 4, 6, 8, 0]);
});

test.each(['constructor', '__proto__', 'size'])('%s is a key like any other', (key) => {
  const map = new define.Map<object>();
  expect([map.has(key), map.find(key)]).toEqual([false, null]);
  map.add(key, { a: 1 });
  map.kSort();
  expect({ keys: map.keys(), value: map.find(key), hasOther: map.has('a'), size: map.size() }).toEqual({
    keys: [key],
    value: { a: 1 },
    hasOther: false,
    size: 1,
  });
});

test('a set keeps the first form of a member', () => {
  const set = new define.Set();
  for (const value of ['x', 5, '5', '3', 3]) set.add(value);
  expect(set.values()).toEqual(['3', 5, 'x']);
});

test('a full queue drops its oldest, and a deque counts what it ever took', () => {
  const queue = new define.Queue<number>(2);
  expect([2, null, 0, 1].map((element) => queue.Push(element))).toEqual([true, false, true, true]);
  expect([queue.Pop(), queue.Pop(), queue.Empty()]).toEqual([0, 1, true]);

  const deque = new define.Deque<string>();
  for (const element of ['', 'b', 'c']) deque.push_back(element);
  expect({ first: deque.pop_front(), next: deque.front(), size: deque.Size(), count: deque.count }).toEqual({
    first: '',
    next: 'b',
    size: 2,
    count: 3,
  });
  deque.clear();
  expect({ first: deque.pop_front(), count: deque.count }).toEqual({ first: null, count: 0 });
});

test.each<[() => unknown, unknown]>([
  [() => format(), ''],
  [() => format('{2}{1}{0}{3}', ['a', 'b'], [], 'c'), 'cba{3}'],
  [() => format('{0}{0}', 37), '37{0}'],
  [() => format('{0} won {1}', '$&{1}', 5), '$&{1} won 5'],
  [() => [changeStr('0000', 2, '1'), changeStr('00', 5, '1')], ['0010', '001']],
  [() => ['1.2.3.200', '1.x.0.0', '1.2.3', ''].map(inet_addr), [0xc8030201, 1, 0, 0]],
  [() => ['BYTE', 'WORD', 'DWORD', 'int'].map((kind) => Convert(4, kind, -1.5)), [255, 65535, 2 ** 32 - 1, 0]],
  [() => [...filpYImage([1, 2, 3, 4, 5, 6, 7, 8], 1, 2)], [5, 6, 7, 8, 1, 2, 3, 4]],
  [() => UrlEncodeString("a b+c'中😀\ud83d"), "a+b%2Bc'%E4%B8%AD%F0%9F%98%80%EF%BF%BD"],
  [
    () => [0x85, 24].map(membershipOfOrder),
    [
      { vipType: 'month', level: 5 },
      { vipType: 'year', level: 24 },
    ],
  ],
  [() => [0, 11, 12].map(membershipOfMonths), [null, { vipType: 'month', level: 11 }, { vipType: 'year', level: 1 }]],
])('%s', (call, result) => expect(call()).toEqual(result));

test('a copy is deep and has no class', () => {
  const user = Object.assign(new define.struct_global_user_data(), { _array_own_props: ['1,2,3'] });
  const copy = define.assign({ user, none: null });
  user._array_own_props.pop();
  expect({ user: copy.user._array_own_props, hasReset: 'reset' in copy.user, none: copy.none }).toEqual({
    user: ['1,2,3'],
    hasReset: false,
    none: null,
  });
});

test("a reset spares the user's digest and the room's limit mask", () => {
  const user = Object.assign(new define.struct_global_user_data(), { _long_gold: 5, _str_password_md5: 'digest' });
  const room = Object.assign(new define.struct_room_data(), { _int_port: 1, _int_limit_mask: 4 });
  user.reset();
  room.reset();
  expect({
    gold: user._long_gold,
    digest: user._str_password_md5,
    port: room._int_port,
    limits: room._int_limit_mask,
  }).toEqual({ gold: 0, digest: 'digest', port: 0, limits: 4 });
});

test('dates are local', () => {
  setClock(() => new Date(2025, 2, 7, 9, 5, 0, 999).getTime());
  const stamp = define.gettimestamp();
  expect({ date: define.getlocaltime(), month: define.getmonthtime(stamp), hour: define.gethourtime(stamp) }).toEqual({
    date: '2025-03-07',
    month: '3月7号',
    hour: '9:05',
  });
});

test('of taps in quick succession every other one is rejected', () => {
  const quick = [0, 300, 600, 1600, 2599].map((time) => {
    setClock(() => time);
    return define.isQuickClicked();
  });
  expect(quick).toEqual([false, true, false, false, true]);
});

test('a shuffle can give every order', () => {
  const orders = new Set(Array.from({ length: 500 }, () => define.random_shuffle([1, 2, 3]).join('')));
  expect([...orders].sort()).toEqual(['123', '132', '213', '231', '312', '321']);
});

test('a number drawn from the clock is rounded up', () => {
  setClock(() => 1000);
  expect([100, 1, 0].map(define.rand)).toEqual([9, 1, 0]);
});

test('an effect plays at its volume, and an empty path plays nothing', () => {
  const heard: unknown[] = [];
  sound.watch((...played) => heard.push(played));
  define.PlayEffect('', 1);
  define.PlayEffect('sound/Effect/button', 0.5);
  sound.watch(undefined);
  expect(heard).toEqual([['sound/Effect/button', 0.5]]);
});
