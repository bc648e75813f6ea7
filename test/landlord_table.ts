/** The three-player table on the real client, with bots and a server whose clock moves with the client's steps. */
import type { Account } from '../localserver/accounts.ts';
import { roomServers } from '../localserver/room/room_server.ts';
import { createWorld } from '../localserver/world.ts';
import { g_the_game_room } from '../src/base/class_game_room.ts';
import { MDM_GF_GAME } from '../src/base/GlobalFrame.ts';
import type { Body } from '../src/base/packet_stream.ts';
import { report, sound } from '../src/engine/index.ts';
import { g_GameData } from '../src/landlord3/logic/GameClientData106.ts';
import { KIND_ID } from '../src/landlord3/logic/GameMessage106.ts';
import { platform } from '../src/platform/index.ts';
import { cards } from './cards.ts';
import { choices, table, takeTurn } from './landlord_player.ts';
import { type Action, connectInMemory, flow, visitRoom } from './memory_lines.ts';
import { isShown, step, tap } from './stage.ts';

export const [GOLD_ROOM, FRIEND_ROOM, NO_CHEAT_ROOM] = [1, 5, 6];
const STEPS_AT_ONCE = 6;

export class Sitting {
  readonly world = createWorld({ seed: 1, speed: 0, report });
  private readonly servers = roomServers(this.world);
  private lines: ReturnType<typeof connectInMemory> = [];
  me!: Account;

  /** The server's end of the latest connection. */
  get line() {
    return this.lines[this.lines.length - 1];
  }

  /** As a new user, or as the one whose id is given. */
  async enter(room = GOLD_ROOM, who: Partial<Account> = {}, ...action: Action) {
    const { accounts } = this.world;
    this.me = accounts.byId(who.id ?? 0) ?? accounts.create({ nickname: '小雨点', face: 4, gold: 123_456, ...who });
    this.lines = connectInMemory(this.world, this.servers, this.me);
    // The room catches whatever the table throws, and shows it in a box.
    platform.alert = (text) => report(new Error(text));
    await visitRoom('GameScene106', KIND_ID, room, ...action);
    return this;
  }

  /** Gets ready for a deal that begins with the own chair. "|" parts the chairs' cards and the bottom cards. */
  async deal(heaps = '', first = 0) {
    const all = cards(heaps.replaceAll('|', ''));
    this.world.fixedDeals.push({ first, heaps: heaps.split('|').map((heap) => all.splice(0, cards(heap).length)) });
    tap('FreeButtons/ReadyBtn');
    await this.until(() => table().get_game_status(), 60);
    return this;
  }

  /** Grabs blind, and waits for the first lead. */
  async becomeLandlord(heaps: string) {
    await this.deal(heaps);
    await this.press('BtnMenZhua');
    await this.playUntil(() => isShown('btnNode/out'));
    return this;
  }

  async press(button: string) {
    tap(button);
    await flow();
  }

  /** A game message that the local server would not send by itself. The server's clock stands meanwhile. */
  async hear(sub: number, body?: Body, size?: number) {
    this.line.send(MDM_GF_GAME, sub, body, size);
    await flow();
  }

  /** Takes the client's game messages away from the server, and gives their numbers, a list that grows. */
  overhear() {
    const sent: number[] = [];
    this.line.route(MDM_GF_GAME, ({ sub }) => void sent.push(sub));
    return sent;
  }

  /** Cuts the line, and lets the client come back by itself. */
  async reconnect() {
    this.line.close();
    await flow();
  }

  async wait(seconds: number) {
    for (let steps = 0; steps < seconds * 60; steps += STEPS_AT_ONCE) {
      this.world.clock.advance(STEPS_AT_ONCE / 60);
      step(STEPS_AT_ONCE - 1);
      await flow();
    }
  }

  async until(holds: () => unknown, seconds = 30, meanwhile = () => {}) {
    for (let waited = 0; !holds(); waited += 0.1) {
      if (waited > seconds) throw new Error(`Waited in vain for ${holds}`);
      meanwhile();
      await this.wait(0.1);
    }
  }

  /** Takes every own turn, with the meekest bids. */
  playUntil(holds: () => unknown) {
    return this.until(holds, 300, () => choices() && takeTurn(0));
  }
}

/** Makes a user a member, as the room would have announced him. */
export function setMonths(userId: number, game_member_order: number) {
  g_the_game_room._map_user_bless_member_order.add(userId, { game_member_order, game_str_now_useing_dress: '' });
  table().UpdateUserInfo();
}

/** The names of the matching clips that are played from now on, a list that grows. */
export function listen(wanted: RegExp) {
  const heard: string[] = [];
  sound.watch((clip) => wanted.test(clip) && heard.push(clip.replace(/.*\//, '')));
  return heard;
}

/** In a new world, of which the client remembers nothing. */
export function sitDown(...visit: Parameters<Sitting['enter']>) {
  g_GameData.Reset();
  return new Sitting().enter(...visit);
}
