/** The lobby: tiles of the games, cards of the rooms, the things on the shelf. */
import { material, palette, radius } from '../../src/Public/kit/palette.ts';
import {
  cardWall,
  coinHeap,
  friendsAtTable,
  gameToken,
  ingot,
  inStone,
  pictured,
  posterCard,
  roomCard,
  type Subject,
  subjects,
  things,
} from '../kit/lobby.ts';
import { box, disc, glow, icon, type Marks, piece, place, ramp, text } from '../kit/pen.ts';
import { rays } from '../kit/play.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * A material is a whole look with several tones in it, such as scene, face, base and ink, while a
 * palette entry is one colour. That is why ivory from here goes to gameToken as a look, but the
 * digits below are filled with palette.ivory.
 */
const { jade, lacquer, gold, plum, sea, leaf, ivory } = material;

/** Enlarged on the wide tile and on the loader. */
const gamePicture = (subject: Subject) => picture({ w: 226, h: 130, scale: 2.6 }, subjects[subject].picture());

/** The one that stands by itself. */
const { 315: animals, ...inAtlas } = pictured;

/**
 * Walks the full pictured table and not inAtlas, so 315 gets its tokens here too: roomlist/315_1
 * in gold and roomlist/315_2 in ivory. flatMap removes one level of nesting, which leaves plain
 * pairs of path and picture that Object.fromEntries can take.
 */
const tokens = Object.entries(pictured).flatMap(([kind, game]) => [
  [`textures/lobby/roomlist/${kind}_1`, picture({ w: 144, h: 112, scale: 1.6 }, gameToken(game, gold))],
  [`textures/lobby/roomlist/${kind}_2`, picture({ w: 144, h: 112, scale: 1.6 }, gameToken(game, ivory))],
]);

/**
 * The index starts at 0 while names and digits start at 1: i = 0 gives sort_1 showing 1, and i = 9
 * gives sort_10 showing 10 at the same text size. The radius of 21 is half the width, which rounds
 * the piece fully.
 */
const places = Array.from({ length: 10 }, (_, i) => [
  `textures/lobby/roomlist/sort_${i + 1}`,
  picture(
    { w: 42, h: 46 },
    piece({ w: 42, h: 45, r: 21, look: lacquer, depth: 4 }),
    text({ x: 21, y: 21, size: 24, weight: 900, fill: palette.ivory, words: `${i + 1}` }),
  ),
]);

/** By station; 6 is the no-cheat room. */
const levels = {
  1: [leaf, 'front-facing-baby-chick'],
  2: [sea, 'rabbit-face'],
  3: [plum, 'tiger-face'],
  4: [lacquer, 'dragon-face'],
  6: [jade, 'shield'],
} as const;

/**
 * Here the origin is the top left corner, so marks made for these cards count from 0 to 200 across
 * and 0 to 350 down. The numbered rooms below do not go through this helper; they have a smaller
 * frame of 186 by 214.
 */
const card = (marks: Marks) => picture({ w: 200, h: 350 }, marks);
/**
 * Reuses the picture that gamePicture draws 226 wide. At 0.85 that becomes about 192, which fits
 * the 200 of a card.
 */
const onWall = (subject: Subject) => place({ x: -3, y: 48, scale: 0.85 }, subjects[subject].picture());
/**
 * Built once because two paths below share it, so the two pictures cannot drift apart. The group
 * at the table is not one of the subjects, so it is placed by hand here and does not go through
 * onWall.
 */
const friendCard = card(
  posterCard(lacquer, '好友房', ['自定规则', '和好友开一桌'], place({ x: 93, y: 80, scale: 0.94 }, friendsAtTable())),
);
/**
 * Marks are painted in the order given, later ones over earlier ones, and count from the middle of
 * the frame. In logo_join_game the key therefore has to follow the door, and in logo_return_game
 * the glow has to come first.
 */
const logo = (...marks: Marks[]) => centred({ w: 190, h: 170 }, marks);

