/** The local server's web pages: plain HTML in the game's own look. */
import { material, palette } from '../src/Public/kit/palette.ts';

const { gold, jade } = material;

/**
 * The heading's negative margin lifts it 28px over the card's edge, and the card's own top margin
 * leaves room for that, also in the rules for low screens. The `66` behind the night colour is its
 * opacity, so that colour must be a six-digit hex one. The last entry of a list is drawn large,
 * and a pressed button sinks by 4px as it loses its shadow.
 */
const STYLE = `
* { box-sizing: border-box }
body { margin: 0; min-height: 100vh; display: grid; grid-template-rows: auto 1fr; color: ${palette.ink};
  background: linear-gradient(${palette.jadeDeep}, ${palette.jade}); font: 500 18px/1.5 "Noto Sans SC", system-ui, sans-serif }
header { padding: 12px; text-align: center; font-weight: 700; color: ${gold.ink}; background: ${gold.face} }
main { place-self: center; width: min(440px, 92vw); margin: 48px 0 24px; padding: 0 32px 32px; border-radius: 28px;
  background: ${palette.ivory}; box-shadow: 0 6px ${palette.sand}, 0 14px ${palette.night}66; text-align: center }
h1 { width: 240px; margin: -28px auto 28px; padding: 8px; border-radius: 20px; font-size: 26px; letter-spacing: 2px;
  color: ${palette.ivory}; background: ${palette.lacquer}; box-shadow: 0 5px ${palette.wine} }
dl { display: grid; grid-template-columns: auto 1fr; gap: 12px 20px; align-items: center; margin: 0 0 24px;
  padding: 20px 24px; border-radius: 20px; background: ${palette.cream} }
dt, p { margin: 0; color: ${palette.inkSoft} }
dd { margin: 0; text-align: right; font-weight: 700; overflow-wrap: anywhere }
dd:last-child { font-size: 32px; color: ${palette.lacquer} }
form { display: flex; gap: 16px }
button { flex: 1; padding: 12px; border: 0; border-radius: 18px; font: inherit; font-size: 22px; font-weight: 700;
  cursor: pointer; color: ${jade.ink}; background: ${jade.face}; box-shadow: 0 5px ${jade.base} }
button[value=pay] { color: ${gold.ink}; background: ${gold.face}; box-shadow: 0 5px ${gold.base} }
button:active { translate: 0 4px; box-shadow: none }
@media (max-height: 480px) { header { padding: 4px } main { margin: 40px 0 20px; padding-bottom: 24px }
  h1, dl { margin-bottom: 16px } dl { gap: 4px 20px; padding: 12px 24px } }`;

/** The game's own fonts, for a machine that has no Chinese one. The page works without them. */
const FONTS = `
for (const { family, file, weight, unicodeRange } of await (await fetch('/fonts/fonts.json')).json())
  document.fonts.add(new FontFace(family, 'url(/fonts/' + file + ')', { weight, unicodeRange }));`;

/**
 * Turns `a<b&c` into `a&#60;b&#38;c`. It all happens in one pass, so the `&` of a new reference is
 * not replaced again. With both quotes covered, the result also fits into an attribute. `htmlPage`
 * inserts its texts as they are, so callers must do this first.
 */
export const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

interface Page {
  /**
   * Used for the tab as well as the heading. The tab understands character references but would
   * show tags as text.
   */
  title: string;
  /** The line along the top. */
  notice: string;
  /** Markup, as are title and notice. */
  content: string;
  /**
   * Follows the shared rules, and so wins over those of equal weight.
   */
  style?: string;
  status?: number;
}

export function htmlPage({ title, notice, content, style = '', status = 200 }: Page) {
  // The empty icon saves the browser a request for one. The fonts need a module script, since they
  // use `await` at the top level; if loading them fails, the page is already there.
  const html = `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="only light"><link rel="icon" href="data:,">
<title>${title}</title><style>${STYLE}${style}</style><script type="module">${FONTS}</script>
<header>${notice}</header>
<main><h1>${title}</h1>${content}</main></html>`;
  return new Response(html, {
    status,
    headers: { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-store' },
  });
}
