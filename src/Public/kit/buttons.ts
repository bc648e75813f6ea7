/** Buttons. Each node carries the engine's `Button`; its words are name/Label and its picture name/Icon. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { playMusic } from '../../base/global/scenes.ts';
import { MSG_PLAY_CLICK_BTN } from '../../base/vocabulary/index.ts';
import {
  Button,
  type ButtonState,
  type Children,
  mix,
  type Node,
  type NodeProps,
  node,
  Sprite,
  sprite,
  type TextProps,
} from '../../engine/index.ts';
import { type Kind, kinds, material, palette, sinking, type } from './palette.ts';
import { PressMotion } from './pressMotion.ts';
import { lineMark, type Mark } from './surfaces.ts';
import { label } from './words.ts';

export interface PressProps extends NodeProps, Partial<Pick<Button, 'onClick' | 'data' | 'enabled'>> {
  /** Sounds when it is tapped, before the handler. "scene" is the running scene's own click, for each game has one. */
  sound?: 'button' | 'click' | 'scene';
  /** Closes something. The browser's "back" presses it too, while a finger could. */
  isExit?: boolean;
}

/** For a function that builds several buttons of one handler. */
export type Press = Pick<PressProps, 'sound' | 'onClick'>;

export interface ButtonProps extends PressProps {
  kind?: Kind;
  text?: string;
  /** Of the words; of the whole for a round button. */
  size?: number;
  /** The path of a picture before the words. */
  icon?: string;
  mark?: Mark;
}

const leastReach = 56;
/** The face's middle lies above the picture's, which includes base and shadow. */
const faceY = 5;

/** What the engine's `Button` and `Toggle` take from the props. */
export function pressMembers({ onClick, data = '', enabled = true, sound, isExit }: PressProps): Partial<Button> {
  const sounding: Button['onClick'] = (...press) => {
    if (sound === 'scene') NotificationCenter.postNotification(MSG_PLAY_CLICK_BTN, 'justclock');
    else if (sound) playMusic(sound);
    onClick?.(...press);
  };
  return { data, enabled, exit: isExit ? data : undefined, onClick: sounding };
}

/** Lets a small control take touches from a little around it. */
export function widenReach(control: Node) {
  const { width, height } = control;
  if (width >= leastReach && height >= leastReach) return control;
  const reach = node('Reach', {
    ...control.middle,
    w: Math.max(width, leastReach),
    h: Math.max(height, leastReach),
  });
  reach.on('touchstart', () => {});
  control.add(reach);
  return control;
}

/** Makes a key of a sprite: its face, with all that is on it, sinks when pressed and turns to stone when disabled. */
function key(made: Node, folder: string, props: ButtonProps) {
  const { kind = 'primary' } = props;
  const onFace = made.children;
  let sunk = 0;
  const sink = (depth: number, picture: string) => {
    for (const child of onFace) child.y -= depth - sunk;
    sunk = depth;
    made.need(Sprite).load(`${folder}/${picture}`);
  };
  const show = (share: number) => {
    const depth = Math.round(share * sinking);
    if (control.enabled) sink(depth, depth ? `pressed${depth}/${kind}` : kind);
    else sink(sinking / 2, 'disabled');
  };
  const motion = made.addComponent(PressMotion, { show });
  const onState = (state: ButtonState) => {
    for (const child of onFace) {
      if (child.name === 'Label' || child.name === 'Mark')
        child.color = (state === 'disabled' ? material.stone : kinds[kind]).ink;
      if (child.name === 'Icon') child.opacity = state === 'disabled' ? 128 : 255;
    }
    motion.follow(state);
  };
  const control = new Button();
  made.addComponent(control, { ...pressMembers(props), onState });
  return widenReach(made);
}

function signOf({ icon, mark }: ButtonProps, size: number) {
  if (icon) return sprite('Icon', { picture: icon, y: faceY, w: size, h: size });
  return mark && lineMark('Mark', { mark, y: faceY, size: size * 0.86 });
}

function wordKey(name: string, folder: string, props: ButtonProps & { size: number }, children: Children) {
  const { text = '', size } = props;
  const words = label('Label', { text, size, y: faceY });
  const sign = signOf(props, size * 1.25);
  if (sign && text) {
    const gap = size * 0.25;
    words.x = (sign.width + gap) / 2;
    // The words may change later, and their width when their font has come.
    words.layout = { arrange: () => (sign.x = -(words.width + gap) / 2) };
    words.layout.arrange();
  }
  return key(sprite(name, props, [sign, words, children]), folder, props);
}

/** 180 x 68 unless set. A screen has one large primary button; the others are secondary, or plain on dark scenes. */
export const button = (name: string, props: ButtonProps = {}, children: Children = []) =>
  wordKey(name, 'ui/button', { w: 180, h: 68, size: type.button, ...props }, children);

/** For rows and corners: 96 x 48 unless set. */
export const smallButton = (name: string, props: ButtonProps = {}, children: Children = []) =>
  wordKey(name, 'ui/small', { w: 96, h: 48, size: type.body, ...props }, children);

/** Shows a `mark` or an `icon`. Plain and 60 across unless set. */
export function roundButton(name: string, { size = 60, ...props }: ButtonProps, children: Children = []) {
  const sign = signOf(props, size * 0.62);
  if (sign) sign.y = (faceY * size) / 60;
  return key(sprite(name, { w: size, h: (size * 70) / 60, ...props }, [sign, children]), 'ui/round', {
    kind: 'plain',
    ...props,
  });
}

/** Makes any node a button that shrinks a little under the finger. `showDisabled` also hears of the first state. */
export function pressableWith(made: Node, props: PressProps, showDisabled: (disabled: boolean) => void) {
  let [factor, written] = [1, made.scaleX];
  const show = (share: number) => {
    // A scale that the screen has set meanwhile, such as in its handler, is the one to come back to.
    if (made.scaleX !== written) factor = 1;
    const next = mix(1, 0.95, share);
    [made.scaleX, made.scaleY] = [(made.scaleX / factor) * next, (made.scaleY / factor) * next];
    [factor, written] = [next, made.scaleX];
  };
  const motion = made.addComponent(PressMotion, { show });
  const onState = (state: ButtonState) => {
    motion.follow(state);
    showDisabled(state === 'disabled');
  };
  made.addComponent(Button, { ...pressMembers(props), onState });
  return widenReach(made);
}

/** Such a button that pales when disabled. */
export function pressable(made: Node, props: PressProps = {}) {
  let pale = false;
  return pressableWith(made, props, (disabled) => {
    if (pale !== disabled) [made.opacity, pale] = [disabled ? 128 : 255, disabled];
  });
}

/** A picture, or only its children within `w` and `h`, that can be pressed. */
export const pictureButton = (name: string, props: PressProps & { picture?: string }, children: Children = []) =>
  pressable(sprite(name, props, children), props);

/** Words that can be pressed. The node is the label itself. */
export const link = (name: string, props: TextProps & PressProps) =>
  pressable(label(name, { color: palette.jade, ...props }), props);
