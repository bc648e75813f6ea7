/** What a client asks and tells about itself: its public address, its wealth, its position. */
import { asWhole } from '../../src/base/text/json.ts';
import type { Service } from '../service.ts';

export const service: Service = ({ gate }) => ({
  direct: {
    'GET /mobile/getip.php': () => Response.json({ rescode: 0, realip: '127.0.0.1' }),
  },
  gate: {
    refinfo: (_, session) => gate.sendUserData(session),
    reportpos: ({ isingame }, { account }) => gate.positions.set(account.id, asWhole(isingame) ?? 0),
  },
});
