/** The players of a friend table by their scores, on a panel that grows out of its button. */
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { rankWinLose } from '../../base/model/rankWinLose.ts';
import { act, Button, bind, Component, column, Label, type Node, node, type Point, times } from '../../engine/index.ts';
import { figures, label, listRow, material, palette, pill, roundButton, shade, titledPanel } from '../kit/index.ts';
import { ToolUtils } from '../ToolUtils.ts';
import { type CardTable, nicknameOf, TABLE_BUTTON } from '../table/index.ts';

const SECONDS = 0.2;
const OPEN_SCALE = 0.7;
/**
 * `MEDALS` needs an entry for each row, as `rankPrefab` reads its `face` by row number.
 */
const ROWS = 4;
/** For a name and its score, with some air between them. */
const LINE_WIDTH = 434;

export class GameRankLayer extends Component {
  m_pRankBtnNode!: Button;
  m_pCloseBtnNode!: Button;
  m_pRankBg!: Node;
  /** Takes a tap beside the open panel. */
  space!: Node;
  m_pGameRankNode!: Node[];
  m_pTextNick!: Label[];
  m_pTextWinLose!: Label[];
  /** Where the panel stands when it is open. */
  m_vBig!: Point;

  /** From the start of the way in to the start of the way out. */
  isOpen = false;

  /**
   * Without its button the panel has nothing to grow from or shrink into, so hiding the button
   * also shuts the panel, at once and without the way out.
   */
  showRankBtnNode(show: boolean) {
    this.m_pRankBtnNode.node.active = show;
    if (!show) this.showLayer(false, false);
  }

  /**
   * Opens or shuts the panel. Both the moving and the immediate way end in `arrive`, which sets
   * the exact final state; a closing panel stays active until then, so that its shrinking can be
   * seen.
   */
  showLayer(show: boolean, animated = true) {
    const panel = this.m_pRankBg;
    const [place, scale] = show ? [this.m_vBig, OPEN_SCALE] : [this.m_pRankBtnNode.node.position, 0];
    const arrive = () => {
      Object.assign(panel, { position: place, scale, active: show });
      this.enableButtons(true);
    };
    // Set at the start, not on arrival: a second tap on the space while the panel shrinks finds
    // `isOpen` false and does not start the way out again.
    this.space.active = this.isOpen = show;
    // Drops a move still under way, whose own `arrive` would put the panel back to the earlier
    // target.
    panel.stopActions();
    if (!animated) return arrive();
    // A hidden panel starts from the button at scale 0. One caught in mid-move keeps its place and
    // size and goes on from there.
    if (!panel.active) Object.assign(panel, { position: this.m_pRankBtnNode.node.position, scale: 0, active: true });
    this.enableButtons(false);
    panel.run([act.together(act.moveTo(SECONDS, place), act.scaleTo(SECONDS, scale)), act.call(arrive)]);
  }

  /**
   * Fills the rows from the best place down. An empty list leaves the rows as they were.
   */
  SetRankInfo(users: tagUserData[]) {
    if (!users.length) return;
    const scores = users.map(({ lScore }) => lScore);
    // `rankWinLose` gives positions in `users`, so they are turned back into players here.
    // `users.map(Boolean)` marks each seat in the list as taken.
    const ranked = rankWinLose(scores, users.map(Boolean)).map((place) => users[place]);
    for (const [n, line] of this.m_pGameRankNode.entries()) {
      // With three players rows 0 to 2 show and row 3 hides; a fifth player would have no row.
      line.active = n < ranked.length;
      if (!line.active) continue;
      const { dwUserID, lScore } = ranked[n];
      const score = this.m_pTextWinLose[n];
      // A gain gets a plus sign. Zero and losses are shown as they are, and share the jade colour.
      score.text = lScore > 0 ? `+${lScore}` : lScore;
      score.color = lScore > 0 ? palette.lacquer : palette.jade;
      // The score must be written first, because the name gets the width that it leaves: beside a
      // score 100 wide, 334 of the 434 remain.
      ToolUtils.nameToShort(nicknameOf(dwUserID) || 'OskPlayer', this.m_pTextNick[n], LINE_WIDTH - score.textWidth);
    }
  }

  OnClickSpace() {
    if (this.isOpen) this.showLayer(false);
  }

  private enableButtons(enabled: boolean) {
    this.m_pRankBtnNode.enabled = this.m_pCloseBtnNode.enabled = enabled;
  }
}

const MEDALS = [material.gold, material.stone, material.ivory, material.ivory];

/** The panel is shown smaller than it is built, so its words are large. */
export function rankPrefab(table: CardTable) {
  // Made before the tree, so that the handlers below can name it; its fields are filled by `bind`
  // at the end. The space and the close button share `close`.
  const layer = new GameRankLayer();
  const close = () => layer.OnClickSpace();
  const line = (n: number) =>
    listRow(`Rank${n}`, { w: 560, h: 80, active: false }, [
      pill('Medal', { x: -236, w: 50, h: 50, color: MEDALS[n].face }, [figures('Label', { text: n + 1, size: 32 })]),
      label('Nick', { x: -194, align: 'left', size: 30 }),
      figures('WinLose', { x: 256, align: 'right', size: 36 }),
    ]);
  const tree = node('GameRankLayer', { order: 55 }, [
    bind(shade('Space', { opacity: 60, block: false, active: false }), Button, { onClick: close }),
    roundButton('RankBtn', {
      ...table.places.ranking,
      size: TABLE_BUTTON,
      icon: 'panels/ranking',
      active: false,
      sound: 'scene',
      onClick: () => table.onClickRank(),
    }),
    titledPanel(
      'RankBg',
      { y: 46, w: 620, h: 440, title: '本桌排名', active: false, closeName: 'closeBtn', onClose: close },
      [column('Lines', { y: -8, gap: 8 }, times(ROWS, line))],
    ),
  ]);
  // `m_vBig` is read here, while the panel still stands where it was built, because `showLayer`
  // moves it later.
  return bind(tree, layer, (at) => ({
    m_pRankBtnNode: at('RankBtn', Button),
    m_pCloseBtnNode: at('closeBtn', Button),
    m_pRankBg: at('RankBg'),
    m_vBig: at('RankBg').position,
    space: at('Space'),
    m_pGameRankNode: times(ROWS, (n) => at(`Rank${n}`)),
    m_pTextNick: times(ROWS, (n) => at(`Rank${n}/Nick`, Label)),
    m_pTextWinLose: times(ROWS, (n) => at(`Rank${n}/WinLose`, Label)),
  }));
}
