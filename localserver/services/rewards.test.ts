/** Bare requests about the promotion and red packets: who is refused, and what a restart keeps. */
import { expect, test } from 'vitest';
import type { WireRecord } from '../../src/base/codec/index.ts';
import { PORT_LOGON_SERVER } from '../../src/base/messages/def/GlobalDef.ts';
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { gbkText } from '../../src/base/text/textCodings.ts';
import { useLocalServer } from '../../test/fixtures/localServer.ts';
import { read } from '../../test/fixtures/roomGuests.ts';
import { poll, wireClient } from '../../test/fixtures/wireClient.ts';
import type { Account } from '../people/accounts.ts';
import { GUEST } from '../people/passes.ts';

/**
 * The two fields by which a request names its player; each test spreads them into its messages or
 * sends them alone.
 */
const by = ({ id, digest }: Account) => ({ userId: id, szPassWord1: digest });
/** A bot's, which is open from the start. */
const OPEN_PACKET = { packetId: 1, packetOwnerId: 904_001 };

/**
 * Starts a server of its own for each test, without bots and at speed 0, with an `ask` bound to
 * it.
 */
async function house() {
  const server = await useLocalServer({ speed: 0, bots: false });
  /** Gives the number of the first reply, or the words of a refusal. */
  async function ask(sub: number, request: WireRecord) {
    // Each request gets a new connection, so `packets[0]` belongs to it and not to an earlier one.
    // Messages after the first are ignored, such as the list of claimers that follows a claim.
    const client = await wireClient(server.host, PORT_LOGON_SERVER + 1);
    client.send(Plaza.MDM_GP_AUXI, sub, request);
    const reply = await poll(() => client.packets[0]);
    // A refusal arrives as a message box, whose GBK text is given in place of a number, so one
    // expected list can hold both kinds.
    return reply.sub === Plaza.SUB_GP_MESSAGEBOX
      ? gbkText(read(Plaza.CMD_GP_LogonError, reply).szErrorDescribe)
      : reply.sub;
  }
  return { server, ask };
}

test('a guest learns the state of their packet, but neither sends nor claims one', async () => {
  const { server, ask } = await house();
  const guest = by(server.world.accounts.create({ userType: GUEST, digest: 'f'.repeat(32) }));
  expect([
    await ask(Plaza.SUB_AUXI_PACKET_DATA, new Plaza.CMD_AUXI_PacketData(guest)),
    await ask(Plaza.SUB_AUXI_PACKET_SEND, new Plaza.CMD_AUXI_PacketSend(guest)),
    await ask(Plaza.SUB_AUXI_PACKET_RECV, new Plaza.CMD_AUXI_PacketRecv({ ...guest, ...OPEN_PACKET })),
  ]).toEqual([Plaza.SUB_AUXI_PACKET_DATA_RESP, '游客用户不能分享红包', '游客用户不能领取红包']);
});

test('what was bound, paid and claimed is not granted again after a restart', async () => {
  const { server, ask } = await house();
  // The seeded promotion already ties king to player1, which is why king can ask for the invitee's
  // reward without binding first.
  const [inviter, king] = (['player1', 'king'] as const).map((name) => by(server.world.accounts.ready(name)));
  // A function, so that exactly the same four requests run before and after the restart. They are
  // awaited one by one, in the order of the expected answers.
  const askAll = async () => [
    await ask(Plaza.SUB_AUXI_ADD_INVITER, new Plaza.CMD_AUXI_AddInviter({ ...inviter, inviter: 100_004 })),
    await ask(Plaza.SUB_AUXI_INVITER_REWARD, new Plaza.CMD_AUXI_InviterReward({ ...inviter, inviteCnt: 4 })),
    await ask(Plaza.SUB_AUXI_INVITEE_REWARD, new Plaza.CMD_AUXI_InviteeReward(king)),
    await ask(Plaza.SUB_AUXI_PACKET_RECV, new Plaza.CMD_AUXI_PacketRecv({ ...king, ...OPEN_PACKET })),
  ];
  // Reply numbers in the order asked: inviter added, inviter rewarded, invitee rewarded, packet
  // claimed.
  expect(await askAll()).toEqual([151, 157, 159, 169]);
  await server.stop();
  await server.start();
  // Each refusal depends on a mark made before the stop: the bond, the claimed milestone, the paid
  // reward and the claim on the packet.
  expect(await askAll()).toEqual([
    '您已经绑定过推广码了',
    '您已经领取过该奖励',
    '您已经领取过该奖励',
    '您已经领取过该红包',
  ]);
  // The contest's crowd is made anew, and must still count as brought.
  const last = new Plaza.CMD_AUXI_InviterReward({ ...inviter, inviteCnt: 20 });
  // Apart from the crowd, player1's seeded invitees are only king and player3. Twenty can be
  // reached only if the crowd's charm is there again after the restart.
  expect(await ask(Plaza.SUB_AUXI_INVITER_REWARD, last)).toBe(157);
});
