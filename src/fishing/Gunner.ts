/** The player's four ways of firing: tapped, held, automatic, and under the aim lock. */
import {
  Component,
  type Node,
  type NodeTouch,
  now,
  type Point,
  type Sprite,
  type Touch,
  wayOf,
} from '../engine/index.ts';
import type { AimClock } from '../Public/table/AimClock.ts';
import type { Fish } from './Fish.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';
import type { GameScene311 } from './GameScene311.ts';
import { GameData } from './logic/GameData311.ts';
import {
  AimActionType,
  FireLevel,
  FishType,
  isChair,
  isLevel,
  MAX_PLAYER,
  PRESTRAIN_EACH_BULLET_CNT,
} from './logic/GameDefine311.ts';
import * as M from './logic/GameMessage311.ts';

const TOO_MANY = '让子弹飞一会儿吧';
const CHOOSE_FISH = '请点击要锁定的鱼';
/** Of automatic fire. What goes out on a silent line is charged all the same, once it is heard. */
const MOST_UNHEARD_SECONDS = 2;
/** A resting thumb never lies quite still. Until it has gone so far, it takes the aim from no other. */
const SLACK = 12;

function markScale(type: number) {
  if (type <= FishType.FT_SHIZI_YU) return 0.6;
  if (type <= FishType.FT_SHUIMU || type === FishType.FT_GIFT_JINLI) return 0.8;
  return type <= FishType.FT_GOLD_SHUANGJI_SHARK ? 0.9 : 1;
}

const hasBulletLeft = () => GameData.selfBulletCnt < PRESTRAIN_EACH_BULLET_CNT;

export class Gunner extends Component {
  table!: GameScene311;
  /** Under everything else, and as large as the screen: it takes every touch that no button takes. */
  water!: Node;
  autoFireBtn!: Sprite;
  aimFlag!: Node;
  aim_clock!: AimClock;

  /** The fish that the lock follows. */
  aimFish: Fish | undefined;
  /** Where the player has last touched, or the lock has last fired, in the game layer. */
  private locPoint: Point | undefined;
  /** The fingers for which the cannon fires on. Its shots go to the last of them. */
  private holding: Touch[] = [];
  /** Shots since the room was last heard. */
  private unheard = 0;

  private get isSeated() {
    return this.table.isRunning && isChair(GameData.selfSeatId);
  }

  private get isArmed() {
    return this.isSeated && isLevel(GameData.playerBulletLevel[GameData.selfSeatId]);
  }

  private get cannon() {
    return this.table.cannons[GameData.selfSeatId];
  }

  override onLoad() {
    this.water.takesAllFingers = true;
    this.water.on('touchstart', this.touchStart, this);
    this.water.on('touchmove', this.touchMove, this);
    this.water.on('touchend', this.touchEnd, this);
    this.water.on('touchcancel', this.touchCancel, this);
  }

  override update(dt: number) {
    const { aimFish, aimFlag } = this;
    if (!aimFish || !aimFlag.active) return;
    aimFlag.setPosition(aimFish.x, aimFish.y);
    aimFlag.angle -= 90 * dt;
  }

  /** It may be set before the table's state has come, and fires from then on. */
  onClickAutoFire() {
    if (!isChair(GameData.selfSeatId) || GameData.isOpenAim) return;
    FishAudioUtils.playMusic('btn');
    GameData.isAutoFire = !GameData.isAutoFire;
    this.locPoint ??= this.table.cannons[MAX_PLAYER - 1 - GameData.selfSeatId].node.position;
    this.resumeAutoFire();
  }

  onClickAim() {
    if (!this.isSeated || GameData.isOpenAim) return;
    FishAudioUtils.playMusic('btn');
    GameData.isOpenAim = true;
    this.stopFiring();
    this.askForFish();
    this.aim_clock.run(GameData.aimKeepTime, () => {
      this.closeAim();
      this.sendAimAction(AimActionType.STOP_AIM);
    });
    this.sendAimAction(AimActionType.DO_AIM);
  }

  /** Asks the server for the next level up or down; the cannon changes with its answer. */
  send_bullet_info(up: boolean) {
    if (!this.isSeated || !isLevel(this.cannon.lv_cannon + (up ? 1 : -1))) return;
    this.table.send_data4(
      M.SUB_C_BULLET_OPERATE,
      new M.CMD_C_BulletOperate({ bulletLevel: this.cannon.lv_cannon, nOperateFlag: +up }),
    );
    FishAudioUtils.playMusic('lampBegin');
  }

  on_event_aim_action({ aimActionType }: M.CMD_S_AimAction) {
    if (aimActionType === AimActionType.STOP_AIM && GameData.isOpenAim) this.closeAim();
  }

  /** The fish is caught or gone. A lock that followed it waits for another. */
  lose(fish: Fish) {
    if (fish !== this.aimFish) return;
    GameData.isPauseAim = true;
    this.aimFish = undefined;
    this.stopFiring();
    this.askForFish();
  }

  /** While the sea is emptied, nothing in it can be chosen. */
  askForFish() {
    if (this.table.isRunning && GameData.isOpenAim && !this.aimFish) this.table.m_pTastLayer.ShowMsg(CHOOSE_FISH);
  }

