/** The picker of the animals that auto-hit goes for. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { MSG_CLICK_AUTO_SURE } from '../base/vocabulary/index.ts';
import { Button, bind, Component, sprite, Toggle, times } from '../engine/index.ts';
import { button, dialog, listRow, note, toggleOf } from '../Public/kit/index.ts';
import { animalPicture } from './AniNodes.ts';
import { ANIMALS } from './logic/odds.ts';

/**
 * Lets the player tick animals and announces when the choice is confirmed. The prefab below makes
 * the layer first, hands its click handler to the boxes and buttons, and binds the built nodes to
 * its fields at the end. A click arrives as a word that picks a command. The choice is kept
 * nowhere but in the ticks, so `chosen` reads it afresh, and the listener to the confirming event
 * has to fetch it from there.
 */
export class AutoCollectionLayer extends Component {
  /** By animal. */
  m_pCheckBoxAni!: Toggle[];
  confirm!: Button;

  private readonly commands: Partial<Record<string, () => void>> = {
    Close: () => this.ShowLayer(false),
    AllChoose: () => this.tickAll(true),
    Reset: () => this.tickAll(false),
    // All boxes send this same word, without saying which one changed, so the whole choice is
    // looked at again.
    Check: () => {
      this.confirm.enabled = this.chosen.length > 0;
    },
    Sure: () => {
      // Hiding leaves the ticks alone, so the listener still finds the choice when the event
      // comes.
      this.ShowLayer(false);
      NotificationCenter.postNotification(MSG_CLICK_AUTO_SURE);
    },
  };

  get chosen() {
    // A box's index is its animal's number: with boxes 0, 3 and 7 ticked this gives [0, 3, 7], and
    // with none an empty list.
    return this.m_pCheckBoxAni.flatMap(({ checked }, animal) => (checked ? [animal] : []));
  }

  /** Every opening starts with nothing chosen. */
  ShowLayer(show: boolean) {
    if (show) this.tickAll(false);
    this.node.active = show;
  }

  onClickEvent(_sender: unknown, data: string) {
    this.commands[data]?.();
  }

  private tickAll(checked: boolean) {
    for (const box of this.m_pCheckBoxAni) box.checked = checked;
  }
}

export function pickerPrefab() {
  const layer = new AutoCollectionLayer();
  const onClick = (sender: unknown, data: string) => layer.onClickEvent(sender, data);
  const card = (animal: number) => {
    const size = { w: 116, h: 132 };
    // Two rows of six. Animal 0 lies at x = -2.5 × 124 = -310 in the upper row; animal 7 has the
    // remainder 1 and lies at x = -186 in the lower one.
    const place = { x: ((animal % 6) - 2.5) * 124, y: animal < 6 ? 122 : -18 };
    const made = listRow(`CheckBox_${animal}`, { ...size, ...place }, [
      sprite('On', { picture: 'ui/rowChosen', ...size }, [
        sprite('Tick', { picture: 'ui/tick/on', x: 38, y: 46, order: 1 }),
      ]),
      sprite('Off', { picture: 'ui/tick/off', x: 38, y: 46 }),
      sprite('Animal', { picture: animalPicture(animal), x: -4, y: -7, scale: 0.62 }),
    ]);
    return toggleOf(made, { data: 'Check', onChange: onClick, sound: 'button' });
  };
  const key = (data: string, x: number) => ({ data, x, y: -168, onClick, sound: 'button' as const });
  const onClose = () => onClick(layer, 'Close');
  const frame = { w: 800, h: 490, title: '自动敲打', order: 70, active: false, closeName: 'BtnClose', onClose };
  const tree = dialog('AutoCollectionLayer', frame, [
    times(ANIMALS.length, card),
    note('Note', { text: '注：手动打取消自动', y: -108 }),
    button('Button_select_all', { ...key('AllChoose', -230), kind: 'secondary', text: '全选' }),
    button('Button_reset', { ...key('Reset', -30), kind: 'secondary', text: '重置' }),
    button('Button_confirm', { ...key('Sure', 200), w: 240, text: '确定', enabled: false }),
  ]);
  // The boxes are looked up by the names that card() gave them, in the animals' order, on which
  // `chosen` depends.
  return bind(tree, layer, (at) => ({
    m_pCheckBoxAni: times(ANIMALS.length, (animal) => at(`CheckBox_${animal}`, Toggle)),
    confirm: at('Button_confirm', Button),
  }));
}
