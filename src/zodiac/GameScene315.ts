/** The zodiac table: three seats at a board that never stops. It hands each message to the component that it concerns. */
import { type MessageTable, onWhole } from '../base/codec/dispatch.ts';
import { add_broadcast_data } from '../base/global/scenes.ts';
import { struct_broadcast_data } from '../base/lobby_define.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { MSG_MUSIC_VOLUME_UPDATE } from '../base/vocabulary/index.ts';
import { type Button, ifBuilt, type Node } from '../engine/index.ts';
import { HN_MODE_NORMAL } from '../Public/Constant.ts';
import { TableScene, type TableTraits } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils315.ts';
import { AutoHit } from './AutoHit.ts';
import { Board } from './Board.ts';
import type { HeadNodeUI315 } from './HeadNodeUI315.ts';
import type { HelpLayer315 } from './HelpLayer315.ts';
import { Hitting } from './Hitting.ts';
import { autoHitSeconds, g_GameData, INVALID_BYTECHAIR } from './logic/GameClientData315.ts';
import * as M from './logic/GameMessage315.ts';
import { TileTray } from './TileTray.ts';
import type { ToolbarLayer } from './ToolbarLayer315.ts';

export { GET_MAH_TYPE, GET_MAH_VALUE, MAH_TYPE_MASK, MAH_VALUE_MASK } from '../base/vocabulary/tileByte.ts';

/**
 * Joins the server's messages, the buttons and the seats' plates to the parts that play the game.
 * Board, Hitting, AutoHit and TileTray do the work; the scene routes to them and looks after
 * users, gold and the table's beginning and end. They share their state through g_GameData, which
 * is reset on loading and again for a new table. Gold in particular lives in two places, the plate
 * and playerGold, and both have to be set together.
 */
export class GameScene315 extends TableScene {
  readonly traits: TableTraits = {
    has: ['friends', 'presents', 'blessings', 'kicks', 'banner', 'broadcastList', 'settings'],
    closingTextIn: 'lobby',
    unspokenNotice: '不想和你同桌',
    reentryShows: 'overlay',
  };

  readonly board = this.use(new Board());
  readonly hitting: Hitting = this.use(new Hitting());
  readonly autoHit: AutoHit = this.use(new AutoHit());
  readonly tray = new TileTray();

  override headNode: HeadNodeUI315[] = [];
  m_pToolbarLayer!: ToolbarLayer;
  m_pHelpLayer!: HelpLayer315;
  /** The panel of the prizes' multiples. */
  m_pMulBg!: Node;

  /**
   * The hit mark has one number and one struct for both directions: Hitting sends it for the
   * player's own blow, and it arrives here for the blows at the table, the player's own among
   * them.
   */
  protected override gameMessages: MessageTable = {
    [M.SUB_S_GAME_CONFIG]: onWhole(M.struct_game_config, (config) => this.configure(config)),
    [M.SUB_S_GAME_TOTAL_DATA]: onWhole(M.struct_game_total_data, (board) => this.board.show(board)),
    [M.SUB_S_GAME_REFLSH_ONE_DATA]: onWhole(M.struct_game_reflsh_one_data, (hole) => this.board.refresh(hole)),
    [M.SUB_C_GAME_HIT_MARK]: onWhole(M.struct_game_hit_mark, (mark) => this.hitting.OnGameHitMark(mark)),
    [M.SUB_S_GAME_HIT_ANI]: onWhole(M.struct_game_hit_ani, (kill) => this.hitting.OnGameHitAni(kill)),
    [M.SUB_S_SUB_SCORE]: onWhole(M.CMD_S_Sub_Score, (change) => this.hitting.on_event_sub_score(change)),
    [M.SUB_S_GAME_MAH_DATA]: onWhole(M.struct_game_mah_data, (tiles) => this.tray.OnGameMahData(tiles)),
    [M.SUB_S_GAME_AWARD_DATA]: onWhole(M.struct_game_award_data, (prize) => this.tray.OnGameAwardData(prize)),
  };

  /**
   * The keys are the data words of the buttons. A word that is not listed does nothing.
   */
  private readonly buttons: Partial<Record<string, (sender: Button) => void>> = {
    退出: () => this.LeaveGame(),
    left: () => this.hitting.OnClickLeft(),
    right: () => this.hitting.OnClickRight(),
    zd: () => this.autoHit.open(),
    kickDes: () => {
      this.autoHit.explanation.active = false;
    },
    mul: (sender) => {
      const isOpen = !this.m_pMulBg.active;
      this.m_pMulBg.active = isOpen;
      sender.exit = isOpen ? 'mul' : undefined;
    },
  };

