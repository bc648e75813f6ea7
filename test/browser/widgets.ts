/** A page of the engine's bare widgets, for what only a browser can show of them. */
import * as engine from '../../src/engine/index.ts';
import { startEngine } from '../../src/engine/page.ts';
import { openForTests } from '../../src/engine/probe.ts';
import { startPlatform } from '../../src/platform/start.ts';

const { Button, bind, canvas, capture, EditBox, Label, node, Sprite, scroll, solid, sprite, text, times } = engine;

function build() {
  const heard = text('heard', { y: 280 }).need(Label);
  const note = (what: string) => {
    heard.text += `${what};`;
  };
  const row = (i: number) =>
    bind(solid(`row${i}`, { w: 200, h: 50, color: '#C97A12' }, [text('name', { text: `第${i}行` })]), Button, {
      onClick: () => note(`row${i}`),
    });
  const field = solid('field', { x: 150, y: 150, w: 240, h: 50, scale: 1.2, color: '#F4E8CF' }, [
    node('inside', { w: 220, h: 40 }, [text('text', { x: -110, align: 'left', color: '#3A2A20' })]),
  ]);
  const card = solid('card', { x: 100, y: -150, w: 80, h: 80, color: '#FF0000' }, [
    solid('top', { y: 20, w: 80, h: 40, color: '#0000FF' }),
  ]);
  // The tint changes neither red nor blue.
  const copy = sprite('copy', { x: 250, y: -150, color: '#FF00FF', fillMode: 'sector', fill: 0.75 });
  const takeCopy = () => {
    copy.need(Sprite).frame = capture(card).frame;
  };
  // It shows the address in the page's fragment, once that has loaded.
  const web = node('web', { x: 200, w: 300, h: 120, active: false });
  const view = web.addComponent(engine.WebView, { scheme: 'game', onScheme: note });
  view.onState = (state) => {
    note(state);
    web.active = state !== 'loading';
  };
  addEventListener('hashchange', () => (view.url = location.hash.slice(1)));
  return canvas([
    web,
    heard.node,
    scroll('list', { x: -250, w: 200, h: 300, gap: 8 }, times(40, row)),
    bind(field, EditBox, (at) => ({
      label: at('text', Label),
      ground: '#F4E8CF',
      maxLength: 4,
      onChanged: note,
      onReturn: () => note('enter'),
    })),
    bind(card, Button, { onClick: takeCopy }),
    copy,
    text('terms', { x: 420, y: -320, anchor: [0.5, 0], size: 40, lineHeight: 40, text: `${'条\n'.repeat(999)}■` }),
  ]);
}

await Promise.all([startEngine('#000000'), engine.loadFonts(), startPlatform()]);
openForTests();
/** Scenes that list no sheet, and show a coin at a tap before the next tap leads on. */
const bare = (next: string) => async () => ({
  build() {
    const coin = sprite('coin', { picture: 'ui/coin', scale: 4, active: false });
    const onClick = () => {
      if (coin.active) engine.loadScene(next);
      coin.active = true;
    };
    return canvas([coin, bind(node('on', { w: 200, h: 200 }), Button, { onClick })]);
  },
});

engine.registerScenes({ Widgets: async () => ({ build }), Here: bare('There'), There: bare('Here') });
engine.loadScene(new URLSearchParams(location.search).get('scene') ?? 'Widgets');