/**
 * Maps each path to its finished picture. The each calls join a prefix to the keys of a table, so
 * a key in levels decides a file name: 6 gives lobby/room/room_6, and no room_5 arises because
 * levels has no 5. A path written twice would silently keep the later picture. The picture for 315
 * is left out of lobby/game/ and gets a path of its own. In lobby/dusk both ends are the same
 * colour, and only the last two digits differ: 99 is 153 of 255, or 0.6 opaque, fading to 00.
 */
export default {
  'lobby/tile': picture({ w: 58, h: 70, slice: [28, 30, 28, 39] }, piece({ w: 58, h: 66, r: 27, depth: 8 })),
  ...each('lobby/wall/', { jade, lacquer, gold, plum, sea, leaf }, (look) =>
    picture({ w: 44, h: 240, slice: 21 }, box({ w: 44, h: 240, r: radius.control, fill: ramp(...look.scene) })),
  ),
  'lobby/veil': picture(
    { w: 44, slice: 21 },
    box({ w: 44, h: 44, r: radius.control, fill: material.stone.light, alpha: 0.5 }),
  ),
  'lobby/dusk': picture({ w: 4, h: 64, whole: true }, box({ w: 4, h: 64, fill: ramp('#062F2E99', '#062F2E00') })),
  'lobby/shadow': centred({ w: 60, h: 12 }, disc({ r: 30, ry: 6, fill: palette.ink, alpha: 0.45 })),
  ...each('lobby/thing/', things, (draw) => centred({ w: 62 }, draw())),
  'lobby/thing/disabled/news': centred({ w: 62 }, inStone(things.news())),

  ...each('lobby/game/', inAtlas, gamePicture),
  'textures/lobby/315': gamePicture(animals),
  ...Object.fromEntries([...tokens, ...places]),

  'lobby/room/room_back': card(roomCard(cardWall(gold))),
  'textures/lobby/room_back_04': card(roomCard(cardWall(gold, rays({ x: 93, y: 92, r: 92, alpha: 0.9 })))),
  'lobby/room/logo': centred({ w: 132 }, icon({ size: 128, name: 'trophy' })),
  ...each('lobby/room/room_', levels, ([look, name]) =>
    picture({ w: 186, h: 214 }, cardWall(look, icon({ x: 93, y: 84, size: 132, name }))),
  ),
  'lobby/room/room_erren': card(posterCard(gold, '二人场', ['一对一', '节奏更快'], onWall('duel'))),
  'lobby/room/room_ermj': card(posterCard(gold, '二人麻将', ['一对一', '节奏更快'], onWall('mahjong'))),
  'lobby/room/room_erddz': card(posterCard(gold, '二人斗地主', ['一对一', '节奏更快'], onWall('duel'))),
  'lobby/room/room_ssrddz': card(posterCard(lacquer, '三人斗地主', ['二打一', '经典玩法'], onWall('landlord'))),
  'lobby/room/room_friend': friendCard,
  'textures/lobby/room_friend': friendCard,

  'lobby/logo_create_room': logo(place({ scale: 1.12 }, friendsAtTable())),
  'lobby/logo_join_game': logo(icon({ x: -8, size: 156, name: 'door' }), icon({ x: 46, y: 34, size: 78, name: 'key' })),
  'lobby/logo_return_game': logo(
    disc({ r: 84, fill: glow('#FFE9AE') }),
    icon({ x: -8, size: 156, name: 'door' }),
    icon({ x: 44, y: 30, size: 92, name: 'person-running-light' }),
  ),
  'lobby/logo_bills': centred({ w: 100 }, icon({ size: 92, name: 'ledger', turn: -8 })),
  'lobby/logo_gold': centred(
    { w: 160, h: 100 },
    coinHeap({ x: -26, y: 22, size: 40, count: 6 }),
    ingot({ x: 38, y: 14, size: 76 }),
  ),
  'lobby/contest': centred(
    { w: 300, h: 310 },
    rays({ r: 150, alpha: 0.7 }),
    icon({ x: -86, y: 52, size: 108, name: 'rose', turn: -26 }),
    icon({ x: 86, y: 52, size: 108, name: 'rose', turn: 26, flip: true }),
    icon({ y: 42, size: 176, name: 'trophy' }),
    icon({ y: -88, size: 104, name: 'crown' }),
  ),
} satisfies Sheet;
