/** Other programs to try from the mini-game runtime, and the gold for having done so. */
import { servedPicture } from '../builtArt.ts';
import { accountShare } from '../people/shares.ts';
import { forPlayer, granted, refused, type Service } from '../service.ts';
import { payAfterReply } from './daily.ts';

const AWARD = 2000;

const TASKS = [
  { id: 1, name: '竹林消消乐', desc: `体验即得${AWARD}金币`, ext: {} },
  { id: 2, name: '荷塘钓鱼', desc: `用本账号体验，即得${AWARD}金币`, ext: { needauth: 1 } },
  { id: 3, name: '灯谜大会', desc: '猜个灯谜，歇一歇', ext: { noaward: 1 } },
];

const pictureOf = (id: number) => `/tasks/${id}.png`;

const paidOf = accountShare('tasks', () => ({ ids: [] as number[] }));

export const service: Service = (world) => ({
  relay: {
    // A paid task is listed no more, for its refused report would stay pending and block the others.
    '/recommend/getGameList': forPlayer(({ account }) =>
      granted(
        TASKS.filter(({ id }) => !paidOf(account).ids.includes(id)).map(({ ext, ...task }) => ({
          ...task,
          icon: pictureOf(task.id),
          path: 'pages/index?from=parlour',
          wx_appid: `local${task.id}`,
          ext: JSON.stringify(ext),
        })),
      ),
    ),
    '/recommend/upGameTask': forPlayer((call) => {
      const { account, params } = call;
      const task = TASKS.find(({ id, ext }) => `${id}` === params.get('tid') && !ext.noaward);
      const paid = paidOf(account).ids;
      if (!task || paid.includes(task.id)) return refused(1205, '这个任务没有奖励可领');
      paid.push(task.id);
      payAfterReply(world, call, AWARD);
      return granted({ award: AWARD, title: task.name });
    }),
  },
  direct: Object.fromEntries(TASKS.map(({ id }) => [`GET ${pictureOf(id)}`, () => servedPicture(`tasks/${id}`)])),
});
