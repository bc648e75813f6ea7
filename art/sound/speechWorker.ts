/** Speaks Mandarin. The synthesiser is GPL: a build tool only, never part of the page. */
import createEspeak from '@echogarden/espeak-ng-emscripten';
import { write } from '../files.ts';
import { serve } from '../workers.ts';
import { mp3 } from './mp3.ts';
import type { Speech } from './recipe.ts';

const { eSpeakNGWorker } = await createEspeak();
const mouth = new eSpeakNGWorker();
const voices = { man: ['cmn+m3', 55], woman: ['cmn+f2', 50] } as const;

/** Words that it takes for others, with the pinyin of the syllable that it would misread. */
const READINGS = { 巴杠: 'ba1杠', 巴适: 'ba1适', 花都谢: '花dou1谢', 能干瞪眼: '能gan1瞪眼' };

serve(({ who, text: written, file }: Speech & { file: string }) => {
  const [voice, pitch] = voices[who];
  const text = Object.entries(READINGS).reduce((line, [words, reading]) => line.replace(words, reading), written);
  mouth.set_voice(voice);
  mouth.set_pitch(pitch);
  mouth.set_range(80); // wide, so that the tones are clear
  mouth.set_rate(165);
  if (mouth.synthesize_ipa(text).ipa.includes('(en)')) throw new Error(`"${text}" is read as English: reword it`);
  const heard: number[] = [];
  mouth.synthesize(text, (audio) => {
    if (audio) for (const value of new Int16Array(audio.slice(0))) heard.push(value / 32768);
  });
  write(file, mp3(Float32Array.from(heard), 22050, -18).mp3);
});
