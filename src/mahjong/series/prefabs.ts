/** The result panel's tree. It is as high as its rows need, and narrower for the bill. */
import { type Button, bind, finder, Label, type Node, node, row, Sprite, sprite } from '../../engine/index.ts';
import {
  type ButtonProps,
  button,
  figures,
  glass,
  label,
  listRow,
  note,
  PopIn,
  palette,
  panel,
  rule,
  shade,
  type,
  well,
} from '../../Public/kit/index.ts';
import type { CVLMJScene } from '../CVLMJScene.ts';
import { g_GameData } from '../common/GameClientData.ts';
import { HeadNodeUI } from '../HeadNodeUI.ts';
import { OWN_VIEW } from '../prefabs/plan.ts';
import { head, withoutPurse } from '../prefabs/seat.ts';
import { meldRow, openRow } from '../prefabs/tiles.ts';
import { TileRow } from '../TileRow.ts';
import { EndLayer, type Page } from './EndLayer.ts';
import { EndNode } from './EndNode.ts';

const ROW_STEP = 96;
const FOOT = 98;
/**
 * Without `across` the row runs flat along x: an open tile is 29.5 wide and 44.25 high, and the
 * centres of the 14 slots run from x = -198.6 to 198.6.
 */
const TILES = { along: { x: 1, y: 0 }, step: 30 };

const PAGES = {
  hand: {
    w: 912,
    top: 50,
    badge: 40,
    score: { name: 'TextWinLose', y: -14, size: 32, room: 104 },
    logo: { x: 268, y: -14, scale: 0.8 },
  },
  bill: {
    w: 660,
    top: 78,
    badge: 28,
    score: { name: 'TextEndWinLose', y: 2, size: 48, room: 220 },
    logo: { x: -10, y: 0, scale: 1 },
  },
};

/** The panel shines through a single glass, and the head's scale would make the name too small. */
function makeReadable(player: Node) {
  const at = finder(player);
  const { width: w, height: h } = at('HeadFrame');
  at('HeadFrame').add(glass('Ground', { w, h }), 0);
  // Undoes the head's scale: 1 / 0.92 is about 1.087, so the name comes out at full size.
  at('Name').scale = 1 / player.scale;
}

function createEndNode(page: Page, chair: number, y: number) {
  const { w, badge, score, logo } = PAGES[page];
  // Half the row's width: 436 for a hand, so the head stands at x = -388 and the score ends at
  // 422; 310 for the bill.
  const edge = w / 2 - 20;
  const picture = chair === g_GameData.GetMyChair() ? 'ui/rowChosen' : 'ui/row';
  const player = head({ plate: { x: 118, y: 0 }, badge: { x: 38, y: badge } }, { x: 48 - edge, scale: 0.92 });
  if (page === 'bill') withoutPurse(player);
  makeReadable(player);
  const tree = listRow(`${chair}`, { y, w: 2 * edge, h: ROW_STEP - 4, picture }, [
    player,
    figures('TextFanNum', { x: -208, y: 29, align: 'left', size: type.body, color: palette.lacquer }),
    label('TextFanType', { x: -154, y: 29, align: 'left', size: type.small, color: palette.jade }),
    node('Tiles', { x: 4, y: -16 }, [meldRow(OWN_VIEW, TILES), openRow('Open', OWN_VIEW, TILES)]),
    sprite('ImageLogo', { ...logo, active: false }),
    figures(score.name, { x: edge - 14, y: score.y, size: score.size, align: 'right' }),
  ]);
  // Both pages build the same nodes, so these lookups hold for either; only the score's name
  // differs and comes from the page. On the bill, `ShowRoundEnd` leaves the tiles and fan texts
  // unfilled.
  return bind(tree, EndNode, (at) => ({
    m_pHeadNodeUI: at('Head', HeadNodeUI),
    m_pCombNode: at('Melds', TileRow),
    m_pMingNode: at('Open', TileRow),
    fanNames: at('TextFanType', Label),
    fanCount: at('TextFanNum', Label),
    score: at(score.name, Label),
    logo: at('ImageLogo', Sprite),
    room: { fanNames: 576, score: score.room },
  }));
}

/**
 * The red line lies over the second number, the usual fee. Paying 3 instead of 5 shows x3 and a
 * struck x5; at equal amounts `ShowDiamondFee` hides the second number and the line.
 */
