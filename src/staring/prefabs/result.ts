/** The result panel. It ends above the free table's buttons, however many rows it has. */
import { bind, finder, Label, type Node, node, sprite, times } from '../../engine/index.ts';
import { CardRow } from '../../Public/cards/CardRow.ts';
import { cardRow } from '../../Public/cards/prefabs.ts';
import {
  chip,
  closeButton,
  figures,
  hostCorner,
  label,
  note,
  PopIn,
  type Press,
  palette,
  panel,
  patch,
  ribbon,
  shade,
  type,
} from '../../Public/kit/index.ts';
import { EndPanelNode, type ResultRow } from '../EndPanelNode.ts';
import { MAX_HAND_CARDS } from '../logic/CardDefine107.ts';
import { GAME_PLAYER } from '../logic/GameMessage107.ts';

const [WIDTH, ROW] = [760, 56];
/** Above the first row, and below the last. */
const [HEAD, FOOT] = [78, 50];
/**
 * Shared by the rows and the captions, so that a column and its heading move together.
 */
const X = { name: -296, left: -140, multiple: 124, turns: 192, score: 340 };

/**
 * Counted downwards from the sheet's upper edge, where `fit` puts `Top`: the middle of row 0 lies
 * at -78 - 28 = -106, that of row 1 at -162. The patches are 4 lower than a row, which leaves a
 * gap between neighbours.
 */
const line = (k: number) =>
  node(`Row${k}`, { y: -HEAD - (k + 0.5) * ROW }, [
    patch('Back', { w: WIDTH - 48, h: ROW - 4, color: palette.cream }),
    patch('Own', { w: WIDTH - 48, h: ROW - 4, color: '#FFE296' }),
    sprite('Crown', { picture: 'staring/crown', x: -326, y: 2 }),
    label('Name', { x: X.name, align: 'left', size: 22 }),
    cardRow('Left', { x: X.left + 17, cardWidth: 37, places: MAX_HAND_CARDS }, { align: 0, step: 31 }),
    chip('Spring', { text: '春天', x: X.left + 204, look: 'plum' }),
    figures('Multiple', { x: X.multiple + 10, size: type.label }),
    figures('Turns', { x: X.turns, size: type.label }),
    figures('Score', { x: X.score, align: 'right', size: type.button }),
  ]);

/**
 * Looks the parts up by the names that `line` gives them, so a part renamed there must be renamed
 * here. The `Own` patch is handed out as the highlight.
 */
function rowOf(line: Node): ResultRow {
  const at = finder(line);
  return {
    node: line,
    name: at('Name', Label),
    multiple: at('Multiple', Label),
    turns: at('Turns', Label),
    score: at('Score', Label),
    left: at('Left', CardRow),
    spring: at('Spring'),
    crown: at('Crown'),
    highlight: at('Own'),
  };
}

const captions = () =>
  node('Captions', { y: 17 - HEAD }, [
    note('Name', { text: '玩家', x: X.name, align: 'left' }),
    note('Left', { text: '剩余手牌', x: X.left, align: 'left' }),
    note('Multiple', { text: '倍数', x: X.multiple + 10 }),
    note('Turns', { text: '轮数', x: X.turns }),
    note('Score', { text: '输赢', x: X.score, align: 'right' }),
  ]);

/**
 * The layer is made before the tree, because the close button's handler needs it; `bind` then
 * gives it the rows and `fit`. Rows for all `GAME_PLAYER` places are built at once, and the panel
 * starts inactive.
 */
export function resultPanel() {
  const layer = new EndPanelNode();
  const press: Press = { sound: 'scene', onClick: () => layer.onClickClose() };
  // The host's menu pushes the table's own over the panel's upper right corner.
  const side = hostCorner() ? -1 : 1;
  const tree = node('EndPanel', { order: 50, active: false, isolated: true }, [
    shade('Shade'),
    bind(
      node('Sheet', { y: 46 }, [
        panel('Panel', { w: WIDTH, h: 400 }),
        node('Top', {}, [
          ribbon('Title', { text: '本局结算' }),
          closeButton('CloseBtn', { x: side * (WIDTH / 2 - 20), y: -14, ...press }),
          captions(),
          times(GAME_PLAYER, line),
        ]),
        note('Countdown'),
      ]),
      PopIn,
    ),
  ]);
  return bind(tree, layer, (at) => ({
    m_pPanel: times(GAME_PLAYER, (k) => rowOf(at(`Row${k}`))),
    // Sizes the sheet for the given number of rows and replaces the first height of 400. Three
    // rows give 78 + 168 + 50 = 296, so `Top` goes to 148 and the countdown to 32 - 148 = -116,
    // which is 32 above the lower edge. The rows hang from `Top` and need no move of their own;
    // this hides none of them.
    fit(rows: number) {
      const height = HEAD + rows * ROW + FOOT;
      at('Panel').setSize(WIDTH, height);
      at('Top').y = height / 2;
      at('Countdown').y = 32 - height / 2;
    },
  }));
}
