/** The list of activities in two versions, with its posters and pages. */
import { activityPage } from '../activities/page.ts';
import { servedPicture } from '../builtArt.ts';
import { granted, type Service } from '../service.ts';

const FOLDER = '/activities/';
const SLOW_SECONDS = 15;

/** `poster` is the picture that is served under the activity's own `name`. */
const activity = (index: number, name: string, title: string, url: string, poster = name) => ({
  poster,
  entry: { id: 100 + index, index, title, img: `${FOLDER}${name}.png`, url, imgver: poster === name ? 1 : 2, flag: 0 },
});

const fair = activity(1, 'fair', '熊猫游园会', `${FOLDER}fair?{KINDID}&{ACTID}&{USERID}&{GIFT}&{NICKNAME}`);
const slow = activity(4, 'teahouse', '慢慢茶馆', `${FOLDER}teahouse`);

/** By version, and out of order on purpose. */
const LISTS = {
  1: [activity(2, 'gold', '金币满仓', 'pay'), fair, slow, activity(3, 'manners', '文明游戏', '')],
  2: [activity(5, 'friends', '呼朋唤友', 'promote'), activity(2, 'gold', '金币满仓', 'pay', 'gems'), fair, slow],
};

export const service: Service = ({ clock, switches }) => {
  const version = switches.activities === 2 ? 2 : 1;
  const list = LISTS[version];
  const posters = list.map(({ entry, poster }) => [`GET ${entry.img}`, () => servedPicture(`posters/${poster}`)]);
  return {
    relay: {
      '/active/getActivesVersion': () => granted({ flag: switches.popup ?? 0, version }),
      '/active/activelist': () => granted(list.map(({ entry }) => entry)),
    },
    direct: {
      ...Object.fromEntries(posters),
      [`GET ${FOLDER}fair`]: ({ url }) => activityPage(fair.entry.title, new URL(url).searchParams),
      [`GET ${FOLDER}teahouse`]: () =>
        new Promise((answer) => clock.after(SLOW_SECONDS, () => answer(activityPage(slow.entry.title)))),
    },
  };
};
