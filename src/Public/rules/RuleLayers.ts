/** The panels with the games' rules: a table's own, and the lobby's with its list of games. */
import { find_room_list, playMusic } from '../../base/global/scenes.ts';
import { state } from '../../base/global/state.ts';
import { wholesOf } from '../../base/text/json.ts';
import { games } from '../../base/vocabulary/games.ts';
import { bind, type Children, column, Label, type Node, ScrollView } from '../../engine/index.ts';
import { Document, documentPage } from '../dialogs/Document.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { button, emptyNote } from '../kit/index.ts';
import { RULE_TEXTS } from './texts.ts';

const WIDTH = 640;
/**
 * A game without `rules` drops out here, and so gets neither a text page nor a button in the
 * lobby's list.
 */
const GAMES = games.flatMap(({ kind, name, rules }) => (rules ? { kind, name, text: RULE_TEXTS[rules] } : []));
const MOST_LISTED = 10;

class RuleLayer extends SlideLayer {
  /** By kind. */
  texts!: Map<number, Document>;
}

export class GameOneRuleLayer extends RuleLayer {
  /** A kind without a text shows the empty panel. */
  Show(kind: number) {
    this.ShowLayer(true);
    this.texts.get(kind)?.show(true);
  }

  /** The toolbar has played its click. */
  protected override playSound() {}
}

export class GameRuleLayer extends RuleLayer {
  /** Each child is named after its kind. */
  games!: Node;
  /**
   * Shown in place of the buttons when setGameRuleInfo has turned none on.
   */
  emptyNote!: Node;

  Show() {
    this.ShowLayer(true);
    this.setGameRuleInfo();
  }

  /**
   * The list makes room for the text, and OnClickSpace brings it back.
   */
  OnClick(kind: number) {
    this.games.active = false;
    this.texts.get(kind)?.show(true);
  }

  /** Closes an open text first. */
  override OnClickSpace() {
    // With no text open, the step back is the inherited one. Otherwise it ends here, without
    // reaching the inherited method, so the sound is played by hand.
    const open = [...this.texts.values()].find(({ isShown }) => isShown);
    if (!open) return super.OnClickSpace();
    playMusic('slide_close');
    open.show(false);
    this.games.active = true;
  }

  private setGameRuleInfo() {
    // Keeps the order of the room list and drops kinds for which no room is found.
    const kinds = wholesOf(state._str_room_list).filter((kind) => find_room_list(kind));
    // The limit counts kinds that have rooms, even those without a button. With the list
    // 1,2,3,4,5,6,7,8,9,10,298 and a room for each, 298 is the eleventh and is not looked at.
    for (const kind of kinds.slice(0, MOST_LISTED)) {
      const entry = this.games.child(`Game${kind}`);
      const words = entry?.getComponentBelow(Label);
      if (!entry || !words) continue;
      entry.active = true;
      // A name from the map wins; without one the button keeps the name it was built with.
      words.text = state.m_MapGameName.find(kind) ?? words.text;
    }
    // Goes by the buttons that are on, not by the kinds, so ten kinds without a text still bring
    // up the note.
    this.emptyNote.active = !this.games.children.some(({ active }) => active);
  }
}

/**
 * Makes one page for each game with a text and wraps it in a Document under its kind. The name
 * `Rule${kind}` has to be the same in both places, or the page is not found.
 */
function rulesPanel(layer: RuleLayer, children: Children = []) {
  const tree = slidePanel('GameRuleLayer', { w: WIDTH, title: '游戏规则', order: 90 }, [
    children,
    GAMES.map(({ kind }) => documentPage(`Rule${kind}`, { y: -44, w: WIDTH - 32, h: 544 })),
  ]);
  return bind(tree, layer, (at) => ({
    texts: new Map(GAMES.map(({ kind, text }) => [kind, new Document(at(`Rule${kind}`, ScrollView), text)])),
  }));
}

export const tableRulesPrefab = () => rulesPanel(new GameOneRuleLayer());

export function lobbyRulesPrefab() {
  const layer = new GameRuleLayer();
  const entry = ({ kind, name }: (typeof GAMES)[number]) =>
    button(`Game${kind}`, {
      kind: 'secondary',
      w: 420,
      text: name,
      active: false,
      sound: 'button',
      onClick: () => layer.OnClick(kind),
    });
  // Set on the layer directly, since rulesPanel binds only the texts. The buttons start inactive
  // until setGameRuleInfo turns on those that have rooms.
  layer.games = column('Games', { y: 196, anchor: [0.5, 1], gap: 16, edge: 'top' }, GAMES.map(entry));
  layer.emptyNote = emptyNote('Empty', '暂无游戏规则');
  return rulesPanel(layer, [layer.games, layer.emptyNote]);
}
