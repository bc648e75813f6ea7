/** The fish table: its seats, its messages, and what a change of table clears. */
import { type MessageTable, onWhole, type PacketHandler } from '../base/codec/dispatch.ts';
import type { CMD_Command, tagUserData } from '../base/messages/def/GlobalDef.ts';
import { GS_FREE, GS_PLAYING } from '../base/messages/frame/GlobalFrame.ts';
import { MSG_MUSIC_VOLUME_UPDATE } from '../base/vocabulary/index.ts';
import type { ChannelData } from '../base/wire/listeners.ts';
import { inBackground, onApp } from '../engine/index.ts';
import { isNoCheatRoom, TableScene, type TableTraits } from '../Public/table/index.ts';
import type { Battery } from './Battery.ts';
import type { Cannon } from './Cannon.ts';
import type { Drawer } from './Drawer.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';
import type { FishHelp } from './FishHelp.ts';
import type { Gunner } from './Gunner.ts';
import type { HeadNode } from './HeadNode.ts';
import { GameData } from './logic/GameData311.ts';
import { FireLevel, INVALID_BYTECHAIR, isChair, isLevel, MAX_PLAYER } from './logic/GameDefine311.ts';
import * as M from './logic/GameMessage311.ts';
import type { BossWarning } from './notices.ts';
import type { Sea } from './Sea.ts';
import type { StageNode } from './StageNode.ts';

/**
 * Each name is a key of the tools table below, whose Record type makes the compiler refuse a name
 * without an action.
 */
export type Tool = 'right' | 'left' | 'exit' | '设置' | '鱼介绍' | '换桌';

/**
 * The game status is the gate for play. SUB_S_GAMESTART and on_game_scene_message can open it,
 * haltPlay and catchUp close it, and both the message table and the Gunner read it through
 * isRunning.
 */
export class GameScene311 extends TableScene {
  readonly traits: TableTraits = {
    has: ['friends', 'plainGifts', 'banner', 'settings'],
    closingTextIn: 'table',
    reentryShows: 'overlay',
    refusesGiftsSilently: true,
  };

  /**
   * The exclamation marks switch off the compiler's check for unset fields, so these parts must be
   * in place before the first message or click reaches them.
   */
  sea!: Sea;
  battery!: Battery;
  gunner!: Gunner;
  audio!: FishAudioUtils;
  /** By chair. */
  cannons: Cannon[] = [];
  heads!: HeadNode;
  stage!: StageNode;
  drawer!: Drawer;
  fishHelp!: FishHelp;
  bossComing!: BossWarning;

  /**
   * Wraps a handler so that its message is dropped, not queued, while isRunning is false. Fields
   * are initialised from top to bottom and gameMessages calls this at once, so it has to stay
   * above that table.
   */
  private readonly inPlay =
    (handler: PacketHandler): PacketHandler =>
    (data, size) =>
      this.isRunning && handler(data, size);

  /**
   * Gold, configuration and stage news are taken in at any time, as a missed score would leave the
   * gold wrong. Bullet levels, fish, catches and shots go through inPlay and are lost while the
   * table is not running.
   */
  protected override gameMessages: MessageTable = {
    [M.SUB_S_GAMESTART]: () => this.set_game_status(GS_PLAYING),
    [M.SUB_S_BASEPOINT]: onWhole(M.CMD_S_BasePoint, ({ wBasePoint }) => (GameData.basePoint = wBasePoint)),
    [M.SUB_S_GAME_CONFIG]: onWhole(M.CMD_S_GameConfig, (config) => this.setConfigData(config)),
    [M.SUB_S_GAME_CONFIG_2]: onWhole(M.CMD_S_GameConfig_2, GameData.configure2),
    [M.SUB_S_SUB_SCORE]: onWhole(M.CMD_S_Sub_Score, (score) => this.on_event_sub_score(score)),
    [M.SUB_S_STAGE_INFO]: onWhole(M.CMD_S_StageInfo, (m) => this.stage.setStageInfo(m.stage_id, m.need_fish_num)),
    [M.SUB_S_STAGE_CATCH_FISH_CNT]: onWhole(M.CMD_S_CatchFishCnt, (m) =>
      this.stage.setCatchFiahCnt(m.catch_fish_cnt, m.show_warning !== 0),
    ),
    [M.SUB_S_HINT_BOSS_COMING]: onWhole(M.CMD_S_HintBossComing, (m) => this.bossComing.showBossComingAni(m.boss_mul)),
    [M.SUB_S_BOSS_BLOOD_INFO]: onWhole(M.CMD_S_BossBloodInfo, (m) => this.sea.on_event_boss_blood_info(m)),
    [M.SUB_S_AIM_ACTION]: onWhole(M.CMD_S_AimAction, (m) => this.gunner.on_event_aim_action(m)),
    [M.SUB_S_BULLET_INFO]: this.inPlay(onWhole(M.CMD_S_BulletInfo, (m) => this.on_event_bullet_info(m))),
    [M.SUB_S_FISH_INFO]: this.inPlay(onWhole(M.CMD_S_FishInfo, (m) => this.sea.on_event_build_fish(m))),
    [M.SUB_S_GIFT_FISH_INFO]: this.inPlay(onWhole(M.CMD_S_GiftFishInfo, (m) => this.sea.on_event_build_gift_fish(m))),
    [M.SUB_S_CATCH_FISH]: this.inPlay(onWhole(M.CMD_S_CatchFish, (m) => this.sea.on_event_catch_fish(m))),
    [M.SUB_S_USER_FIRE]: this.inPlay(onWhole(M.CMD_S_UserFire, (m) => this.battery.on_event_sub_fire(m))),
    [M.SUB_S_USER_FIRE_2]: this.inPlay(onWhole(M.CMD_S_UserFire_2, (m) => this.battery.on_event_sub_fire2(m))),
  };

