/*
 * Plays clips in a Chromium page and judges the sound player by what reaches its output, not by
 * what it says of itself. Two synthetic tones, one low and one high, are packed into a bank and
 * also served as single files, so that each can be told apart by its pitch. `listen` opens the
 * page and hands out `run`, which executes code there without counting as a touch, and `hears`,
 * which polls until both pitches have the wanted strength. Sounds are numbered from 1 in the order
 * in which a page asks for them, and the tests rely on those numbers. Some tests first replace
 * browser classes in the page to act out stricter or faulty devices.
 */
import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { mp3 } from '../../art/sound/mp3.ts';
import { effect, RATE } from '../../art/sound/recipe.ts';
import { packBank } from '../../src/engine/soundBank.ts';
import { openPage } from './harness.ts';
import type {} from './sound.ts';

/** At -20 dB, which is an amplitude of 14 %, and 13 % once encoded. */
function tone(pitch: number, seconds: number, loops = false) {
  return mp3(effect(seconds, (t) => Math.sin(2 * Math.PI * pitch * t)).samples(), RATE, -20, loops);
}
/**
 * The low tone makes 440 × 0.25 = 110 whole turns, so its end meets its start and a loop has no
 * jump. The high one lasts 30 seconds, so that it does not run out while a test listens.
 */
const tones = { low: tone(440, 0.25, true), high: tone(1000, 30) };

async function listen(hasTouch = false) {
  const { page, errors } = await openPage({ path: 'test/browser/sound.html', hasTouch });
  const bank = Buffer.concat(packBank(new Map(Object.entries(tones))));
  await page.route('**/sound/Tones.bank', (route) => route.fulfill({ body: bank }));
  await page.route('**/voice.mp3', (route) => route.fulfill({ body: Buffer.from(tones.high.mp3) }));
  await page.route('**/word.mp3', (route) => route.fulfill({ body: Buffer.from(tones.low.mp3) }));
  // Playwright's own `evaluate` counts as a touch.
  const session = await page.context().newCDPSession(page);
  // The source text of `code` is what gets sent, so it cannot use variables of the test. A promise
  // is awaited in the page, and the result must be plain data, as it comes back by value.
  async function run<Result>(code: () => Result) {
    const call = { expression: `(${code})()`, awaitPromise: true, returnByValue: true };
    const { result, exceptionDetails } = await session.send('Runtime.evaluate', call);
    // The protocol reports an error thrown in the page as part of a normal answer, so it has to be
    // thrown again here.
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description);
    return result.value as Awaited<Result>;
  }
  const hears = (low: number, high: number) =>
    expect.poll(() => run(() => ear.levels(440, 1000)), { interval: 100 }).toEqual([low, high]);
  return { page, errors, run, hears };
}

test('every built clip decodes, is loud enough and does not clip', async () => {
  const { page } = await listen();
  for (const bank of readdirSync('public/sound')) {
    const clips = await page.evaluate((bank) => ear.measure(`sound/${bank}`), bank);
    // An empty bank would pass the next check without a single clip having been looked at.
    expect(clips.length, bank).toBeGreaterThan(0);
    expect(clips.filter(({ seconds, peak }) => seconds < 0.05 || peak < 0.05 || peak > 1)).toEqual([]);
  }
});

test('music waits for the first touch, effects do not; it loops without a seam, and clips overlap', async () => {
  const { page, run, hears } = await listen();
  await run(() => {
    // These four calls take the numbers 1 to 4: low and voice as loops, then high and voice as
    // effects.
    for (const clip of ['sound/Tones/low', '/voice.mp3']) ear.sound.play(clip, true);
    for (const clip of ['sound/Tones/high', '/voice.mp3']) ear.sound.play(clip);
    return new Promise((resolve) => setTimeout(resolve, 1000));
  });
  expect(await run(() => [ear.loudest(), ear.remote()])).toEqual([0, [false, false]]);
  await page.mouse.click(9, 9);
  // Clip 3, an effect asked for before the touch, is dropped and not made up for. The voice is a
  // 1000 Hz tone too, but it plays through an audio element, past the ear's analyser, so `remote`
  // has to tell of it.
  await hears(13, 0);
  await expect.poll(() => run(() => ear.remote())).toEqual([true, false]);

  // A volume of 0.4 turns the 13 percent into 5.2, which is rounded to 5.
  expect(await run(() => ear.sound.play('sound/Tones/high', false, 0.4))).toBe(5);
  await hears(13, 5);
  // Number 3 was dropped and 99 was never given out: neither call may disturb the others.
  await run(() => [ear.sound.pause(1), ear.sound.setVolume(5, 1), ear.sound.stop(3), ear.sound.resume(99)]);
  await hears(0, 13);
  await run(() => [ear.sound.resume(1), ear.sound.setVolume(5, 0)]);
  await hears(13, 0);
  // An effect that comes with the return from another page.
  await run(() => [ear.sound.pauseAll(), ear.sound.resumeAll(), ear.sound.play('sound/Tones/high')]);
  await hears(13, 13);
  await run(() => ear.sound.stopAll());
  await hears(0, 0);
  expect(await run(() => ear.remote())).toEqual([false, false]);
});

