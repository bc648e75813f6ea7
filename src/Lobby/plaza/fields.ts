/** The lobby's middle: the host, the tabs, and the fields of the friend tab and the contest tab. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import {
  type Children,
  Component,
  type Node,
  node,
  onApp,
  sprite,
  type Toggle,
  visibleSize,
} from '../../engine/index.ts';
import { DRUMLOW } from '../../Public/edition.ts';
import {
  button,
  chip,
  glass,
  host,
  label,
  type Press,
  palette,
  pictureButton,
  pressableWith,
  rule,
  tab,
  type,
} from '../../Public/kit/index.ts';
import type { ButtonText } from '../buttons.ts';
import { TABS } from './Plaza.ts';
import { CHARM_CONTEST, tableSceneOf } from './roomList.ts';
import { BLOCK_WIDTH, caption, TILE, type TileLook, tile } from './tiles.ts';

/**
 * The centre is worked out from the right side, which stays at 456 however wide the block is.
 */
const BLOCK = { x: 456 - BLOCK_WIDTH / 2, y: -19.5, edge: 'right' } as const;
const BLOCK_HEIGHT = 2 * TILE.h + TILE.lineGap;
/**
 * The step from the centre of one column to the next; the friend field uses columns -1, 0 and 1.
 */
const COLUMN = TILE.w + TILE.gap;
/** From the tile in one paw to the other paw at the end of its wave. */
const HOST_WIDTH = 380;
const HOST_MARGIN = 10;

/** Seats the host in the room that the block leaves, as large as fits there. */
class HostSeat extends Component {
  override onLoad() {
    this.seat();
    onApp('resize', this.seat, this);
  }

  /**
   * The room is what the block and a strip of 24 leave of the screen's width. If it is 324, the
   * scale is (324 - 20) / 380 = 0.8; if it is 400, the quotient is 1 and the cap of 0.92 holds.
   */
  private seat() {
    const room = visibleSize.width - BLOCK_WIDTH - 24;
    this.node.scale = Math.min(0.92, (room - 2 * HOST_MARGIN) / HOST_WIDTH);
    // Positions count from the middle of the screen: on a width of 1280, a room of 400 has its
    // centre at (400 - 1280) / 2 = -440. The scale must be set first, as the small shift to the
    // right grows with it.
    this.node.setPosition((room - visibleSize.width) / 2 + 4 * this.node.scaleX, 78 - visibleSize.height / 2);
  }
}

export function seatedHost() {
  const made = host('Host');
  made.addComponent(HostSeat);
  return made;
}

export function tabStrip(onChange: Toggle['onChange'], press: Press) {
  // The tabs share what is left after 58 is kept for the sort button at the right end.
  const w = (BLOCK_WIDTH - 58) / TABS.length;
  // Spreading this object copies only the reference to `group`, so the tabs hold one and the same
  // array; an array made per tab would leave them unconnected.
  const shared = { w, dark: true, group: [], sound: press.sound, onChange };
  // The row is shifted so that its first tab begins at the strip's left side: a block of 658 gives
  // tabs of 200 and a first centre at -229, hence a left side at -329. A tab's data is its text,
  // by which `OnEventPlaza` finds the tab.
  return glass('ImageRoomTypeBack', { ...BLOCK, y: 202, w: BLOCK_WIDTH, h: 60 }, [
    node(
      'GameModeList',
      { x: (w - BLOCK_WIDTH) / 2 },
      TABS.map(({ name, text }, i) => tab(name, { ...shared, x: i * w, text, data: text, checked: i === 0 })),
    ),
    pictureButton('ButtonSort', { x: BLOCK_WIDTH / 2 - 32, w: 60, h: 60, data: 'OnBtnRoomListSort', ...press }, [
      rule('Rule', { x: -28, w: 2, h: 30, color: palette.celadon, opacity: 60 }),
      sprite('Mark', { picture: 'lobby/thing/sort', w: 34, h: 34, color: palette.celadon }),
    ]),
  ]);
}

