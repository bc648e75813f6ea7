/*
 * Checks how a seat shows its user: the name, the membership badge, the portrait frame and the
 * invitation on an empty chair. `nameAt` gathers badge, colour and position into one list, so each
 * case compares the whole look at once.
 */
import { expect, test } from 'vitest';
import { table } from '../../test/fixtures/landlordPlayer.ts';
import { GOLD_ROOM, setMonths, sitDown } from '../../test/fixtures/landlordTable.ts';
import { wearing } from '../../test/fixtures/wearing.ts';
import { isShown, tap, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { MSG_UPDATE_SELF_MEMBER_INFO, TXK_LONG } from '../base/vocabulary/index.ts';

const [PLAIN, RED] = ['#EFF2F2', '#FF0000'];

function nameAt(view: number) {
  // A hidden badge gives false rather than its text, so old text left in a hidden label cannot
  // pass for a shown one.
  const { m_pTextNick: name, m_pTxtVipLevel: badge } = table().headNode[view];
  return [isShown(badge.node) && badge.text, name.color.toUpperCase(), name.node.x];
}

test('another member’s name makes way for the badge, and turns red from five years on', async () => {
  await (await sitDown()).wait(3);
  // The badge counts full years: 59 months make 4, and 60 make 5, where the name turns red.
  // Without membership the name returns from -14 to 0.
  for (const [months, look] of [
    [59, ['年4', PLAIN, -14]],
    [60, ['年5', RED, -14]],
    [0, [false, PLAIN, 0]],
  ] as const) {
    setMonths(table().headNode[0].m_nUserID, months);
    expect(nameAt(0)).toEqual(look);
  }
});

test("the player's seat shortens a long name, wears its frame, and follows the user's membership", async () => {
  // The nickname has nine characters; the seat keeps five and adds two dots.
  const { me } = await sitDown(GOLD_ROOM, { nickname: '一个很长很长的名字', ...wearing(TXK_LONG) });
  expect({ name: texts('Player_1/Chair')[0], hasFrame: isShown('Player_1/Chair/Head/Portrait/TXK') }).toEqual({
    name: '一个很长很..',
    hasFrame: true,
  });
  g_the_global_data.setMemberOverTime(0x80 | 7, 86_400);
  // Changing the global data alone leaves the seat as it was; the notification makes it read the
  // membership again.
  expect(nameAt(1)).toEqual([false, PLAIN, 0]);
  NotificationCenter.postNotification(MSG_UPDATE_SELF_MEMBER_INFO, me.id);
  // Unlike the other member's name above, the player's own stays at 0 when the badge appears.
  expect(nameAt(1)).toEqual(['月7', PLAIN, 0]);
});

test('an empty seat offers its chair to a friend', async () => {
  await sitDown();
  tap('Player_0/Chair/SeatBtn');
  // The player sits on chair 0 at view 1, so the empty seat at view 0 is chair 2.
  expect(table().m_nInviteChair).toBe(2);
});