  override onLoad() {
    super.onLoad();
    // The tune's own start function doubles as the listener, since calling it while the tune plays
    // makes it follow the new volume.
    this.use({ events: { [MSG_MUSIC_VOLUME_UPDATE]: AudioUtils.playBgMusic } });
    g_GameData.Reset();
    AudioUtils.init();
    AudioUtils.playBgMusic();
  }

  override onDestroy() {
    super.onDestroy();
    AudioUtils.stopAll();
  }

  OnClickEvent(sender: Button, data: string) {
    this.buttons[data]?.(sender);
  }

  override OnPlayBtnSound() {
    AudioUtils.playMusic('btn');
  }

  /** A watcher has no seats. */
  override viewOf(chair: number) {
    return g_GameData.GetDirectionFromChair(chair);
  }

  override on_game_user_enter(...[user, chair, watching]: Parameters<TableScene['on_game_user_enter']>) {
    // The own chair is recorded before the base class handles the entry, so that a viewOf() call
    // made in there already finds it. A watcher gets the invalid chair, even though one was named
    // in the message.
    if (user.dwUserID === this._int_user_id) g_GameData.SetMyChair(watching ? INVALID_BYTECHAIR : chair);
    super.on_game_user_enter(user, chair, watching);
  }

  /** It runs after every tap at the table, so a plate is dressed only for a newcomer. */
  UpdateUserInfo() {
    for (const [seat, head] of this.headNode.entries()) {
      const chair = g_GameData.GetChairFromDirection(seat);
      const user = this._ptr_user_data[chair];
      // This has to be worked out before the next line changes `active`. A user who left and came
      // back may still have their id on the hidden plate; being hidden, it counts as undressed and
      // is filled anew.
      const isDressed = head.node.active && head.m_nUserID === user?.dwUserID;
      head.node.active = !!user;
      // Dressing a plate again would also put its gold back to the user's record. If a seat had
      // 1000 and a score message took 50, the plate would jump from 950 to whatever the record
      // says.
      if (!user || isDressed) continue;
      head.SetMode(HN_MODE_NORMAL);
      head.SetUserData(user);
      this.takeGold(head, user, chair);
    }
  }

  /** A seat's gold follows the game's own messages. Its user's record counts only when the user or the score is new. */
  override on_game_user_data(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_data(user, chair, watching);
    const head = this.headNode[this.viewOf(chair)];
    // The view may have no plate, or one that still belongs to somebody else; in both cases the
    // gold is left alone.
    if (head?.m_nUserID === user.dwUserID) this.takeGold(head, user, chair);
  }

  private takeGold(head: HeadNodeUI315, user: tagUserData, chair: number) {
    head.update_gold(user);
    // Hitting adds each score change to this figure and shows the sum, so it must start from the
    // same gold as the plate.
    g_GameData.playerGold[chair] = user.lGold;
  }

  /** Auto-hit outlives a gap, but strikes nothing during it. */
  override haltPlay() {
    // Just the badge is hidden. m_bAutoPlay stays set, and Hitting turns the taps away for as long
    // as the table is cut off.
    this.autoHit.aim_clock.node.active = false;
  }

  override clearForReentry() {
    // The badge returns only if auto-hit is still on.
    this.autoHit.aim_clock.node.active = g_GameData.m_bAutoPlay;
  }

  override clearForNewTable() {
    // Auto-hit ends first, while the state it works on is still there; the reset comes after the
    // parts have been cleared. Going back to the first mallet sends nothing to the server.
    this.autoHit.closeAim();
    this.hitting.takeMallet(M.MalletEnum.MalletOne);
    this.tray.clear();
    this.board.clear();
    this.m_pToolbarLayer.OnHide();
    g_GameData.Reset();
    // Stopping and starting makes the tune begin again, where playBgMusic() alone would leave a
    // playing one running.
    AudioUtils.stopAll();
    AudioUtils.playBgMusic();
  }

  override showToolbar(shown: boolean) {
    this.m_pToolbarLayer.node.active = shown;
  }

  override showBroadcast(text: string) {
    const line = Object.assign(new struct_broadcast_data(), { _int_numid: 0, _str_msg: text });
    super.showBroadcast(text);
    add_broadcast_data(line);
    // The list of broadcasts may not have been built yet. The line has been stored by then, so it
    // is not lost.
    ifBuilt(this, 'm_pBroadcastLayer')?.AddMessage(line);
  }

  private configure(config: M.struct_game_config) {
    g_GameData.m_nStructConfig = config;
    // The mallet stays the same, but taking it again rewrites the price beside it now that the new
    // configuration is stored.
    this.hitting.takeMallet(g_GameData.m_nMalletType);
    // The plain time without membership. During a run the value is left as it is, and confirming a
    // new choice sets it by the player's level.
    if (!g_GameData.m_bAutoPlay) g_GameData.aimKeepTime = autoHitSeconds(0);
  }
}
