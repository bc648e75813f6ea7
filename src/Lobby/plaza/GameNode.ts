/** The tile of a game. It opens the game's rooms. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { bind, Component, Label, node, Sprite, sprite } from '../../engine/index.ts';
import { chip, fitInto, pressable, type } from '../../Public/kit/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { SOON, tableSceneOf } from './roomList.ts';
import { caption, gamePicture, lookOfGame, TILE, tile } from './tiles.ts';

/**
 * One limit serves both tile shapes, since `SetTexture` does not know which of them it fills.
 */
const NAME_WIDTH = 198;

export class GameNode extends Component {
  static override id = 'GameNode';

  m_pGameSprite!: Sprite;
  m_pGameName!: Label;
  m_nGameId = 0;

  /** A game without a picture hides its tile. */
  SetTexture(kind: number) {
    this.m_nGameId = kind;
    this.m_pGameSprite.frame = gamePicture(kind);
    this.node.active = this.m_pGameSprite.frame !== null;
    // A kind that the map does not know leaves the label's text as it was.
    fitInto(NAME_WIDTH, this.m_pGameName, g_the_global_data.m_MapGameName.find(kind) ?? this.m_pGameName.text);
  }

  /**
   * Passes on the kind that `SetTexture` stored last, so the tile has to be given its kind before
   * it can be clicked.
   */
  OnClickEvent() {
    g_pRoomScene.SwitchLayer(this.m_nGameId, true);
  }
}

const narrow = { w: TILE.w, picture: { y: 21 }, name: { y: -45 } };
/**
 * Two columns and the gap between them, so the tile's sides still line up with those of the narrow
 * tiles.
 */
const wide = {
  w: 2 * TILE.w + TILE.gap,
  picture: { x: 106, y: 8, scale: 1.2 },
  name: { x: -116, y: 6, size: type.name },
};

export function gameNodePrefab(kind: number, isWide: boolean) {
  const game = new GameNode();
  const [look, { w, picture, name }] = [lookOfGame(kind), isWide ? wide : narrow];
  // A kind without a table scene gets the chip, its centre 54 in from the tile's right side
  // whichever shape is chosen.
  const face = tile('GameButton', { w, h: TILE.h, look }, [
    sprite('Picture', picture),
    caption('Name', { look, ...name }),
    !tableSceneOf(kind) && chip('Soon', { x: w / 2 - 54, y: TILE.h / 2 - 7, look: 'ivory', text: SOON }),
  ]);
  const tree = node(`Game${kind}`, { w, h: TILE.h }, [
    pressable(face, { sound: 'button', onClick: () => game.OnClickEvent() }),
  ]);
  // `SetTexture` writes to the sprite and the label, so both fields must be bound before it runs.
  bind(tree, game, (at) => ({ m_pGameSprite: at('Picture', Sprite), m_pGameName: at('Name', Label) }));
  game.SetTexture(kind);
  return tree;
}
