/** A real capture in Chromium: from a microphone that hears a tone, through the store, to a second window. */
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createWavFile } from '../../src/Public/voice/wav.ts';
import { removeFolder } from '../../tools/files.ts';
import { lingerIn } from './enterRoom.ts';
import { openPage, type Player } from './harness.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_BOTS: '0' }));

/**
 * The pitch has to be a multiple of 20, as `pitchOf` tries no others: 440 is its step 22.
 */
const [RATE, PITCH] = [44_100, 440];
const FAKE_DEVICE = '--use-fake-device-for-media-stream';

declare global {
  var tracks: MediaStreamTrack[];
  var blocksHeard: number;
  var played: HTMLMediaElement[];
}

/** Runs in the page. */
function watchMedia() {
  Object.assign(globalThis, { tracks: [], played: [], blocksHeard: 0 });
  // Bound, because the browser refuses this method when it is called without its object.
  const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
  navigator.mediaDevices.getUserMedia = async (wish) => {
    const stream = await open(wish);
    tracks.push(...stream.getTracks());
    return stream;
  };
  // The base class is looked up before the assignment takes place, so this extends the browser's
  // own class and not itself.
  globalThis.AudioWorkletNode = class extends AudioWorkletNode {
    constructor(...args: ConstructorParameters<typeof AudioWorkletNode>) {
      super(...args);
      // Adding a listener does not start a port, so blocks are counted only once the page itself
      // listens. Each message counts as one block.
      this.port.addEventListener('message', () => blocksHeard++);
    }
  };
  // As Safari may begin one that no tap has made.
  globalThis.AudioContext = class extends AudioContext {
    constructor(options?: AudioContextOptions) {
      super(options);
      void this.suspend();
    }
  };
  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function () {
    // Kept here because an element that plays need not be in the document, where the test could
    // look for it.
    played.push(this);
    return play.call(this);
  };
}

function toneFile() {
  const folder = mkdtempSync(join(tmpdir(), 'tone-'));
  onTestFinished(() => removeFolder(folder));
  // `i >> 1` gives each pair of samples, left and right, the same moment, so 88,200 samples make
  // one second. That holds 440 whole waves, and Chromium can repeat the file without a jump in the
  // tone.
  const samples = Float32Array.from(
    { length: 2 * RATE },
    (_, i) => Math.sin((2 * Math.PI * PITCH * (i >> 1)) / RATE) / 2,
  );
  writeFileSync(join(folder, 'tone.wav'), createWavFile(samples));
  return join(folder, 'tone.wav');
}

/** The frequency, in steps of 20 Hz, that is strongest in the left channel. */
function pitchOf(wav: Buffer) {
  const strength = (pitch: number) => {
    let sum = 0;
    // Goes by pieces of 2205 frames, a twentieth of a second, in which every multiple of 20 Hz has
    // whole waves, so that a pure tone counts for its own step alone. A frame has 4 bytes after a
    // header of 44, and an unfinished last piece is left out.
    for (let start = 0; 44 + 4 * (start + 2205) <= wav.length; start += 2205) {
      let [real, imaginary] = [0, 0];
      for (let i = start; i < start + 2205; i++) {
        real += wav.readInt16LE(44 + 4 * i) * Math.cos((2 * Math.PI * pitch * i) / RATE);
        imaginary += wav.readInt16LE(44 + 4 * i) * Math.sin((2 * Math.PI * pitch * i) / RATE);
      }
      // Adds up lengths and not the sums themselves, so pieces that are out of step with each
      // other, as after a gap, do not cancel out.
      sum += Math.hypot(real, imaginary);
    }
    return sum;
  };
  // Tries 0 to 980 Hz. Silence gives 0, the first of equal strengths.
  const strengths = Array.from({ length: 50 }, (_, step) => strength(20 * step));
  return 20 * strengths.indexOf(Math.max(...strengths));
}

const sitDown = async (account: string, args?: string[]) =>
  lingerIn(await logOn(await openPage({ args, prepare: (page) => page.addInitScript(watchMedia) }), account));

/**
 * Leaves the button down, and the caller has to let it go.
 */
async function hold({ page }: Player, { x, y }: { x: number; y: number }) {
  await page.mouse.move(x, y);
  await page.mouse.down();
}

test('two seconds of a tone reach the other window, quiet voices would be raised, and the microphone closes', async () => {
  const [speaker, listener] = await Promise.all([
    sitDown('player1', [
      FAKE_DEVICE,
      '--use-fake-ui-for-media-stream',
      `--use-file-for-fake-audio-capture=${toneFile()}`,
    ]),
    sitDown('player2'),
  ]);
  await listener.reads('竹林小侠');
  await listener.tap('ChatBtn');
  await listener.tap('CheckBoxChat');
  await hold(speaker, await speaker.spot('VoiceBtn'));
  await speaker.sees('Image_wait_1');
  // Counts 4096 frames to a block, so 21 blocks are 1.95 seconds and the wait ends at 22, with
  // 2.04.
  const heard = () => speaker.page.evaluate(() => (blocksHeard * 4096) / 44_100);
  const held = await waitFor('two seconds of sound', heard, (seconds) => seconds >= 2);
  await speaker.page.mouse.up();

  await listener.seesAny('ChatNode0/Bubble/Body/Voice', 'ChatNode2/Bubble/Body/Voice');
  await listener.shot('voice-heard');
  await listener.tap('content/ChatNode2/Voice');
  // Gives an empty address until an element has really moved on in its sound, for a call of `play`
  // alone proves nothing.
  const address = await waitFor('the message to play', () =>
    listener.page.evaluate(() => played.find(({ currentTime }) => currentTime > 0)?.src ?? ''),
  );
  const wav = Buffer.from(await (await fetch(address)).arrayBuffer());
  const seconds = (wav.length - 44) / 4 / RATE;
  // The message is at least as long as what was heard before the button was let go, and no longer
  // than all that the microphone gave.
  expect([seconds >= held, seconds <= (await heard()), pitchOf(wav)]).toEqual([true, true, PITCH]);
  const trackStates = () => tracks.map((track) => [track.getSettings().autoGainControl, track.readyState]);
  // A single track, which has ended: a microphone left open would still be 'live'.
  expect(await speaker.page.evaluate(trackStates)).toEqual([[true, 'ended']]);
});

test('after a refusal the next press tells why', async () => {
  const player = await sitDown('collector', [FAKE_DEVICE, '--use-fake-ui-for-media-stream=deny']);
  const button = await player.spot('VoiceBtn');
  // The first press only meets the refusal. It has to be let go before the second, which brings
  // the text.
  await hold(player, button);
  await player.sees('Image_wait_0');
  await player.page.mouse.up();
  await hold(player, button);
  await player.reads('已拒绝麦克风请求', 'TipNode');
});
