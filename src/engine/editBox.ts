/** A text field: drawn by a label, and a real input element while it is edited, for input methods and keyboards. */
import { Blocker } from './controls.ts';
import type { Label } from './label.ts';
import type { Node } from './node.ts';
import { isCovered, layOver } from './overlay.ts';
import { cssFont } from './textStyle.ts';
import { focus } from './touch.ts';
import { guarded } from './world.ts';

/** So long a keyboard takes to go. */
const KEYBOARD_MS = 300;

/** A phone may leave the page pushed up, and taps miss by as much. */
const scrollBack = () => focus.release || scrollTo(0, 0);

type Handler = ((text: string, box: EditBox) => void) | undefined;

/** Its handlers fire for the user only, never when the text is set from code. */
export class EditBox extends Blocker {
  /** Draws the text and lends the input its look. The input covers the label's parent. */
  label!: Label;
  /** Shown while the box is empty and not edited. */
  placeholder: Node | undefined;
  /** In signs. */
  maxLength = Infinity;
  /** What is typed; "digits" takes nothing else. The keyboard neither capitalises nor corrects an "account". */
  kind: 'text' | 'account' | 'password' | 'digits' | 'lines' = 'text';
  /** The colour that the text lies on. A browser that darkens pages against their wish then darkens both. */
  ground = 'none';
  onBegan: Handler;
  onChanged: Handler;
  onEnded: Handler;
  /** The enter key, after `onEnded`. */
  onReturn: Handler;
  /** Where the tab key leads, and where it leads with the shift key. */
  next: EditBox | undefined;
  previous: EditBox | undefined;
  #text = '';
  /** As code has last set it. */
  #given = '';
  #enabled = true;
  #input: HTMLInputElement | HTMLTextAreaElement | undefined;

  get text() {
    return this.#text;
  }
  set text(value) {
    if (this.destroyed) return;
    this.#text = this.#given = value;
    if (this.#input) this.#input.value = value;
    this.#show();
  }

  /** The player has written something else since the text was set. */
  get isEdited() {
    return (this.#input?.value ?? this.#text) !== this.#given;
  }

  /** Sets the text by an answer that may come late: what the player has written meanwhile stays, and is an edit. */
  fill(text: string) {
    if (this.isEdited) this.#given = text;
    else this.text = text;
  }

  get enabled() {
    return this.#enabled;
  }
  set enabled(value) {
    this.#enabled = value;
    if (!value) this.endEditing();
  }

  get editing() {
    return !!this.#input;
  }

  override onAttach() {
    super.onAttach();
    this.node.on('touchend', this.beginEditing, this);
    this.#show();
  }

  override update() {
    // The input lies above the whole canvas. It would show through a dialog, and take keys behind it.
    if (this.#input && isCovered(this.node)) this.endEditing();
    this.#follow();
  }

  override onDisable() {
    this.endEditing();
  }

  /** A phone shows its keyboard only if this is called inside the player's own touch. */
  beginEditing() {
    if (this.#input) return this.#focusAnew(this.#input);
    if (!this.#enabled || !this.node.activeInTree) return;
    focus.release?.();
    Object.assign(focus, { node: this.node, release: () => this.endEditing() });
    this.#input = this.#makeInput();
    this.#follow();
    this.#show();
    document.body.append(this.#formAround(this.#input));
    this.#input.focus();
    guarded(this.onBegan, undefined, this.#text, this);
  }

  /** Once Android's back key has hidden the keyboard, only a new focus brings it back. */
  #focusAnew(input: HTMLInputElement | HTMLTextAreaElement) {
    // Or the blur would end the editing.
    this.#input = undefined;
    input.blur();
    this.#input = input;
    input.focus();
    this.#take(input);
  }

  endEditing() {
    const input = this.#input;
    if (!input) return;
    this.#input = undefined;
    Object.assign(focus, { node: undefined, release: undefined });
    // Not at its blur, for Safari tells none of a field that is removed.
    setTimeout(scrollBack, KEYBOARD_MS);
    this.#take(input);
    input.form?.remove();
    this.#show();
    guarded(this.onEnded, undefined, this.#text, this);
  }

  #follow() {
    if (this.#input) layOver(this.#input, this.label.node.parent ?? this.node);
  }

  #makeInput() {
    const { style, color } = this.label;
    const input = document.createElement(this.kind === 'lines' ? 'textarea' : 'input');
    if (this.kind === 'password') input.setAttribute('type', 'password');
    if (this.kind === 'digits') input.inputMode = 'numeric';
    if (this.kind === 'account') for (const help of ['capitalize', 'correct']) input.setAttribute(`auto${help}`, 'off');
    Object.assign(input, { value: this.#text, autocomplete: 'off', spellcheck: false });
    input.style.cssText = `padding:0;border:0;outline:0;resize:none;background:${this.ground};color:${color};
      font:${cssFont(style)};text-align:${style.align}`;
    const element: HTMLElement = input;
    const typed = () => input === this.#input && this.#take(input);
    element.addEventListener('input', (event) => {
      const { isComposing, inputType } = event as InputEvent;
      // Safari before 16.4 tells it by the type alone.
      if (!(isComposing ?? inputType === 'insertCompositionText')) typed();
    });
    element.addEventListener('compositionend', typed);
    // The field of a window that the player turns away from stays the active one.
    element.addEventListener('blur', () => {
      if (input === this.#input && document.activeElement !== input) this.endEditing();
    });
    element.addEventListener('keydown', (event) => {
      const neighbour = event.shiftKey ? this.previous : this.next;
      if (event.key !== 'Tab' || !neighbour) return;
      event.preventDefault();
      neighbour.beginEditing();
    });
    return input;
  }

  /** Its `submit` is the enter key, whichever way a keyboard sends it, but never one that an input method has used. */
  #formAround(input: HTMLElement) {
    const form = document.createElement('form');
    // Password managers submit without an event, which would load the page anew.
    form.method = 'dialog';
    form.append(input);
    form.addEventListener('submit', (event) => {
      // For browsers that do not know the method.
      event.preventDefault();
      this.endEditing();
      guarded(this.onReturn, undefined, this.#text, this);
    });
    return form;
  }

  #take(input: { value: string }) {
    if (input.value === this.#text) return;
    // An iPhone parts the letters of a composition by thin spaces, and leaves them there when it is given up.
    const written = input.value.replace(/\u2006/g, '');
    const allowed = this.kind === 'digits' ? written.normalize('NFKC').replace(/^\D*\+86|\D/g, '') : written;
    const text = [...allowed].slice(0, this.maxLength).join('');
    if (text !== input.value) input.value = text;
    if (text === this.#text) return;
    this.#text = text;
    guarded(this.onChanged, undefined, text, this);
  }

  #show() {
    if (!this.label) return;
    this.label.text = this.kind === 'password' ? '●'.repeat([...this.#text].length) : this.#text;
    this.label.node.active = !this.#input;
    if (this.placeholder) this.placeholder.active = !this.#input && !this.#text;
  }
}
