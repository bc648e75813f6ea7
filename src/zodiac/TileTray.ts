/** The tiles of the mallet in hand, and the prize for four. */
import {
  act,
  Component,
  type Figures,
  frameOf,
  inBackground,
  type Label,
  type Node,
  type Point,
  type Sprite,
  type Steps,
} from '../engine/index.ts';
import { GetMingMahResPath } from '../Public/cards/tilePictures.ts';
import type { Board } from './Board.ts';
import { g_GameData } from './logic/GameClientData315.ts';
import * as M from './logic/GameMessage315.ts';

const PRIZE_SHOW = [act.wait(1), act.fadeIn(0.2), act.moveBy(1, { y: 60 }), act.fadeOut(2)];

/** Starts a node's showing anew, from an opacity. */
function restart(node: Node, opacity: number, steps: Steps) {
  node.active = true;
  node.stopActions();
  node.opacity = opacity;
  node.run(steps);
}

/** `steps` fade the words in, and out again. Behind a hidden page nobody would read them in time. */
export function announce(words: Figures | Label, text: string, steps: Steps) {
  if (inBackground()) return;
  words.text = text;
  restart(words.node, 0, steps);
}

export class TileTray extends Component {
  board!: Board;
  m_pMjSprite!: Sprite[];
  m_pAwardBg!: Node;
  /** The gold and the multiple. Each rises from the middle of its parent. */
  m_pBfontAward!: Figures;
  m_pBfontBei!: Label;
  private m_pMjPos: Point[] = [];

  override onAttach() {
    this.m_pMjPos = this.m_pMjSprite.map(({ node }) => node.position);
  }

  /** A complete set has been paid, and is not shown again. */
  ChangeMahDataByChui() {
    const { tiles } = g_GameData;
    this.show(tiles.length < M.SET_SIZE ? tiles : []);
  }

  OnGameMahData(record: M.struct_game_mah_data) {
    if (record.nCount.some((count) => count < 0 || count > M.SET_SIZE)) return;
    if (record.isAni && !M.isHole(record.nIndex)) return;
    const before = g_GameData.tiles;
    g_GameData.m_nMahData = record;
    const { tiles } = g_GameData;
    // The tile may be for a mallet that the player has just put down.
    if (record.isAni && tiles.length && `${tiles}` !== `${before}`) this.flyIn(tiles, record.nIndex);
    // A complete set stays beside its prize, but one that was begun may have been completed in a gap.
    if (!record.isAni && [before, tiles].some(({ length }) => length % M.SET_SIZE)) this.ChangeMahDataByChui();
  }

  OnGameAwardData({ nAwardMul, nAwardGold }: M.struct_game_award_data) {
    restart(this.m_pAwardBg, inBackground() ? 255 : 0, [act.wait(0.8), act.fadeIn(0.2)]);
    this.float(this.m_pBfontBei, nAwardMul > 0 ? `${nAwardMul}倍` : '未中奖');
    if (nAwardMul > 0) this.float(this.m_pBfontAward, `+${nAwardGold}`);
  }

  /** The prize's backdrop stays until the tray is next drawn. */
  clear() {
    for (const { node } of [...this.m_pMjSprite, this.m_pBfontAward, this.m_pBfontBei]) node.active = false;
  }

  private float(words: Figures | Label, text: string) {
    words.node.y = 0;
    announce(words, text, PRIZE_SHOW);
  }

  private show(tiles: readonly number[]) {
    // The prize may be told before the last tile of its set.
    if (tiles.length < M.SET_SIZE) this.m_pAwardBg.active = false;
    for (const [place, sprite] of this.m_pMjSprite.entries()) {
      const { node } = sprite;
      const frame = place < tiles.length && frameOf(GetMingMahResPath(tiles[place]));
      node.active = !!frame;
      node.stopActions();
      node.position = this.m_pMjPos[place];
      node.opacity = 255;
      if (frame) sprite.frame = frame;
    }
  }

  private flyIn(tiles: readonly number[], hole: number) {
    const place = tiles.length - 1;
    const { node } = this.m_pMjSprite[place];
    this.show(tiles);
    if (!node.active || inBackground()) return;
    node.position = this.node.toLocal(this.board.holes[hole].node.toWorld());
    restart(node, 100, act.together(act.moveTo(0.4, this.m_pMjPos[place]), act.fadeIn(0.3)));
  }
}