test.each([
  ['a tap that slips, and makes no click', 'pointerup'],
  ['a swipe, whose end is no tap, and a tap', 'click'],
])('after %s, voices play where only an element loaded by a tap may, and then none could sound', async (_, tap) => {
  const { page, run } = await listen();
  await page.evaluate((tap) => {
    const { load, play } = HTMLMediaElement.prototype;
    // Acts out a browser that lets an element play only if `load` was called on it during the
    // right kind of event. `globalThis.event` is the event being handled at that moment.
    const loadedByTap = new WeakSet<HTMLMediaElement>();
    HTMLMediaElement.prototype.load = function () {
      if (globalThis.event?.type === tap) loadedByTap.add(this);
      load.call(this);
    };
    HTMLMediaElement.prototype.play = async function () {
      if (!loadedByTap.has(this)) throw new DOMException('No tap', 'NotAllowedError');
      return play.call(this);
    };
    ear.sound.play('/voice.mp3');
  }, tap);
  await page.mouse.click(9, 9);
  // Number 1 was the voice asked for before the tap. Each round uses two numbers, its voice and
  // the refused one beside it, so the voices get 2 and 4, and the word after the loop gets 6.
  for (const id of [2, 4]) {
    expect(await run(() => ear.sound.play('/voice.mp3'))).toBe(id);
    // Index 0 is the first element made, so the one that the tap unlocked must serve again in the
    // second round.
    await expect.poll(() => run(() => ear.remote()[0])).toBe(true);
    // One beside it is refused, and must not take its place.
    await run(() => void ear.sound.play('/voice.mp3'));
    await run(() => ear.sound.stopAll());
    expect(await run(() => ear.playsMedia())).toBe(false);
  }
  expect(await run(() => [ear.sound.play('/word.mp3'), ear.playsMedia()])).toEqual([6, true]);
  // The word lasts a quarter of a second. When it ends by itself, no element may be left that
  // could still sound.
  await expect.poll(() => run(() => ear.playsMedia())).toBe(false);
});

test('the tap that unlocks a phone is heard itself', async () => {
  const { page, run } = await listen(true);
  // The wait is set up before the preload, or a quick response could be missed.
  const loaded = page.waitForResponse('**/Effect.bank');
  await run(() => {
    ear.sound.preload('sound/Effect');
    ear.onClick = 'sound/Effect/button';
  });
  await (await loaded).finished();
  await page.touchscreen.tap(9, 9);
  // `loudest` keeps the highest peak so far, so a short click still counts after it has faded.
  await expect.poll(() => run(() => ear.loudest())).toBeGreaterThan(0.1);
});

test('an output that says that it runs, and is mute, sounds again after another app and after a call', async () => {
  const { page, run, hears } = await listen();
  await run(() => {
    // The state that the context claims to have. While it is undefined, the real state is given.
    let told: AudioContextState | undefined;
    let isCalled = false;
    // The class extends the page's own AudioContext with the analyser, so the ear keeps hearing
    // the output.
    globalThis.AudioContext = class extends AudioContext {
      constructor() {
        super();
        for (const state of ['interrupted', 'running'] as const)
          addEventListener(state, () => {
            isCalled = state === 'interrupted';
            // This goes to the real `suspend`, since the override below would clear `told`. After
            // 'running', the context thus claims to run while its output stands still.
            void super.suspend();
            told = state;
            this.dispatchEvent(new Event('statechange'));
          });
        addEventListener('hangUp', () => (isCalled = false));
      }
      override get state() {
        return told ?? super.state;
      }
      /**
       * Once a state is claimed, this only changes the claim and never starts the real output.
       * Sound returns only after a `suspend` outside a call, which clears the claim, followed by
       * another `resume`.
       */
      override async resume() {
        if (!told) return super.resume();
        const before = told;
        told = isCalled ? 'suspended' : 'running';
        if (told !== before) setTimeout(() => this.dispatchEvent(new Event('statechange')));
        if (!isCalled) return;
        dispatchEvent(new Event('refused'));
        throw new DOMException('Failed to start the audio device', 'InvalidStateError');
      }
      override suspend() {
        if (!isCalled) told = undefined;
        return super.suspend();
      }
    };
    ear.sound.play('sound/Tones/low', true);
  });
  await page.mouse.click(9, 9);
  await hears(13, 0);
  await run(() => {
    ear.sound.pauseAll();
    dispatchEvent(new Event('running'));
    ear.sound.resumeAll();
    ear.sound.play('sound/Tones/high', true);
  });
  await hears(13, 13);
  await run(() => {
    // A call that comes and ends: the context is interrupted, then claims to run again, still
    // mute.
    for (const state of ['interrupted', 'running']) dispatchEvent(new Event(state));
    ear.sound.stop(2);
  });
  await hears(13, 0);
  // Asked for an effect meanwhile, it refuses. That effect never sounds, and the next one does.
  await run(() => {
    dispatchEvent(new Event('interrupted'));
    ear.sound.play('sound/Tones/high');
    return new Promise<void>((resolve) => addEventListener('refused', () => resolve(), { once: true }));
  });
  await run(() => {
    // Hanging up sends no `statechange`, so the player learns of it only by trying again at the
    // next click.
    dispatchEvent(new Event('hangUp'));
    ear.onClick = 'sound/Tones/high';
  });
  await page.mouse.click(9, 9);
  // If the refused effect sounded late, there would be two high tones, and their sum would hardly
  // give 13.
  await hears(13, 13);
});

test('nothing sounds while all is paused, not even at a touch, and a misnamed clip is reported', async () => {
  const { page, errors, run, hears } = await listen();
  // The output is unlocked first, so the silence below is due to the pause and not to a missing
  // touch.
  await page.mouse.click(9, 9);
  await run(() => {
    ear.sound.pauseAll();
    for (const clip of ['sound/Tones/low', 'sound/Tones/lwo']) ear.sound.play(clip, true);
  });
  await expect.poll(() => errors.splice(0).join()).toContain('There is no clip "sound/Tones/lwo"');
  await page.mouse.click(9, 9);
  await run(() => new Promise((resolve) => setTimeout(resolve, 300)));
  expect(await run(() => ear.loudest())).toBe(0);
  await run(() => ear.sound.resumeAll());
  // The loop that was asked for during the pause starts now.
  await hears(13, 0);
});
