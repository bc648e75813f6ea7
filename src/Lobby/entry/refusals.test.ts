/** How the lobby words a refusal, and what the box's OK opens. */
import { expect, test, vi } from 'vitest';
import { roomRecord } from '../../../test/fixtures/lobbyData.ts';
import { go, offlineLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown } from '../../../test/stage.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { SHOW_FASTPAY, SHOW_FASTPAY_6, SHOW_FASTPAY_30 } from '../../base/lobby_define.ts';
import { CODE_LOGON_ERROR, g_the_game_room } from '../../base/room/class_game_room.ts';
import type { PlatformKind } from '../../platform/index.ts';

/** With 900 gold and 200 in the safe box, 50 points and 10 charm. `answer` presses OK and gives what that opened. */
async function lobbyWithWindows(kind?: PlatformKind) {
  const lobby = await offlineLobby(undefined, kind);
  // The figures sit right at the edges that the cases probe, so changing one of them shifts the
  // expected answers of the tests below.
  Object.assign(g_the_global_data._the_user_data, { _long_gold: 900, _long_score: 50, _int_charm: 10 });
  g_the_global_data.m_nSelfBankGold = 200;
  let opened: unknown;
  // The windows are replaced by recorders: nothing opens, and the last one called leaves its name,
  // or for the top-up its tier, in opened.
  vi.spyOn(lobby.m_pBankLayer, 'setVisible').mockImplementation(() => (opened = 'bank'));
  vi.spyOn(lobby.m_pShopLayer, 'show').mockImplementation(() => (opened = 'shop'));
  vi.spyOn(lobby.m_pFastPayLayer, 'ShowLayer').mockImplementation((_, tier) => (opened = tier));
  // The text is read first because the press closes the box. The marker nothing is set before the
  // press, so it survives just when OK opens no window. A box without btn_ok is closed by btn_sure
  // and reported as one button.
  const answer = () => {
    const text = boxText();
    opened = isShown('btn_ok') ? 'nothing' : 'one button';
    go(isShown('btn_ok') ? 'btn_ok' : 'btn_sure');
    return [text, opened];
  };
  return { lobby, answer };
}

test('the first limit that the player breaks is told, and only a limit whose bit is set', async () => {
  const { lobby, answer } = await lobbyWithWindows();
  // An entry that passes the limits would connect, so the call is replaced and its count shows
  // that no refused room got that far.
  const connect = vi.spyOn(g_the_game_room, 'init_game_room2').mockReturnValue(true);
  // Purse and safe box hold 900 + 200 = 1100, so a minimum of 1100 can be met from the box and
  // 1101 cannot. The second row breaks the score limit as well, but gold is told first. The fourth
  // asks for 5000 gold without the gold bit, so just the score counts.
  const cases = [
    [4, { _int_min_gold: 1100 }, '您的金币少于1100，不能进入该房间，是否使用保险箱取出金币？', 'bank'],
    [4 | 1, { _int_min_gold: 1101, _int_min_score: 51 }, '您的金币少于1101，不能进入该房间', 'nothing'],
    [8, { _int_max_gold: 899 }, '您的金币多于899，不能进入该房间，是否使用保险箱存入金币？', 'bank'],
    [1, { _int_min_gold: 5000, _int_min_score: 51 }, '您的积分少于51，不能进入该房间', 'one button'],
    [2, { _int_max_score: 49 }, '您的积分多于49，不能进入该房间', 'one button'],
    [16, { _int_min_charm: 11 }, '您的魅力少于11，不能进入该房间', 'one button'],
    [32, { _int_max_charm: 9 }, '您的魅力多于9，不能进入该房间', 'one button'],
  ] as const;
  for (const [_int_limit_mask, limits, ...told] of cases) {
    expect(lobby.enter_room(roomRecord(106, 1, { _int_limit_mask, ...limits }))).toBe(false);
    expect(answer()).toEqual(told);
  }
  expect(connect).not.toHaveBeenCalled();

  // Limits are inclusive: 900 gold against a minimum of 900 and 10 charm against 10 both pass.
  expect(
    lobby.enter_room(roomRecord(106, 1, { _int_limit_mask: 4 | 16, _int_min_gold: 900, _int_min_charm: 10 })),
  ).toBe(true);
  // The player now counts as being in room 2 already, so its minimum of 5000 no longer keeps a
  // purse of 900 out.
  g_the_game_room._the_room_data = roomRecord(106, 2);
  expect(lobby.enter_room(roomRecord(106, 2, { _int_limit_mask: 4, _int_min_gold: 5000 }))).toBe(true);
  connect.mockRestore();
});

