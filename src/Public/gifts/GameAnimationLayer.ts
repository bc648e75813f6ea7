/** Props on their way from seat to seat, and the changes of charm that they bring. It knows only points. */
import { get_effects_volume } from '../../base/global/preferences.ts';
import { PlayEffect } from '../../base/util/PlayEffect.ts';
import { CHARM_PROPS } from '../../base/vocabulary/index.ts';
import {
  act,
  animation,
  bind,
  ClipPlayer,
  Component,
  inBackground,
  Label,
  node,
  type Point,
  rgb,
  sound,
  sprite,
  times,
  visibleSize,
} from '../../engine/index.ts';
import { figures, palette } from '../kit/index.ts';
import { CLIP_SPEED, IMPACT_SECONDS, PROP_CLIPS } from './propClips.ts';

const FLIGHTS = 50;
const SOUNDS = 'sound/Prop';
/** A number begins so far left of a head. */
const NUMBER_LEFT = { flight: 50, usual: 40, lastSeat: 100 };
const LAST_SEAT = 3;
const NUMBER_RISE = 50;
/** But never nearer to the screen's left edge, nor in the end to its upper one. */
const NUMBER_MARGIN = 20;

export class CharmValueNode extends Component {
  m_pTextName!: Label;

  SetValue(delta: number) {
    this.m_pTextName.text = delta > 0 ? `+${delta}` : delta;
    this.m_pTextName.color = delta > 0 ? rgb(255, 51, 51) : rgb(10, 250, 66);
    this.m_pTextName.style = { outline: { color: delta > 0 ? palette.ivory : palette.night, width: 3 } };
  }
}

const charmValuePrefab = (at: Point) =>
  bind(
    node('CharmValue', at, [
      sprite('Icon', { picture: 'ui/charm', x: 2, w: 32, h: 32 }),
      figures('Value', { x: 19, size: 28, align: 'left' }),
    ]),
    CharmValueNode,
    (find) => ({ m_pTextName: find('Value', Label) }),
  );

export class GameAnimationLayer extends Component {
  /** One whose node is off is idle. */
  m_vGameAimation: ClipPlayer[] = [];

  /**
   * On a hidden page nothing flies: it would all set out together later. The charm rises where `receiver` says in the
   * end, if anywhere.
   */
  PlayAnim(from: Point, to: Point, flight: number, charm?: number, receiver = (): Point | undefined => to) {
    const player = this.m_vGameAimation.find(({ node }) => !node.active);
    const prop = CHARM_PROPS[flight];
    if (!player || !prop || inBackground()) return;
    const [{ node: thrown }, end] = [player, this.node.toLocal(to)];
    sound.preload(SOUNDS);
    thrown.position = this.node.toLocal(from);
    // Every scene is drawn for a head on the right, and plays from the middle of the table.
    thrown.scaleX = end.x < 0 ? -1 : 1;
    thrown.active = true;
    thrown.stopActions();
    thrown.run([act.wait(0.1), act.moveTo(0.1, end)]);
    thrown.run([act.wait(IMPACT_SECONDS), act.call(() => PlayEffect(`${SOUNDS}/${prop.clip}`, get_effects_volume()))]);
    player.speed = CLIP_SPEED;
    player.play(prop.clip);
    player.onEnd = () => {
      thrown.active = false;
      const at = charm !== undefined && receiver();
      if (!at) return;
      const { x, y } = this.node.toLocal(at);
      this.showNumber(charm, { x: x - NUMBER_LEFT.flight, y: y - 30 });
    };
  }

  playCharmAni(charm: number, at: Point, view = -1) {
    if (inBackground()) return;
    const { x, y } = this.node.toLocal(at);
    this.showNumber(charm, { x: x - (view === LAST_SEAT ? NUMBER_LEFT.lastSeat : NUMBER_LEFT.usual), y });
  }

  private showNumber(charm: number, at: Point) {
    const x = Math.max(at.x, NUMBER_MARGIN - visibleSize.width / 2);
    const y = Math.min(at.y, visibleSize.height / 2 - NUMBER_MARGIN - NUMBER_RISE);
    const number = this.node.add(charmValuePrefab({ x, y }));
    number.need(CharmValueNode).SetValue(charm);
    number.run([act.moveBy(0.3, { y: NUMBER_RISE }), act.wait(0.5), act.fadeOut(0.8), act.remove()]);
  }
}

/** Above the player card, which stays open while its props fly. */
export function gameAnimationPrefab() {
  const flights = times(FLIGHTS, () => animation('Flight', { clips: PROP_CLIPS, active: false }));
  return bind(node('GameAnimationLayer', { order: 93, isolated: true }, flights), GameAnimationLayer, {
    m_vGameAimation: flights.map((flight) => flight.need(ClipPlayer)),
  });
}
