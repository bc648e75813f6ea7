/** Other programs to try from the mini-game runtime, and the gold for having done so. */
import { forPlayer, granted, refused, type Service } from '../service.ts';
import { accountShare } from '../shares.ts';

const AWARD = 2000;
const FOLDER = '/tasks/';

const TASKS = [
  { id: 1, name: '竹林消消乐', desc: `体验即得${AWARD}金币`, ext: {} },
  { id: 2, name: '荷塘钓鱼', desc: `用本帐号体验，即得${AWARD}金币`, ext: { needauth: 1 } },
  { id: 3, name: '灯谜大会', desc: '猜个灯谜，歇一歇', ext: { noaward: 1 } },
];

const square = (x: number, y: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="26" height="26" rx="7" fill="${fill}"/>`;

/** By task: the ground's colour, and what lies on it. */
const PICTURES = [
  [
    '#22907A',
    square(12, 12, '#FFC93C') + square(42, 12, '#FFF9EC') + square(12, 42, '#F79A7D') + square(42, 42, '#FFC93C'),
  ],
  [
    '#1E8DB8',
    '<path d="M50 42 70 28V56Z" fill="#F79A7D"/><ellipse cx="34" cy="42" rx="23" ry="15" fill="#FFC93C"/>' +
      '<circle cx="22" cy="39" r="3" fill="#062F2E"/><circle cx="18" cy="17" r="4" fill="#7FD0EA"/>',
  ],
  [
    '#4C2A68',
    '<path d="M40 4V76" stroke="#FFC93C" stroke-width="4"/><rect x="29" y="14" width="22" height="48" rx="3" fill="#FFC93C"/>' +
      '<ellipse cx="40" cy="38" rx="26" ry="19" fill="#D9472F"/><ellipse cx="40" cy="38" rx="12" ry="19" fill="#F79A7D"/>',
  ],
];

const paidOf = accountShare('tasks', () => ({ ids: [] as number[] }));

export const service: Service = ({ accounts, gate }) => ({
  relay: {
    // A paid task is listed no more, for its refused report would stay pending and block the others.
    '/recommend/getGameList': forPlayer(({ account }) =>
      granted(
        TASKS.filter(({ id }) => !paidOf(account).ids.includes(id)).map(({ ext, ...task }) => ({
          ...task,
          icon: `${FOLDER}${task.id}.svg`,
          path: 'pages/index?from=parlour',
          wx_appid: `local${task.id}`,
          ext: JSON.stringify(ext),
        })),
      ),
    ),
    '/recommend/upGameTask': forPlayer(({ account, params, afterReply }) => {
      const task = TASKS.find(({ id, ext }) => `${id}` === params.get('tid') && !ext.noaward);
      const paid = paidOf(account).ids;
      if (!task || paid.includes(task.id)) return refused(1205, '这个任务没有奖励可领');
      paid.push(task.id);
      accounts.book(account, { gold: AWARD }, { quietly: true });
      afterReply(() => gate.noticeWealth(account));
      return granted({ award: AWARD, title: task.name });
    }),
  },
  direct: Object.fromEntries(
    PICTURES.map(([ground, marks], i) => {
      const size = 'width="160" height="160" viewBox="0 0 80 80"';
      const svg = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><rect width="80" height="80" rx="20" fill="${ground}"/>${marks}</svg>`;
      return [
        `GET ${FOLDER}${TASKS[i].id}.svg`,
        () => new Response(svg, { headers: { 'content-type': 'image/svg+xml' } }),
      ];
    }),
  ),
});