/** A tile stays solid when it is disabled: a veil of stone lies on it instead. */
function veiled(made: Node, data: ButtonText, press: Press) {
  const { width, height } = made;
  // Added after the tile's own children, so that it is drawn over them, and a little smaller than
  // the tile.
  const veil = made.add(
    sprite('Veil', { picture: 'lobby/veil', y: 5, w: width - 14, h: height - 24, active: false }, [
      chip('Closed', { x: width / 2 - 66, y: height / 2 - 40, look: 'ivory', text: '暂未开放' }),
    ]),
  );
  // The callback ties the veil to the button's state, so whoever disables the button need not know
  // of the veil.
  return pressableWith(made, { data, ...press }, (disabled) => {
    veil.active = disabled;
  });
}

/**
 * Doors are two lines high and side tiles one. The third column holds either a single door for the
 * bills or, in the other editions, the bills above the way back to the gold tab. A button's data
 * is also its caption, so rewording one changes what the press handler receives.
 */
export function friendField(press: Press) {
  const door = (name: string, column: number, look: TileLook, data: ButtonText, words: string, logo: Children) =>
    veiled(
      tile(name, { x: column * COLUMN, w: TILE.w, h: BLOCK_HEIGHT, look }, [
        logo,
        caption('Caption', { y: -78, look, text: data, size: type.name }),
        label('Words', { y: -126, text: words, color: palette.ivory }),
      ]),
      data,
      press,
    );
  // A line of 1 is the upper half and -1 the lower. With tiles 150 high and a line gap of 14, the
  // centres lie at 82 and -82, which leaves just that gap between them.
  const side = (name: string, line: number, look: TileLook, data: ButtonText, picture: string) =>
    veiled(
      tile(name, { x: COLUMN, y: (line * (TILE.h + TILE.lineGap)) / 2, w: TILE.w, h: TILE.h, look }, [
        sprite('Logo', { picture, y: 26 }),
        caption('Caption', { y: -45, look, text: data }),
      ]),
      data,
      press,
    );
  // Starts hidden; `showField` in the plaza fades it in when its tab is chosen.
  return node('FriendField', { ...BLOCK, active: false }, [
    door('ButtonFCreate', -1, 'lacquer', '创建房间', '自定规则，邀请好友', [
      sprite('Logo', { picture: 'lobby/logo_create_room', y: 58 }),
    ]),
    door('ButtonFJoin', 0, 'sea', '加入游戏', '输入房号，好友同桌', [
      sprite('ImageFJoinLogo', { picture: 'lobby/logo_join_game', y: 58 }),
    ]),
    g_the_global_data.get_kind_id() === DRUMLOW
      ? door('ButtonFBill', 1, 'jade', '查询账单', '查看战绩与回放', [
          sprite('Logo', { picture: 'lobby/logo_bills', y: 58, scale: 1.25 }),
        ])
      : [
          side('ButtonFBill', 1, 'jade', '查询账单', 'lobby/logo_bills'),
          side('ButtonFGold', -1, 'gold', '返回金币场', 'lobby/logo_gold'),
        ],
  ]);
}

/** The season and the past kings come with the contest's panel. */
export function matchField(press: Press) {
  // Shared by both buttons and spread before their own entries, so each button's own data and
  // width prevail over anything that `press` brings.
  const key = { y: -120, h: 64, size: type.label, ...press };
  // The join button's words are chosen once, while the field is built, by whether the contest has
  // a table scene.
  return node('MatchField', { ...BLOCK, active: false }, [
    tile('Stage', { w: BLOCK_WIDTH, h: BLOCK_HEIGHT, look: 'plum' }, [
      sprite('Picture', { picture: 'lobby/contest', x: -186, y: 40, scale: 0.52 }),
      caption('Caption', { x: -186, y: 138, look: 'plum', text: '魅力抢位赛', size: type.name }),
      button('ButtonDetail', { ...key, x: -264, w: 134, kind: 'plain', text: '比赛详情', data: 'ClickDetail' }),
      button('ButtonJoin', {
        ...key,
        x: -116,
        w: 150,
        text: tableSceneOf(CHARM_CONTEST) ? '进入赛场' : '暂未开放',
        data: 'joinCharm',
      }),
    ]),
  ]);
}