  private readonly tools: Record<Tool, () => void> = {
    right: () => this.drawer.slide(true),
    left: () => this.drawer.slide(false),
    exit: () => this.LeaveGame(),
    设置: () => this.m_pSetLayer?.ShowLayer(true),
    鱼介绍: () => this.fishHelp.showNode(),
    换桌: () => this.changeTable(),
  };

  /** Nothing swims on a hidden page, so what it hears of the sea is skipped. */
  get isRunning() {
    return this.get_game_status() !== GS_FREE && !inBackground();
  }

  override onLoad() {
    super.onLoad();
    GameData.init();
    onApp('show', this.catchUp, this);
    this.use({ events: { [MSG_MUSIC_VOLUME_UPDATE]: () => this.audio.setBgVolume() } });
  }

  OnClickEvent(tool: Tool) {
    this.tools[tool]();
  }

  override OnPlayBtnSound() {
    FishAudioUtils.playMusic('btn');
  }

  override on_channel_message(command: CMD_Command, data: ChannelData, size: number) {
    // Whatever the message is, even one that inPlay then drops, it proves the line alive and
    // resets the Gunner's count of unheard shots. Without this, firing would stop for good: at an
    // interval of 0.25 seconds, eight unheard shots make 2 seconds and the ninth is held back.
    this.gunner.hearRoom();
    return super.on_channel_message(command, data, size);
  }

  override on_game_scene_message(status: number) {
    // Comes first because askForFish, scheduled below, stays silent unless isRunning is already
    // true.
    this.set_game_status(status);
    if (status !== GS_PLAYING) return true;
    this.battery.begin();
    // After a hidden page the lock's clock catches up first, and may end it.
    this.gunner.scheduleOnce(this.gunner.askForFish);
    return true;
  }

  // Seats

  override viewOf(chair: number) {
    return isChair(chair) ? chair : -1;
  }

  override onOwnArrival(chair: number) {
    // A watcher has no seat of their own, and hearing of the same chair again must not wipe a seat
    // in use.
    if (this.is_look_mode() || !isChair(chair) || chair === GameData.selfSeatId) return;
    this.clearPlayerInfo(chair);
    GameData.selfSeatId = chair;
    this.heads.seats[chair].anim_position.active = true;
  }

  override onSeatVacated(_view: number, chair: number) {
    // haltPlay leaves automatic fire switched on, so ceaseFire is needed as well. With the seat
    // number invalid afterwards, a return to the very same chair counts as a new arrival in
    // onOwnArrival.
    const isOwn = chair === GameData.selfSeatId;
    this.clearPlayerInfo(chair);
    if (!isOwn) return;
    this.haltPlay();
    this.gunner.ceaseFire();
    GameData.selfSeatId = INVALID_BYTECHAIR;
  }

  /** A seat's gold follows the game's own messages. Its user's record counts only when the user or the score is new. */
  override on_game_user_data(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_data(user, chair, watching);
    if (this.heads.shownUsers[chair] === user.dwUserID) this.setGold(chair, user.lGold);
  }

  UpdateUserInfo() {
    for (let chair = 0; chair < MAX_PLAYER; chair++) {
      const user = this._ptr_user_data[chair];
      // An unchanged seat is passed over, so gold built up from score messages is not overwritten
      // by the user's record. A seat that is empty and shows nobody matches too, undefined against
      // undefined.
      if (user?.dwUserID === this.heads.shownUsers[chair]) continue;
      // For a seat that has lost its user, the return below ends the whole pass, not just this
      // chair, when the player's own record is absent or the room is a no-cheat one.
      if (user) this.showUser(chair, user);
      else if (!this.get_self_user_data() || isNoCheatRoom()) return;
      else this.clearPlayerInfo(chair);
    }
  }

