/*
 * Sets up the contest tab in each of its states, without a server. Every look opens the lobby,
 * taps its way to the tab or the detail window, and then plays the server itself by calling the
 * `on_notice_` methods of whichever listener was registered. The answers follow the order of the
 * real chain: season, kings, then award.
 */
import { nicknameOf } from '../../../localserver/people/nicknames.ts';
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { g_the_game_aux } from '../../base/auxServer/class_game_aux.ts';
import * as Plaza from '../../base/messages/plaza/CMD_Plaza.ts';
import { base64_encode } from '../../base/text/textCodings.ts';
import { TIMED_OUT } from '../../base/wire/listeners.ts';
import { ELMSBY } from '../../Public/edition.ts';

/**
 * The time passed after each tap lets one window settle before the next button is sought.
 */
function press(...buttons: string[]) {
  for (const button of buttons) {
    tap(button);
    pass(0.6);
  }
  // Read after the last tap, so it is the listener of the window opened last, and before the
  // close, so that closing cannot affect it.
  const heard = g_the_game_aux._ptr_callback;
  // Nobody answers here, and the box would say so.
  g_the_game_aux.close();
  return heard;
}

async function open(edition?: number) {
  await lookAtLobby({}, edition);
  return press('CheckBoxMatch');
}

/**
 * 259_200 seconds are three times 86_400, so the time left reads 3天.
 */
const season = (session: number, state: number) =>
  new Plaza.CMD_Auxi_MatchInfoResp({ session, state, endTime: 259_200, charm: 1200 });

/**
 * Session 1 has no past kings: size 0 adds no rows, and the panel shows its notice for the first
 * king instead. Any later session fills one page of four.
 */
async function panel(session = 11, state = 1, edition?: number) {
  const heard = await open(edition);
  const [nickName0, nickName1, nickName2, nickName3] = [3, 44, 95, 126].map((n) => base64_encode(nicknameOf(n)));
  // The arrays run in parallel: index 0 of each, with `nickName0`, makes the row of season 10.
  const kings = { charm: [3_280_000, 986_400, 2_734_000, 88_000], memberOrder: [0, 60, 7, 24], matchId: [10, 9, 8, 7] };
  const page = { nickName0, nickName1, nickName2, nickName3, size: session > 1 ? 4 : 0, userIdList: [1, 2, 3, 4] };
  heard?.on_notice_match_info?.(season(session, state));
  heard?.on_notice_match_kinglist?.(new Plaza.CMD_Auxi_KingListResp({ ...kings, ...page }));
  return heard;
}

/**
 * The hall is still hidden when the error comes, so the offer of another try appears either way;
 * the season stands beside it only if it was told first. The last tap closes the message box that
 * would cover both.
 */
const failed = (isSeasonKnown: boolean) => async () => {
  const heard = await open();
  if (isSeasonKnown) heard?.on_notice_match_info?.(season(11, 1));
  heard?.on_notice_error?.(TIMED_OUT, false);
  tap('btn_sure');
};

const award = (rank: number, rewards: string) => async () =>
  (await panel())?.on_notice_match_awards?.(new Plaza.CMD_AUXI_MatchRewardInfoResp({ rank, matchId: 10, rewards }));

/**
 * `size` tells how many of the six entries count, so 0 gives an empty record although the arrays
 * are full. The entries include zero and negative charm, and ranks on both sides of 500.
 */
const detail = (tab: string, size?: number) => async () => {
  await panel();
  const seasons = {
    session: [10, 9, 8, 7, 6, 5],
    charm: [68_400, 123_456, 9800, 600, 0, -1400],
    rank: [57, 1, 290, 470, 500, 501],
  };
  press('ButtonDetail', tab)?.on_notice_match_log?.(
    new Plaza.CMD_Auxi_MatchLogResp({ ...seasons, size, pageNum: 1, totalPage: 2 }),
  );
};

export default {
  waiting: () => open(),
  failed: failed(false),
  kingless: failed(true),
  panel: () => panel(),
  first: () => panel(1),
  // State 2 is the one that the panel takes for settling.
  settling: () => panel(11, 2),
  /** The edition has no table for it. */
  closed: () => panel(11, 1, ELMSBY),
  king: award(1, ''),
  diamonds: award(3, 'diamond:300'),
  gold: award(4, 'gold:500000'),
  nothing: award(260, ''),
  awards: detail('togAward'),
  rules: detail('togRule'),
  seasons: detail('togRec', 6),
  noSeasons: detail('togRec', 0),
} satisfies Looks;