  ceaseFire() {
    GameData.isAutoFire = false;
    this.locPoint = undefined;
    this.closeAim();
  }

  hearRoom() {
    this.unheard = 0;
  }

  private pointOf(touch: Touch) {
    return this.table.node.toLocal(touch);
  }

  private touchStart({ detail: touch }: NodeTouch) {
    if (!this.isArmed) return;
    if (GameData.isOpenAim) this.openAim(this.table.sea.fishUnder(this.pointOf(touch)));
    if (!this.passesGoldGate()) return;
    if (!hasBulletLeft()) return this.table.m_pTastLayer.ShowMsg(TOO_MANY);
    if (GameData.isOpenAim) return;
    this.locPoint = this.pointOf(touch);
    if (GameData.isAutoFire) return;
    this.holding.push(touch);
    this.schedule(this.autoFire, GameData.autoFireInterval);
  }

  private touchMove({ detail: touch }: NodeTouch) {
    if (wayOf(touch) >= SLACK) this.locPoint = this.pointOf(touch);
  }

  private touchEnd(event: NodeTouch) {
    this.touchCancel(event);
    if (!this.isArmed || !this.passesGoldGate() || GameData.isOpenAim || !hasBulletLeft()) return;
    if (GameData.isAutoFire) return this.touchMove(event);
    this.locPoint = this.pointOf(event.detail);
    if (Math.abs(now() - GameData.bulletLaunchLastTime) < GameData.bulletIntervalTime) return;
    GameData.bulletLaunchLastTime = now();
    this.touchFire();
  }

  private touchCancel({ detail: touch }: NodeTouch) {
    this.holding = this.holding.filter((other) => other !== touch);
    if (!this.holding.length && !GameData.isAutoFire && !GameData.isOpenAim) this.unschedule(this.autoFire);
  }

  private passesGoldGate() {
    const affords = GameData.affordsShot();
    this.table.heads.seats[GameData.selfSeatId].noMoneyFlag.active = !affords;
    return affords;
  }

  private autoFire() {
    if (!this.isArmed || GameData.isPauseAim) return;
    if (!hasBulletLeft()) this.table.m_pTastLayer.ShowMsg(TOO_MANY);
    if (!hasBulletLeft() || !this.passesGoldGate()) {
      GameData.isAutoFire = false;
      this.stopFiring();
    } else if (this.aimFish && !this.aimFish.isOnScreen) this.lose(this.aimFish);
    else {
      const finger = this.holding.at(-1);
      if (finger) this.locPoint = this.pointOf(finger);
      this.touchFire();
    }
  }

  private touchFire() {
    if (this.unheard * GameData.autoFireInterval >= MOST_UNHEARD_SECONDS) return;
    const { table, cannon, aimFish } = this;
    table.heads.seats[cannon.cannonId].anim_position.active = false;
    if (aimFish) this.locPoint = aimFish.node.position;
    if (this.locPoint) cannon.setCannonByPoint(this.locPoint);
    if (!table.battery.fire(cannon, aimFish)) return;
    GameData.selfBulletCnt = cannon.runningBullet.length;
    this.unheard += 1;
    this.sendUserFire(cannon.lv_cannon, cannon.bearing);
    FishAudioUtils.playUnlessHushed(cannon.lv_cannon < FireLevel.FL_FOUR ? 'fireNormal' : 'fireSuper');
  }

  private sendUserFire(bulletLevel: number, angle: number) {
    const { table, aimFish } = this;
    const shot = { chair_id: GameData.selfSeatId, bulletLevel, angle };
    if (aimFish)
      table.send_data4(
        M.SUB_C_USER_FIRE_2,
        new M.CMD_C_UserFire_2({ ...shot, bOpenAim: true, fishId: aimFish.fishId }),
      );
    table.send_data4(M.SUB_C_USER_FIRE, new M.CMD_C_UserFire({ ...shot, nFlag: aimFish ? 1 : 0 }));
  }

  private sendAimAction(aimActionType: number) {
    this.table.send_data4(M.SUB_C_AIM_ACTION, new M.CMD_C_AimAcion({ aimActionType }));
  }

  private openAim(fish: Fish | undefined) {
    if (!fish) return this.askForFish();
    GameData.isPauseAim = false;
    this.aimFish = fish;
    Object.assign(this.aimFlag, { active: true, scale: markScale(fish.fishType), position: fish });
    this.schedule(this.autoFire, GameData.autoFireInterval);
  }

  closeAim() {
    GameData.isOpenAim = GameData.isPauseAim = false;
    this.aimFish = undefined;
    this.aim_clock.stop();
    this.resumeAutoFire();
  }

  private resumeAutoFire() {
    this.stopFiring();
    if (GameData.isAutoFire) this.schedule(this.autoFire, GameData.autoFireInterval);
  }

  /** Whatever the way of firing was. The button shows what the flags say now. */
  private stopFiring() {
    const { isAutoFire, isOpenAim } = GameData;
    const look = isOpenAim ? (isAutoFire ? '3_gray' : 'gray') : isAutoFire ? '3' : '1';
    this.unschedule(this.autoFire);
    this.holding = [];
    this.aimFlag.active = false;
    this.autoFireBtn.load(`textures/fish/image/tools_ai_${look}`);
  }
}
