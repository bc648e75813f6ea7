/** What a player can have once a day: the sign-in, the reward for a share, and relief. Days are those of UTC. */
import type { Account } from '../people/accounts.ts';
import { accountShare } from '../people/shares.ts';
import { forPlayer, granted, type RelayCall, refused, type Service } from '../service.ts';
import type { World } from '../world.ts';

const SIGN_GOLD = [500, 800, 1200, 2000, 3000];
const SHARE_GOLD = 1000;
const RELIEF = { gold: 2000, goldlimit: 2000, timesTotal: 3 };
const FOLLOW_GIFT = 5000;

export const dailyOf = accountShare('daily', () => ({
  signDay: 0,
  streak: 0,
  shareDay: 0,
  reliefDay: 0,
  reliefs: 0,
  follows: false,
}));

type Call = RelayCall & { account: Account };

/** The client adds the reward by itself, so the new total must not reach it before the reply. */
export function payAfterReply({ accounts, gate }: World, { account, afterReply }: Call, gold: number) {
  accounts.book(account, { gold }, { quietly: true });
  afterReply(() => gate.noticeWealth(account));
}

export const service: Service = (world) => {
  const { accounts, clock, switches } = world;
  const today = () => Math.floor(clock.now() / 86_400);
  accounts.seedOnce('daily', () =>
    Object.assign(dailyOf(accounts.ready('player1')), { signDay: today() - 1, streak: 4 }),
  );

  function stateOf(account: Account) {
    const daily = dailyOf(account);
    if (switches.veteran && account.userType && !daily.signDay)
      Object.assign(daily, { signDay: today() - 1, streak: 5, follows: true });
    if (switches.signed) Object.assign(daily, { signDay: today(), streak: daily.streak || 1 });
    if (daily.signDay < today() - 1) daily.streak = 0;
    if (daily.reliefDay < today()) Object.assign(daily, { reliefDay: today(), reliefs: 0 });
    return daily;
  }

  function pay(call: Call, gold: number, more = {}) {
    payAfterReply(world, call, gold);
    return granted({ changegold: gold, ...more });
  }

  function signIn(call: Call) {
    const daily = stateOf(call.account);
    const isSigned = daily.signDay === today();
    if (call.params.has('getCnf')) return granted({ sign_today: isSigned, sign_count: daily.streak, gold: SIGN_GOLD });
    if (isSigned) return refused(1201, '今天已经签到过了，明天再来吧');
    daily.signDay = today();
    return pay(call, SIGN_GOLD[Math.min(daily.streak++, SIGN_GOLD.length - 1)]);
  }

  function share(call: Call) {
    const daily = stateOf(call.account);
    const isHad = daily.shareDay === today();
    if (call.params.has('getCnf')) return granted({ share_today: isHad });
    if (isHad) return refused(1202, '今天的分享奖励已经领过了');
    daily.shareDay = today();
    return pay(call, SHARE_GOLD);
  }

  function relief(call: Call) {
    const { account, params } = call;
    const daily = stateOf(account);
    const gzhStatus = params.get('getSubscribe') === '1' ? Number(daily.follows) : undefined;
    if (params.has('getCnf'))
      return granted({ ...RELIEF, timesStart: daily.reliefs, gzhGiftBag: FOLLOW_GIFT, gzhStatus });
    if (account.gold >= RELIEF.goldlimit) return refused(1203, `金币少于${RELIEF.goldlimit}才能领取低保`);
    if (daily.reliefs >= RELIEF.timesTotal) return refused(1204, '今天的低保已经领完了');
    return pay(call, RELIEF.gold, { ...RELIEF, timesStart: ++daily.reliefs });
  }

  return {
    relay: {
      '/game/signup': forPlayer((call) => (call.params.has('share') ? share(call) : signIn(call))),
      '/operate/guarantee': forPlayer(relief),
    },
  };
};
