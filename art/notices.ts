/** The licence texts that the fonts and icons in a build ask to have carried along. */
import { read, write } from './files.ts';

const FONTS = { 'Noto Sans SC': 'noto-sans-sc', 'Noto Serif SC': 'noto-serif-sc', 'ZCOOL KuaiLe': 'zcool-kuaile' };

/** The icon package names its licence without giving the text, which is the same in every MIT licence. */
function iconNotice() {
  const mit = String(read('node_modules/pixi.js/LICENSE'));
  return `MIT License\n\nCopyright (c) Microsoft Corporation.\n\n${mit.slice(mit.indexOf('Permission is hereby granted'))}`;
}

export function writeNotices() {
  const fonts = Object.entries(FONTS).map(
    ([name, folder]) => `## ${name}\n\n${read(`node_modules/@expo-google-fonts/${folder}/LICENSE_FONT`)}`,
  );
  write('public/licences/art.md', ['# Fonts and icons', ...fonts, `## Fluent Emoji\n\n${iconNotice()}`].join('\n\n'));
}