  private showUser(chair: number, user: tagUserData) {
    const isOwn = chair === GameData.selfSeatId;
    this.heads.setUserData(chair, user, isOwn);
    this.setGold(chair, user.lGold);
    this.cannons[chair].node.active = true;
    this.cannons[chair].levelButtons.active = isOwn;
  }

  /**
   * The cannon stays hidden until showUser turns it on again, and the level stays FL_NULL until
   * the next bullet message sets it. The stored gold is left alone.
   */
  private clearPlayerInfo(chair: number) {
    const cannon = this.cannons[chair];
    GameData.playerBulletLevel[chair] = FireLevel.FL_NULL;
    this.heads.vacate(chair);
    this.battery.clearBullets(cannon);
    this.sea.clearCoins(chair);
    cannon.rest();
    cannon.node.active = false;
  }

  private setGold(chair: number, gold: number) {
    GameData.playerGold[chair] = gold;
    this.heads.setPlayerGold(chair, gold);
    this.reviewNoMoneyFlag(chair);
  }

  /**
   * Only takes the flag down; the Gunner's passesGoldGate raises it when a shot is tried. Call it
   * after the new gold or level is stored in GameData, since affordsShot is given neither.
   */
  private reviewNoMoneyFlag(chair: number) {
    if (chair === GameData.selfSeatId && GameData.affordsShot()) this.heads.seats[chair].noMoneyFlag.active = false;
  }

  // Messages

  private setConfigData(config: M.CMD_S_GameConfig) {
    GameData.configure(config);
    for (const cannon of this.cannons) cannon.setBulletScore(cannon.lv_cannon);
    this.fishHelp.setFishRatio(config.nFishMul);
    this.fishHelp.setBossText(config.nBossStartMul, config.nBossAddMul);
  }

  /**
   * The score is a change counted in base points. With 1000 gold and a base point of 10, a
   * sub_score of 5 gives 1050 and one of -5 gives 950. A seat without gold yet starts from 0.
   */
  private on_event_sub_score({ chair_id, sub_score }: M.CMD_S_Sub_Score) {
    if (isChair(chair_id))
      this.setGold(chair_id, (GameData.playerGold[chair_id] ?? 0) + sub_score * GameData.basePoint);
  }

  private on_event_bullet_info({ chair_id, bulletLevel, bAction }: M.CMD_S_BulletInfo) {
    // Both values serve as an index or a level further on, so a message with either out of range
    // is ignored whole.
    if (!isChair(chair_id) || !isLevel(bulletLevel)) return;
    GameData.playerBulletLevel[chair_id] = bulletLevel;
    this.reviewNoMoneyFlag(chair_id);
    this.cannons[chair_id].setLvCannon(bulletLevel);
    if (bAction) this.cannons[chair_id].playChangeCannonAni();
  }

  // Leaving

  override leavingQuestion() {
    return this.get_game_status() === GS_PLAYING ? '确定要离开吗？' : undefined;
  }

  /** Automatic fire outlives a gap, but fires nothing during it. */
  override haltPlay() {
    this.set_game_status(GS_FREE);
    // Closing the aim schedules automatic fire again if it is on, but each tick returns early
    // because the status is already free.
    this.gunner.closeAim();
  }

  override clearForReentry() {
    this.haltPlay();
    this.clearSea();
    for (let chair = 0; chair < MAX_PLAYER; chair++) this.clearPlayerInfo(chair);
    GameData.reset();
  }

  override clearForNewTable() {
    this.clearForReentry();
    this.audio.stopAll();
    this.audio.playBgMusic();
    this.gunner.ceaseFire();
    this.drawer.slide(false);
  }

  /**
   * Bullets and coins belong to the seats, so the callers clear those themselves.
   */
  private clearSea() {
    this.bossComing.node.active = false;
    this.sea.clear();
  }

  /** Back from the background: the sea comes as it does to a newcomer. The player's shots are paid for, and fly on. */
  private catchUp() {
    if (!this.isRunning) return;
    // Until on_game_scene_message sets the status again, inPlay drops sea messages, so no stray
    // fish enters the emptied sea. Unlike haltPlay, this leaves the aim lock and its clock
    // running.
    this.set_game_status(GS_FREE);
    this.clearSea();
    for (const [chair, cannon] of this.cannons.entries()) {
      this.sea.clearCoins(chair);
      if (chair !== GameData.selfSeatId) this.battery.clearBullets(cannon);
    }
    this.askForTable();
  }
}