const feeBox = () =>
  well('Image_black', { x: -316, w: 240, h: 52, active: false }, [
    note('Caption', { text: '房费', x: -84, size: type.body }),
    sprite('Diamond', { picture: 'ui/diamond', x: -40, w: 30, h: 30 }),
    figures('BitmapFontLabel_number1', { x: -20, align: 'left' }),
    figures('BitmapFontLabel_number2', { x: 76, size: type.body, color: palette.inkSoft }),
    rule('Image_redline', { x: 76, y: -1, w: 48, angle: 10, color: palette.lacquer }),
  ]);

function buttons(onClick: Button['onClick']) {
  // The caption doubles as the `data` that `EndLayer.OnClickEvent` compares, so a new caption
  // needs the old `data` given beside it, as ButtonCopyBill does. `offer` picks buttons by name.
  const key = (name: string, text: string, props: ButtonProps = {}) =>
    button(name, { w: 240, h: 64, text, data: text, sound: 'scene', onClick, ...props });
  return row('EndButtons', { gap: 24 }, [
    key('ButtonReady', '准备'),
    key('ButtonWatch', '继续观看'),
    key('ButtonBill', '查看账单', { isExit: true }),
    key('ButtonBillMatch', '查看比赛账单', { isExit: true }),
    key('ButtonDiss', '解散房间', { kind: 'secondary' }),
    key('ButtonDissMatch', '解散小组赛', { kind: 'secondary' }),
    key('ButtonCopyBill', '保存账单', { data: '复制账单' }),
    key('ButtonCopyBillH5', '复制账单'),
    key('ButtonCopyBillMatch', '复制比赛账单'),
  ]);
}

export function endLayerPrefab(table: CVLMJScene) {
  // Made before the tree because the buttons' callback needs it; its members are filled only by
  // the `bind` at the end.
  const layer = new EndLayer();
  const rows = node('EndNodePanel');
  const top = node('Top', {}, [sprite('Title', { active: false }), note('TextInfo', { y: -58, size: type.body })]);
  const foot = node('Foot', {}, [
    feeBox(),
    buttons((sender, data) => layer.OnClickEvent(sender, data)),
    label('gamename', { x: 84, align: 'right', size: type.button, active: false }),
    sprite('erweima', { picture: 'bill/code', x: 136, scale: 0.75, active: false }),
  ]);
  // The sheet's parent takes in the title too, for it is what the bill's picture shows.
  const sheet = panel('Sheet', {}, [rows, top, foot]);
  const backdrop = rule('Backdrop', { color: palette.jadeDeep, active: false });
  const back = bind(node('ImageBack', {}, [backdrop, sheet]), PopIn);

  const layRows = (page: Page, chairs: number[]) => {
    // Four hands give h = 50 + 4 * 96 + 98 = 532: the title goes to y = 266, the foot to -204, and
    // the rows to 168, 72, -24 and -120.
    const { w, top: room } = PAGES[page];
    const h = room + chairs.length * ROW_STEP + FOOT;
    // Walks a copy, since destroying a child takes it out of the list.
    for (const old of [...rows.children]) old.destroy();
    sheet.setSize(w, h);
    sheet.y = -18;
    // The sheet is lowered by 18, so the 56 spare units split into 46 above it, for the title, and
    // 10 below.
    for (const whole of [back, backdrop]) whole.setSize(w + 24, h + 56);
    top.y = h / 2;
    foot.y = 62 - h / 2;
    const yOf = (at: number) => h / 2 - room - (at + 0.5) * ROW_STEP;
    // Rows come back in the order of `chairs`; the callers pair them by index.
    return chairs.map((chair, at) => rows.add(createEndNode(page, chair, yOf(at))).need(EndNode));
  };
  // Sizes the empty panel at once, for the fee may open it before any hand's record has laid rows.
  layRows('hand', []);

  return bind(node('EndLayer', { order: 91, active: false }, [shade('Shade'), back]), layer, (at) => ({
    table,
    layRows,
    m_pImgBack: back,
    backdrop,
    logo: at('Title', Sprite),
    info: at('TextInfo', Label),
    buttons: at('EndButtons'),
    fee: {
      box: at('Image_black'),
      paid: at('BitmapFontLabel_number1', Label),
      usual: at('BitmapFontLabel_number2', Label),
      line: at('Image_redline'),
    },
    erweima: at('erweima'),
    gamename: at('gamename', Label),
  }));
}
