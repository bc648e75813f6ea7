/** What a simulated host lays over the game. A page paints it; a test reads and presses it. */
import type { ScreenBox } from '../miniGame.ts';

export interface Overlay {
  /** A key belongs to the device itself, such as the back key; a menu is the runtime's, in the upper right corner. */
  kind: 'dialog' | 'toast' | 'button' | 'key' | 'menu';
  title?: string;
  text?: string;
  /** Where a button lies. */
  box?: ScreenBox;
  /** By caption. */
  actions?: Record<string, () => void>;
}

export class Screen {
  readonly overlays: Overlay[] = [];
  /** Set by the page that paints the overlays. */
  onChange: (() => void) | null = null;

  /** The dialog on top. */
  get dialog() {
    return this.overlays.findLast(({ kind }) => kind === 'dialog');
  }

  show(overlay: Overlay) {
    if (!this.overlays.includes(overlay)) this.overlays.push(overlay);
    this.onChange?.();
  }

  hide(overlay: Overlay) {
    if (this.overlays.includes(overlay)) this.overlays.splice(this.overlays.indexOf(overlay), 1);
    this.onChange?.();
  }

  clear() {
    this.overlays.length = 0;
    this.onChange?.();
  }

  /** Shows a dialog with a button for each caption, and gives the answer of the one that is pressed. */
  ask<Answer>(title: string, text: string, answers: Record<string, Answer>): Promise<Answer> {
    return new Promise((resolve) => {
      const pressing = (answer: Answer) => () => {
        this.hide(dialog);
        resolve(answer);
      };
      const actions = Object.fromEntries(
        Object.entries(answers).map(([caption, answer]) => [caption, pressing(answer)]),
      );
      const dialog: Overlay = { kind: 'dialog', title, text, actions };
      this.show(dialog);
    });
  }

  toast(text: string, milliseconds = 2000) {
    const toast: Overlay = { kind: 'toast', text };
    this.show(toast);
    setTimeout(() => this.hide(toast), milliseconds);
  }

  /** Presses the topmost button with this caption. */
  press(caption: string) {
    const action = this.overlays.findLast(({ actions }) => actions?.[caption])?.actions?.[caption];
    if (!action) throw new Error(`the host shows no button "${caption}"`);
    action();
  }
}
