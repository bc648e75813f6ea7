/** Paints a simulated host's dialogs, toasts, buttons and keys over the page. */
import type { Overlay, Screen } from './screen.ts';

/**
 * The layer spans the whole page but lets pointer events through, so the game beneath stays
 * playable. Buttons take the events back for themselves, and a dialog takes them over its full
 * backdrop, which blocks the game until the dialog is gone.
 */
const STYLE = `
.host { position: fixed; inset: 0; z-index: 1000; pointer-events: none; color: #1c1c1e;
  font: 500 15px/1.5 "Noto Sans SC", system-ui, sans-serif }
.host button { pointer-events: auto; border: 0; background: none; color: inherit; font: inherit; cursor: pointer }
.host > div { position: absolute }
.host-dialog { inset: 0; display: grid; place-items: center; background: #0008; pointer-events: auto }
.host-dialog section { width: min(340px, 86vw); padding: 20px 22px 10px; border-radius: 16px; background: #fff;
  box-shadow: 0 12px 40px #0006 }
.host h2 { margin: 0 0 8px; font-size: 18px }
.host p { margin: 0; max-height: 50vh; overflow: auto; white-space: pre-wrap; overflow-wrap: anywhere }
.host-dialog nav { margin: 12px -12px 0; text-align: right; color: #0b7a5a }
.host-dialog button { padding: 10px 14px; font-weight: 700 }
.host-toast { left: 50%; bottom: 14%; translate: -50%; padding: 8px 18px; border-radius: 20px; background: #000c;
  color: #fff }
.host-button button { position: absolute; inset: 0; width: 100%; color: transparent; border-radius: 12px }
.host-button button:hover { background: #fff3 }
.host-key { left: 0; top: 46%; translate: 0 -50%; border-radius: 0 8px 8px 0; background: #0008; color: #fff;
  font-size: 11px; line-height: 1.15 }
.host-key button { width: 18px; padding: 6px 0 }
.host-menu { top: 6px; right: 6px; border-radius: 16px; background: #000a; color: #fff; font-size: 11px }
.host-menu button { height: 32px; padding: 0 6px }`;

/**
 * Strings are appended as text nodes, so captions and messages are never parsed as markup.
 */
function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, ...children: (Node | string)[]) {
  const made = document.createElement(tag);
  made.append(...children);
  return made;
}

/**
 * Builds the element for one overlay once, from the values it has at that moment. The class name
 * is made from the kind, so a toast becomes `host-toast` and picks up its rules in `STYLE`.
 */
function painted({ kind, title, text, box, actions = {} }: Overlay) {
  const buttons = Object.entries(actions).map(([caption, action]) => {
    const button = element('button', caption);
    button.addEventListener('click', () => action());
    return button;
  });
  // A missing title or text becomes an empty string, which leaves no empty heading or paragraph
  // behind.
  const words = [title ? element('h2', title) : '', text ? element('p', text) : ''];
  const whole = element('div', element('section', ...words, element('nav', ...buttons)));
  whole.className = `host-${kind}`;
  if (kind === 'dialog') whole.role = 'dialog';
  // The box is in CSS pixels from the corner of the layer, as each overlay is positioned
  // absolutely in it. The transparent button inside then fills the box.
  if (box) whole.style.cssText = `left:${box.left}px;top:${box.top}px;width:${box.width}px;height:${box.height}px`;
  return whole;
}

export function paint(screen: Screen) {
  const layer = Object.assign(element('div'), { className: 'host' });
  document.body.append(element('style', STYLE), layer);
  // An overlay keeps its element, so that a toast that ends does not take a button from under a finger.
  const elements = new Map<Overlay, HTMLElement>();
  // Brings the page in line with the list by object identity: an overlay changed in place while it
  // is shown is not painted again.
  screen.onChange = () => {
    for (const [overlay, shown] of elements) {
      if (screen.overlays.includes(overlay)) continue;
      shown.remove();
      elements.delete(overlay);
    }
    // New elements go at the end, as new overlays do in the list, so a later one lies over an
    // earlier one of the same stacking level.
    for (const overlay of screen.overlays) {
      if (!elements.has(overlay)) elements.set(overlay, layer.appendChild(painted(overlay)));
    }
  };
}
