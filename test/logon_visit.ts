/** A player at the logon scene, headless, against the local server. An empty lobby keeps these tests to the logon. */
import { expect, onTestFinished } from 'vitest';
import type { Options } from '../localserver/world.ts';
import { g_the_game_lobby } from '../src/base/class_game_lobby.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { g_the_web_socket } from '../src/base/class_web_socket.ts';
import { canvas, registerScenes, sceneName } from '../src/engine/index.ts';
import { isAndroid, type PlatformKind } from '../src/platform/index.ts';
import { Device } from '../src/platform/simulated/index.ts';
import { startClient } from './fresh_client.ts';
import { useLocalServer } from './local_server.ts';
import { isShown, openScene, pass, show, tap, texts, type, until } from './stage.ts';

export const emptyScene = async () => ({ build: () => canvas([]) });
export const ownUser = () => g_the_global_data._the_user_data;

/** Taps one after the other, and lets each slide end. */
export function taps(...paths: string[]) {
  for (const path of paths) {
    tap(path);
    pass(0.25);
  }
}

export const sees = (path: string) => until(() => isShown(path));

export async function reachesLobby() {
  await until(() => sceneName() === 'LobbyScene');
  return ownUser()._str_account;
}

export function submitAccount(account: string, password = '123456') {
  if (!isShown('Form/Account')) taps('ButtonPasswd');
  type('Form/Account', account);
  type('Form/Password', password, 'enter');
}

function endApplication() {
  show(canvas([]));
  for (const client of [g_the_game_lobby, g_the_web_socket]) client._the_game_socket.socket_close();
}

/** The application is not started yet: call `launch`. */
export async function useVisit(kind: PlatformKind = 'web', options?: Options) {
  const server = await useLocalServer(options);
  const device = new Device({ pageAddress: `http://${server.host}/` });
  registerScenes({ LobbyScene: emptyScene, GameScene: emptyScene });
  onTestFinished(() => {
    endApplication();
    device.stopApplication();
  });

  const boxText = () =>
    isAndroid() ? device.screen.dialog?.text : isShown('TipNode') && texts('public_bg/content').join('');
  return {
    server,
    device,
    /** A new process on the same device. `prepare` runs before the scene. */
    async launch(prepare?: () => unknown) {
      endApplication();
      await startClient(kind, device);
      prepare?.();
      await openScene('LogonScene');
    },
    /** Waits for the message box, checks its words and presses its button. */
    async isTold(words: string | RegExp) {
      const text = await until(boxText);
      if (typeof words === 'string') expect(text).toBe(words);
      else expect(text).toMatch(words);
      if (isAndroid()) device.screen.press('确定');
      else taps('btn_sure');
    },
    /** Of the latest text message. */
    code: () => /\d+$/.exec(server.log.findLast((line) => line.includes('Text message')) ?? '')?.[0] ?? '',
  };
}

/** On the web page, with the consent given. */
export async function atTheKinds(options?: Options) {
  const visit = await useVisit('web', options);
  await visit.launch();
  await sees('agree');
  taps('agree');
  return visit;
}
