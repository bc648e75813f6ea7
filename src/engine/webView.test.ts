/*
 * Checks when a web view opens, hides and closes its page, first in a browser frame and then in
 * the simulated native hosts. Each test sets `url` on a view whose node starts switched off and
 * turns on as soon as a state other than `loading` is reported. The reported states, the page
 * elements and the host's page then tell what happened.
 */
import { expect, test, vi } from 'vitest';
import { useDevice } from '../../test/fixtures/simulatedHost.ts';
import { pageElements } from '../../test/headless.ts';
import { show, step } from '../../test/stage.ts';
import { simulate } from '../platform/simulated/index.ts';
import { Blocker, node, type PageState, WebView } from './index.ts';

/** A view that is kept out of sight while its page loads. */
function hiddenWhileLoading() {
  const states: PageState[] = [];
  const web = node('web', { w: 400, h: 200, active: false });
  const onState = (state: PageState) => {
    states.push(state);
    web.active = state !== 'loading';
  };
  const onScheme = vi.fn();
  const layer = show(node('layer', {}, [web]));
  return { view: web.addComponent(WebView, { scheme: 'game', onScheme, onState }), layer, states, onScheme };
}

test('only web addresses are opened, and a page closes with its layer even if it was never seen', () => {
  const { view, layer, states } = hiddenWhileLoading();
  view.url = 'https://fair.example/a';
  expect(pageElements.size).toBe(1);
  layer.destroy();
  // The view's node is still off here, but its keeper's schedule runs all the same.
  step();
  expect({ states, elements: pageElements.size }).toEqual({ states: ['loading'], elements: 0 });

  const other = hiddenWhileLoading();
  other.view.url = 'javascript:alert(1)';
  expect({ states: other.states, elements: pageElements.size }).toEqual({ states: ['failed'], elements: 0 });
});

test.each(['android', 'ios'] as const)(
  '%s shows pages itself, makes way for dialogs, tells of failures and hands links over',
  async (kind) => {
    const { device, host: server, pages } = await useDevice();
    const host = await simulate(kind, device);
    const { view, layer, states, onScheme } = hiddenWhileLoading();
    pages.set('/fair', '<p>庙会');
    view.url = `http://${server}/fair`;
    expect({ box: host.page?.box, elements: pageElements.size }).toEqual({ box: undefined, elements: 0 });
    // 400 × 200 in the middle of 960 × 640: 480 - 200 and 320 - 100.
    const place = { left: 280, top: 220, width: 400, height: 200 };
    await expect.poll(() => host.page?.box).toEqual(place);

    const dialog = layer.parent?.add(node('dialog', { w: 960, h: 640 }));
    dialog?.addComponent(Blocker);
    // Covers are looked for in the scheduled `#follow`, so the page gives way only with a step.
    step();
    expect(host.page?.box).toBeUndefined();
    dialog?.destroy();
    step();
    expect(host.page?.box).toEqual(place);

    // Taken by the scheme, so it adds no `loading` to the states; the next address does.
    host.page?.follow('game://pay=5');
    host.page?.follow(`http://${server}/gone`);
    await expect.poll(() => states).toEqual(['loading', 'loaded', 'loading', 'failed']);
    // `failed` has switched the node on, so `onDisable` closes the page in this very call, without
    // a step.
    layer.active = false;
    expect({ heard: onScheme.mock.calls, isClosed: host.page?.closed }).toEqual({
      heard: [['game://pay=5']],
      isClosed: true,
    });
  },
);
