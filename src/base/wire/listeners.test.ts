/*
 * Puts the record, match and logon clients through the same lost line twice, and counts the calls
 * of the window's close hook. Each case only connects its client with the window as listener; the
 * shared body then opens the line and breaks it.
 */
import { expect, test, vi } from 'vitest';
import { useFakeClient } from '../../../test/fixtures/fakeClient.ts';
import { Component, turns } from '../../engine/component.ts';
import { LOGON_TYPE } from '../lobby_define.ts';
import { g_the_game_lobby } from '../logon/class_game_lobby.ts';
import { class_match } from '../room/class_match.ts';
import { class_record } from '../room/class_record.ts';

/** Whichever hook its client has for a lost line. */
class Window extends Component {
  on_socket_close = vi.fn();
  on_socket_timeout = vi.fn();
  /**
   * One mock under both names, so either call adds to the same count. Fields are set in order, so
   * this must stay below `on_socket_close`.
   */
  on_notice_socket_close = this.on_socket_close;
}

test.each<[string, (window: Window) => unknown]>([
  [
    'record',
    (window) => {
      const client = new class_record();
      client.set_record_callback(window);
      client.init_record('host/', 9009);
    },
  ],
  [
    'match',
    (window) => {
      const client = new class_match();
      client.set_match_callback(window);
      client.init_match('host/', 9008);
      client.connect2matchsvr();
    },
  ],
  [
    'logon',
    (window) =>
      g_the_game_lobby.init_game_lobby('host/', 9002, 'ann', '123456', LOGON_TYPE.LOGON_KIND_LOCAL, window, false),
  ],
])("the %s client's lost line is told to its window, but not to one that has gone", (_, connect) => {
  const heard = [false, true].map((isGone) => {
    const { line } = useFakeClient(7);
    const window = new Window();
    connect(window);
    line().open();
    // Destroyed only once the line is up, when the client has already been given the window.
    if (isGone) turns.destroy(window);
    line().fail();
    return window.on_socket_close.mock.calls.length;
  });
  // Living window first, then the destroyed one; a loss told twice would give 2.
  expect(heard).toEqual([1, 0]);
});
