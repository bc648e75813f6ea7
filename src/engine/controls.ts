/** What a finger presses and slides: blockers, buttons, toggles, sliders. They bring no look of their own. */
import { Component } from './component.ts';
import { hasJustChanged, meaningOf, noteClick } from './doubleTap.ts';
import { type NodeEvent, type NodeTouch, touchTypes } from './events.ts';
import type { Node } from './node.ts';
import { clamp } from './numbers.ts';
import { type PictureSource, Sprite } from './sprite.ts';
import { focus } from './touch.ts';
import { guarded } from './world.ts';

const swallow = (event: NodeEvent) => event.stop();

/** Takes the touches on its node, so that nothing behind or around it gets them. Add and remove it at any time. */
export class Blocker extends Component {
  override onAttach() {
    for (const type of touchTypes) this.node.on(type, swallow, this);
  }
}

export type ButtonState = 'normal' | 'hover' | 'pressed' | 'disabled';

export class Button extends Blocker {
  /** Handed to the handler, so that many buttons can share one. */
  data = '';
  /** Runs inside the browser's own input event, so it may open a window or write the clipboard. */
  onClick: ((button: Button, data: string) => void) | undefined;
  /** A state without a picture shows the normal one. */
  pictures: Partial<Record<ButtonState, PictureSource>> = {};
  /** Shows the pictures; unless set, the node's own sprite. */
  face: Sprite | undefined;
  /** Its data when the browser's "back" presses it. Only a way out has it. */
  exit: string | undefined;
  /** For the rest of the look. It hears of the first state too. */
  onState: ((state: ButtonState) => void) | undefined;
  #enabled = true;
  #pressed = false;
  /** What the finger has come down on; nothing where it meant something that had gone. */
  #meant: number | undefined;
  #hovered = false;
  #shown: ButtonState | undefined;

  /** A disabled button does nothing, but lets no touch through either. */
  get enabled() {
    return this.#enabled;
  }
  set enabled(value) {
    this.#enabled = value;
    if (this.#shown) this.#show();
  }

  get state(): ButtonState {
    if (!this.#enabled) return 'disabled';
    if (this.#pressed) return 'pressed';
    return this.#hovered ? 'hover' : 'normal';
  }

  override onAttach() {
    super.onAttach();
    const { node } = this;
    node.on('touchstart', this.#begin, this);
    node.on('touchmove', ({ target, detail }) => this.#press(target.hits(detail)), this);
    node.on('touchcancel', () => this.#press(false), this);
    node.on('touchend', this.#release, this);
    node.on('hoverstart', ({ target }) => this.#hover(target === node), this);
    node.on('hoverend', () => this.#hover(false), this);
    this.#show();
  }

  override onDisable() {
    this.#hover(false);
  }

  /** Changes some of the pictures, also the one shown now. */
  setPictures(changes: Button['pictures']) {
    this.pictures = { ...this.pictures, ...changes };
    const picture = this.pictures[this.state] ?? this.pictures.normal;
    // They may come from outside, and one that fails only leaves the old picture.
    if (picture) (this.face ?? this.node.need(Sprite)).load(picture, () => {});
  }

  protected tapped() {
    this.onClick?.(this, this.data);
  }

  #begin() {
    this.#meant = hasJustChanged(this.node) ? undefined : meaningOf(this.node);
    this.#press(true);
  }

  #release({ target, detail }: NodeTouch) {
    this.#press(false);
    if (!this.#enabled || this.#isMissed) return;
    noteClick(target, detail);
    this.tapped();
  }

  get #isMissed() {
    return this.#meant !== meaningOf(this.node);
  }

  #press(pressed: boolean) {
    this.#pressed = pressed && !this.#isMissed;
    this.#show();
  }

  #hover(hovered: boolean) {
    this.#hovered = hovered;
    this.#show();
  }

  #show() {
    const { state, pictures } = this;
    if (state === this.#shown) return;
    const before = this.#shown && (pictures[this.#shown] ?? pictures.normal);
    const picture = pictures[state] ?? pictures.normal;
    this.#shown = state;
    if (picture && picture !== before) (this.face ?? this.node.need(Sprite)).load(picture);
    this.onState?.(state);
  }
}

export class Toggle extends Button {
  /** Fires when the state has changed, by a tap or from code. The rest of the group is off by then, silently. */
  onChange: ((toggle: Toggle, data: string) => void) | undefined;
  /** Shown while ticked. It follows every change of the state, and can be switched apart from it. */
  mark: Node | undefined;
  /** Shown while not ticked. */
  offMark: Node | undefined;
  /** A list that the toggles of a group share; each enters itself. One of them at most is ticked. */
  group: Toggle[] | undefined;
  #checked = false;
  #attached = false;

  get checked() {
    return this.#checked;
  }
  set checked(value) {
    if (value === this.#checked || this.destroyed) return;
    this.setSilently(value);
    if (this.#attached) guarded(this.onChange, undefined, this, this.data);
  }

  /** Changes the state, and the group, without an event: for restoring stored choices. */
  setSilently(checked: boolean) {
    if (this.destroyed) return;
    this.#checked = checked;
    if (this.mark) this.mark.active = checked;
    if (this.offMark) this.offMark.active = !checked;
    if (!checked) return;
    for (const other of this.group ?? []) if (other !== this && other.checked) other.setSilently(false);
  }

  override onAttach() {
    super.onAttach();
    this.group?.push(this);
    this.setSilently(this.#checked);
    this.#attached = true;
  }

  /** Tapping the ticked one of a group does nothing. */
  protected override tapped() {
    if (this.group && this.#checked) return;
    this.checked = !this.#checked;
    super.tapped();
  }
}

/** A value from 0 to 1 along the width of its node. It keeps its touches, also inside a scroll view. */
export class Slider extends Blocker {
  /** A child that is moved to the value. */
  handle: Node | undefined;
  /** A sprite that is filled up to the value. */
  bar: Sprite | undefined;
  /** Fires for the user only, never when the value is set from code. */
  onChange: ((value: number, slider: Slider) => void) | undefined;
  #value = 0;

  get value() {
    return this.#value;
  }
  set value(value) {
    const { x, width } = this.node.rect;
    this.#value = clamp(value);
    if (this.handle) this.handle.x = x + width * this.#value;
    if (this.bar) this.bar.fill = this.#value;
  }

  override onAttach() {
    super.onAttach();
    this.node.on('touchstart', this.#slide, this);
    this.node.on('touchmove', this.#slide, this);
    // At either end half the handle lies outside the node.
    this.handle?.on('touchstart', this.#slide, this);
    this.value = this.#value;
  }

  #slide({ detail: touch }: NodeTouch) {
    // At once, for what is still being written may stand for the same value, and would overrule this one.
    focus.release?.();
    const { x, width } = this.node.rect;
    const before = this.#value;
    touch.kept = true;
    this.value = (this.node.toLocal(touch).x - x) / width;
    if (this.#value !== before) this.onChange?.(this.#value, this);
  }
}
