/** What plays in a hole. Each node tells of its clip's end by an event, and the board decides what follows. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import * as Words from '../base/vocabulary/index.ts';
import { type ClipPlayer, Component, inBackground, randomInt, type Sprite } from '../engine/index.ts';
import { g_GameData } from './logic/GameClientData315.ts';
import { ANIMALS } from './logic/odds.ts';

export const standClip = (animal: number) => `${ANIMALS[animal].clip}standby`;
export const hitClip = (animal: number) => `${ANIMALS[animal].clip}hit`;
export const animalPicture = (animal: number) => `zodiac/animal/${animal}`;

/** An animal that stands or flinches. It is hidden at all other times. */
export class AniNode extends Component {
  animal = 0;
  m_pHoleNum = 0;
  m_pAnimation!: ClipPlayer;

  override onAttach() {
    // A blow falls as the finger comes down, not when it lifts.
    this.node.on('touchstart', this.OnClickEvent, this);
    this.node.takesAllFingers = true;
    this.m_pAnimation.onEnd = () => {
      if (!g_GameData.m_bStopAni[this.m_pHoleNum][this.animal]) this.PlayAnimate(standClip(this.animal));
    };
  }

  PlayAnimate(clip: string) {
    if (clip === hitClip(this.animal) && (!this.node.active || inBackground())) return;
    this.node.active = true;
    this.m_pAnimation.play(clip);
  }

  StopStandAni() {
    this.node.active = false;
    NotificationCenter.postNotification(Words.MSG_DOWN_START_ANI_EVENT, this.animal, this.m_pHoleNum);
  }

  OnClickEvent() {
    g_GameData.m_bAutoPlay = false;
    NotificationCenter.postNotification(Words.MSG_CLICK_ANI_EVENT, this.animal, this.m_pHoleNum);
  }
}

/** Shows while its one clip plays. Behind a hidden page that is over at once, or all holes would move together later. */
export class OneShot extends Component {
  m_pAnimation!: ClipPlayer;

  override onAttach() {
    this.m_pAnimation.onEnd = () => {
      this.node.active = false;
      this.onEnd?.();
    };
  }

  PlayAnimate() {
    if (inBackground()) return this.onEnd?.();
    this.node.active = true;
    this.m_pAnimation.play();
  }

  protected onEnd?(): void;
}

/** Shows any of the twelve on its way through the hole. */
abstract class Passage extends OneShot {
  m_pHoleNum = 0;
  m_pAniSprite!: Sprite;
  protected mark_id = 0;

  carry(animal: number) {
    this.mark_id = animal;
    this.m_pAniSprite.load(animalPicture(animal));
    this.PlayAnimate();
  }
}

export class AniNodeUp extends Passage {
  protected override onEnd() {
    NotificationCenter.postNotification(Words.MSG_UP_ANI_EVENT, this.mark_id, this.m_pHoleNum);
  }
}

export class AniNodeDown extends Passage {
  protected override onEnd() {
    const pause = (5 + randomInt(3)) / 10;
    NotificationCenter.postNotification(Words.MSG_DOWN_END_ANI_EVENT, pause, this.m_pHoleNum);
  }
}
