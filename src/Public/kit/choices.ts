/** Ticks, switches, tabs, sliders and bars. */
import {
  type Children,
  type Color,
  type Node,
  type NodeProps,
  node,
  Slider,
  Sprite,
  sprite,
  Toggle,
} from '../../engine/index.ts';
import { type PressProps, pressMembers, widenReach } from './buttons.ts';
import { material, palette, type } from './palette.ts';
import { glass, piece, well } from './surfaces.ts';
import { label } from './words.ts';

export interface ToggleProps extends PressProps, Partial<Pick<Toggle, 'checked' | 'group' | 'onChange'>> {
  text?: string;
  /** Of the words; ink unless set. */
  ink?: Color;
  size?: number;
}

/** Makes a toggle of a node whose child "On" shows while it is ticked, and "Off", if there is one, while it is not. */
export function toggleOf(made: Node, props: ToggleProps) {
  const { checked = false, group, onChange } = props;
  made.addComponent(Toggle, {
    ...pressMembers(props),
    checked,
    group,
    onChange,
    mark: made.child('On'),
    offMark: made.child('Off'),
    onState: (state) => {
      made.opacity = state === 'disabled' ? 128 : 255;
    },
  });
  return made;
}

/** `x` is the middle of the sign; the words follow to the right and take touches too. */
const signed =
  (folder: string, w: number, h: number) =>
  (name: string, props: ToggleProps = {}, children: Children = []) => {
    const { text, ink: color = palette.ink, size = type.body } = props;
    const words = text === undefined ? undefined : label('Label', { text, color, size, x: w / 2 + 10, align: 'left' });
    const width = words ? w + 10 + words.width : w;
    const made = node(name, { ...props, w: width, h: 44, anchor: [w / 2 / width, 0.5] }, [
      sprite('Off', { picture: `ui/${folder}/off`, w, h }),
      sprite('On', { picture: `ui/${folder}/on`, w, h }),
      words,
      children,
    ]);
    return widenReach(toggleOf(made, props));
  };

export const checkbox = signed('tick', 32, 32);
/** Give those that belong together one `group: []`. */
export const radio = signed('radio', 32, 32);
export const onOff = signed('switch', 84, 44);

export interface TabProps extends ToggleProps {
  /** Over a scene rather than on a panel. */
  dark?: boolean;
}

/** Gold when chosen, otherwise only its words. */
export function tab(name: string, props: TabProps, children: Children = []) {
  const { w = 160, h = 60, text, size = type.label, dark } = props;
  const made = node(name, { ...props, w, h }, [
    label('Off', { text, size, color: dark ? palette.celadon : palette.inkSoft }),
    piece('On', { look: 'gold', y: -2, w: w - 10, h: h - 6 }, [
      label('Label', { text, size, y: 4, color: material.gold.ink }),
    ]),
    children,
  ]);
  return toggleOf(made, props);
}

interface TabsProps extends NodeProps, Pick<TabProps, 'dark' | 'size' | 'sound' | 'onChange'> {
  w: number;
  /** Each tab's node name and words. Its data text is its position, from "0". */
  tabs: readonly (readonly [name: string, text: string])[];
  chosen?: number;
  /** One below the other, sharing `h`. */
  upright?: boolean;
}

/** A groove with a group of tabs of equal size. */
export function tabs(name: string, props: TabsProps, children: Children = []) {
  const { w, h = 60, tabs: entries, chosen = 0, upright, dark, size, sound, onChange } = props;
  const shared = { group: [], dark, size, sound, onChange };
  const placeOf = (i: number) => {
    const along = (i + 0.5) / entries.length - 0.5;
    return upright ? { y: -along * h, w, h: h / entries.length } : { x: along * w, w: w / entries.length, h };
  };
  return (dark ? glass : well)(name, { ...props, h }, [
    entries.map(([tabName, text], i) =>
      tab(tabName, { ...shared, ...placeOf(i), text, data: `${i}`, checked: i === chosen }),
    ),
    children,
  ]);
}

interface ProgressProps extends NodeProps {
  w: number;
  /** From 0 to 1. */
  value?: number;
}

/** Set the `fill` of the sprite name/Bar. */
export function progress(name: string, props: ProgressProps, children: Children = []) {
  const { w, h = 22, value = 0 } = props;
  return sprite(name, { picture: 'ui/groove', ...props, h }, [
    sprite('Bar', { picture: 'ui/bar', y: -0.5, w: w - 4, h: h - 5, fillMode: 'bar', fill: value }),
    children,
  ]);
}

/** Carries the engine's `Slider`, which moves name/Handle and fills name/Track/Bar. */
export function slider(name: string, props: ProgressProps & Partial<Pick<Slider, 'onChange'>>) {
  const { w, value = 0, onChange } = props;
  const track = progress('Track', { w, h: 20 });
  const handle = sprite('Handle', { picture: 'ui/knob', w: 42, h: 46 });
  const made = node(name, { h: 56, ...props }, [track, handle]);
  made.addComponent(Slider, { handle, bar: track.child('Bar')?.need(Sprite), onChange }).value = value;
  return made;
}