test('a refusal for lack of gold offers the top-up that covers it; any other is shown as it stands', async () => {
  const { lobby, answer } = await lobbyWithWindows();
  // The tier follows the shortfall against 900 gold: 10900 lacks 10000 and takes the first, 10901
  // lacks 10001 and takes the next, which reaches up to 60000. Without a bracketed amount the shop
  // is offered. A text whose mark is not at the end, or that carries another mark, stays as it is.
  const cases = [
    ['需要[10900]金币(100)', 1, SHOW_FASTPAY, '需要10900金币'],
    ['需要[10901]金币(100)', 1, SHOW_FASTPAY_6, '需要10901金币'],
    ['需要[60900]金币(100)', 1, SHOW_FASTPAY_6, '需要60900金币'],
    ['需要[60901]金币(100)', 1, SHOW_FASTPAY_30, '需要60901金币'],
    ['金币不足(100)', 1, 'shop', '金币不足'],
    ['(100)需要[10900]', 1, 'one button'],
    ['维护中(101)', 100, 'one button'],
    ['您在一个未知的房间中', 106_199, 'one button'],
  ] as const;
  for (const [text, error, opened, told = text] of cases) {
    // Filled anew for each case, because every refusal has to clear the remembered room number.
    g_the_global_data.set_config_value('room_id', '251234');
    lobby.on_enter_room_finish(CODE_LOGON_ERROR, text, error);
    expect(answer()).toEqual([told, opened]);
    expect(g_the_global_data.get_config_value('room_id')).toBe('');
    // A table that closes leaves its reason to the lobby.
    if (error === 1) lobby.OnShowGameHint(text);
    if (error === 1) expect(answer()).toEqual([told, opened]);
  }
});

// Here serverRefusal replaces the server's words. A named amount is kept as a bare number in a box
// with one button; without an amount the box has two buttons, and both just close it.
test('the mini-game runtime says nothing of buying gold', async () => {
  const { lobby, answer } = await lobbyWithWindows('minigame');
  lobby.on_enter_room_finish(CODE_LOGON_ERROR, '需要[10900]金币(100)', 1);
  expect(answer()).toEqual(['加入游戏失败！(10900)', 'one button']);
  lobby.on_enter_room_finish(CODE_LOGON_ERROR, '金币不足(100)', 1);
  expect(answer()).toEqual(['您的金币不足，不能加入游戏！', 'nothing']);
});

test('used-up series open their tip, and the join button then leads to the keypad instead of the room', async () => {
  const lobby = await offlineLobby();
  const text = '该账号当月好友房局数超过限制，开通会员立即解除该限制并享有更多特权。';
  // The player starts with a friend room on record and the keypad open, so the test can see that
  // the refusal clears both.
  g_the_global_data.set_self_position(106_005);
  lobby.m_pKeyboardLayer.ShowLayer(true);
  vi.spyOn(lobby.m_pJuShuVipTipNode, 'showNode');
  lobby.on_enter_room_finish(CODE_LOGON_ERROR, text, 1);
  expect(lobby.m_pJuShuVipTipNode.showNode).toHaveBeenCalledWith('mouth');
  expect({ box: boxText(), hasKeyboard: lobby.m_pKeyboardLayer.node.active }).toEqual({
    box: undefined,
    hasKeyboard: false,
  });
  // With the position gone the join button has no room to return to and opens the keypad again.
  go('Close', 'ButtonFJoin');
  expect(lobby.m_pKeyboardLayer.node.active).toBe(true);
});
