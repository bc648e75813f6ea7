/** One user in a list. Each list says what stands beside face and name. */
import { state } from '../../base/global/state.ts';
import type { struct_friend_info } from '../../base/model/users.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { gethourtime, getmonthtime, gettimestamp } from '../../base/util/time.ts';
import {
  type Children,
  finder,
  Label,
  type Node,
  node,
  rgb,
  row,
  type ScrollProps,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import { Speaker, withSpeaker } from '../../Public/chat/Speaker.ts';
import { type Row, rowList } from '../../Public/dialogs/RowList.ts';
import { ASKED, ASKING, linesWith, presenceOf, VOICE, VOICE_TEXT } from '../../Public/friends/friendState.ts';
import { amount, hintDot, label, listRow, note, palette, pressable, type } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import { memberBadge, portrait } from '../../Public/table/headParts.ts';
import { ROW_WIDTH } from './panel.ts';

/**
 * The short name under which the row parts, the rows and the list plan pass a user around.
 */
type Person = struct_friend_info;
/** A piece of a row. `shown` gives the user whom the row shows by now. */
export type RowPart = (shown: () => Person) => { nodes: Children; fill(person: Person): void };

const NAME_COLOR = rgb(26, 26, 26);
/**
 * Offsets count from the row's centre. Names and lower lines begin 88 in from the left edge, which
 * leaves room for the portrait at LEFT - 44, and right-aligned text ends 16 short of the right
 * edge.
 */
const [LEFT, RIGHT] = [88 - ROW_WIDTH / 2, ROW_WIDTH / 2 - 16];
const [UPPER, LOWER] = [16, -17];
/**
 * The result of presenceOf is the index into this table, so the order of the entries matters: 0 is
 * offline, 1 online, 2 in a game.
 */
const LAMPS = [
  ['textures/lobby/friend/light3', '离线'],
  ['textures/lobby/friend/light2', '在线'],
  ['textures/lobby/friend/light1', '游戏中'],
];
/**
 * A status without an entry, such as FRIEND, waits for nothing, and wealth then shows the sums.
 */
const WAITING: Partial<Record<number, string>> = { [ASKING]: '请求成为你的朋友', [ASKED]: '等待对方确认' };

/**
 * Takes a position and gives the part, so that lists can place the lamp differently. The word
 * begins 13 to the right of the picture's centre.
 */
export const lamp =
  (x: number, y = UPPER): RowPart =>
  () => {
    const [light, word] = [sprite('Lamp', { x, y, w: 18, h: 18 }), note('State', { x: x + 13, y, align: 'left' })];
    const fill = (person: Person) => {
      const [picture, text] = LAMPS[presenceOf(person)];
      light.need(Sprite).load(picture);
      word.need(Label).text = text;
    };
    return { nodes: [light, word], fill };
  };

/** Gold and charm, or what the user waits for. */
export const wealth: RowPart = () => {
  const size = type.small;
  const sums = row('Wealth', { x: LEFT, y: LOWER, anchor: [0, 0.5], gap: 12 }, [
    amount('Gold', { size }),
    amount('Charm', { size, money: 'charm' }),
  ]);
  const title = note('Title', { x: LEFT, y: LOWER, align: 'left', color: palette.lacquer });
  const at = finder(sums);
  // Sums and title share one place, and exactly one is seen. For ASKED the title reads 等待对方确认 and
  // the sums are hidden; for a friend the title is emptied and the sums come back. Both are set at
  // each filling, because a row can be filled again for another user.
  const fill = ({ _int_status, _long_long_gold, _int_charm }: Person) => {
    title.need(Label).text = WAITING[_int_status] ?? '';
    sums.active = !WAITING[_int_status];
    at('Gold/Label', Label).text = convert_gold_tostring2(_long_long_gold);
    at('Charm/Label', Label).text = convert_gold_tostring2(_int_charm);
  };
  return { nodes: [sums, title], fill };
};

export const city: RowPart = () => {
  const place = note('City', { x: 87, y: LOWER, align: 'left' });
  // A city that is missing, empty or the literal word "null" is shown as 未知.
  const fill = ({ _str_city }: Person) =>
    ToolUtils.nameToShort(_str_city && _str_city !== 'null' ? _str_city : '未知', place.need(Label), 78);
  return { nodes: [place], fill };
};

/**
 * Compares calendar days in the device's time zone, not spans of 24 hours: at 00:05 a line from
 * 23:55 already goes through getmonthtime. Times are in seconds while Date takes milliseconds,
 * hence the factor 1000.
 */
function timeText(seconds: number) {
  const dayOf = (time: number) => new Date(time * 1000).toDateString();
  return dayOf(seconds) === dayOf(gettimestamp()) ? gethourtime(seconds) : getmonthtime(seconds);
}

export const latestLine: RowPart = () => {
  const words = note('Message', { x: LEFT, y: LOWER, align: 'left' });
  const time = note('Time', { x: RIGHT, y: UPPER, align: 'right' });
  const dot = hintDot('Unread', { x: RIGHT - 10, y: LOWER });
  const fill = ({ _int_numid }: Person) => {
    const line = linesWith(_int_numid).at(-1);
    if (!line) return;
    // Runs of white space, line breaks among them, shrink to one blank, so that a message of
    // several lines fits this single one.
    const text = line._int_chattype === VOICE ? VOICE_TEXT : line._str_msg.replace(/\s+/g, ' ');
    // The 36 taken off the width keeps the words clear of the unread dot.
    ToolUtils.nameToShort(text, words.need(Label), RIGHT - LEFT - 36);
    time.need(Label).text = timeText(line._int_chattime);
    dot.active = state.m_sNoticeConv.has(_int_numid);
  };
  return { nodes: [words, time, dot], fill };
};

interface ListPlan {
  parts: RowPart[];
  onTap(person: Person): unknown;
  empty?: string;
  /** Nothing stands below the name. */
  isOneLine?: boolean;
}

/**
 * The nodes are built once, without a user; SetValue then puts a user in and can do so again.
 * Whatever reacts later must therefore ask for this.person at that moment instead of keeping a
 * user.
 */
class UserItemNode implements Row<Person> {
  readonly node: Node;
  private person!: Person;
  private readonly parts: ReturnType<RowPart>[];

  constructor({ parts, onTap, isOneLine }: ListPlan) {
    // No user is set yet, so a part gets a function to call later. Calling it while the part is
    // being built would give undefined.
    this.parts = parts.map((part) => part(() => this.person));
    const tree = listRow('UserItemNode', { w: ROW_WIDTH, h: 80 }, [
      node('Head', { x: LEFT - 44 }, portrait(64)),
      row('NameLine', { x: LEFT, y: isOneLine ? 0 : UPPER, anchor: [0, 0.5], gap: 4 }, [
        label('Name'),
        memberBadge({ y: -2 }),
      ]),
      this.parts.map(({ nodes }) => nodes),
    ]);
    this.node = withSpeaker(pressable(tree, { sound: 'click', onClick: () => onTap(this.person) }), NAME_COLOR, 168);
  }

  SetValue(person: Person) {
    this.person = person;
    this.node.need(Speaker).showFriend(person);
    for (const part of this.parts) part.fill(person);
  }
}

export const userList = (name: string, props: ScrollProps, plan: ListPlan) =>
  rowList<Person>(name, props, {
    pitch: 88,
    keyOf: ({ _int_numid }) => _int_numid,
    make: () => new UserItemNode(plan),
    empty: plan.empty,
  });

/** A face with its name below, or the face alone. */
export function UserHeadNode(person: Person, withName = true) {
  // The user's number is the node's name, and Face2FaceAddFriendLayer.showMembers reads it back to
  // tell whose head this is.
  const tree = node(`${person._int_numid}`, withName ? { w: 100, h: 128 } : { w: 64, h: 64 }, [
    node('Head', { y: withName ? 6 : 0 }, portrait(withName ? 76 : 56)),
    node('Caption', { y: -50, active: withName }, [label('Name', { size: type.small }), memberBadge({ x: 26, y: 26 })]),
  ]);
  withSpeaker(tree, NAME_COLOR, 100).need(Speaker).showFriend(person);
  return tree;
}
