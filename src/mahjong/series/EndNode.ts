/** One player's row on the result panel: the hand and what it brought, or the place in the series. */
import { type Color, Component, type Label, type Sprite } from '../../engine/index.ts';
import { signed } from '../../Public/bill/billText.ts';
import { fitInto, palette } from '../../Public/kit/index.ts';
import { g_GameData } from '../common/GameClientData.ts';
import type { ComboMah } from '../common/GameData.ts';
import { type HeadNodeUI, showMark } from '../HeadNodeUI.ts';
import { meldTiles } from '../PlayMahUI.ts';
import { firstSlot, from } from '../slots.ts';
import type { TileRow } from '../TileRow.ts';

export class EndNode extends Component {
  static override id = 'EndNode';

  m_pHeadNodeUI!: HeadNodeUI;
  m_pCombNode!: TileRow;
  m_pMingNode!: TileRow;
  fanNames!: Label;
  fanCount!: Label;
  score!: Label;
  logo!: Sprite;
  room!: { fanNames: number; score: number };

  /** They may have left since. */
  showPlayer(chair: number) {
    this.m_pHeadNodeUI.SetUserData(g_GameData.m_UserData[chair], g_GameData.m_strNickName[chair]);
    this.m_pHeadNodeUI.Clear();
  }

  showFans(names: string, count: number | undefined) {
    fitInto(this.room.fanNames, this.fanNames, names);
    this.fanCount.text = count === undefined ? '' : `${count}番`;
  }

  showScore(score: number) {
    fitInto(this.room.score, this.score, signed(score));
    this.score.color = score > 0 ? palette.lacquer : palette.inkSoft;
  }

  showLogo(picture: string) {
    showMark(this.logo, picture);
  }

  /** The sing or dance mark, and a name in another colour. */
  mark(ting: number, color?: Color) {
    const { m_pTextNick: name } = this.m_pHeadNodeUI;
    this.m_pHeadNodeUI.SetTing(ting);
    // Without the edge of a member's red name.
    if (color) Object.assign(name, { color, style: { outline: undefined } });
  }

  ComboMahSet(melds: readonly ComboMah[]) {
    this.m_pCombNode.lay(meldTiles(melds));
  }

  MingMahSet(tiles: readonly number[]) {
    this.m_pMingNode.lay(from(firstSlot(tiles.length), tiles));
  }
}
