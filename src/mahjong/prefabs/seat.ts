/** A seat's player, and the signs that appear before them. */
import {
  bind,
  type Finder,
  finder,
  Label,
  type Node,
  type NodeProps,
  node,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import {
  chip,
  figures,
  lettering,
  material,
  type Press,
  palette,
  pictureButton,
  pressable,
} from '../../Public/kit/index.ts';
import { headMembers, namePlate, portrait, Spring } from '../../Public/table/headParts.ts';
import type { CVLMJScene } from '../CVLMJScene.ts';
import { GetGiftNode } from '../GetGiftNode.ts';
import { HeadNodeUI } from '../HeadNodeUI.ts';
import { PlayerUI } from '../PlayerUI.ts';
import type { SeatPlan } from './plan.ts';
import { bindTiles, heldUpTile } from './tiles.ts';

/**
 * Side of the square shared by the portrait and the seat button, in the head's own units; a
 * caller's scale, such as the result rows' 0.92, comes on top.
 */
const HEAD = 76;

const mark = (name: string, x: number, y: number, picture?: string) =>
  bind(sprite(name, { x, y, picture, active: false }), Spring);

/** "Head". Without `presses` it is only a picture. */
export function head(
  { plate, badge }: Pick<SeatPlan, 'plate' | 'badge'>,
  props: NodeProps,
  presses?: Record<'seat' | 'face', Press>,
) {
  const face = node('Portrait', { w: HEAD, h: HEAD }, portrait(HEAD));
  // The seat button stands beside HeadBack, not in it, so hiding HeadBack leaves it alone.
  // `active: false` follows the spread so that no press props can switch it on, and without
  // `presses` the spread adds nothing.
  const tree = node('Head', props, [
    pictureButton('SeatBtn', { w: HEAD, h: HEAD, ...presses?.seat, active: false }),
    node('HeadBack', {}, [
      presses ? pressable(face, presses.face) : face,
      namePlate(plate, badge),
      chip('RoomerFlag', { text: '房主', y: -32, active: false }),
      mark('ImageBanker', -41, 32, 'mahjong/banker'),
      mark('ImageTing', 41, 32),
      mark('ImageStatus', 0, 30),
    ]),
  ]);
  // Members are found by node name, so a renamed mark must be renamed here too. Asked with a class
  // the finder gives that component, without one the node: the banker's picture is fixed above,
  // while the other two marks get no picture there and are handed over as sprites.
  return bind(tree, HeadNodeUI, (at) => ({
    ...headMembers(at),
    headFrame: at('HeadBack'),
    m_pImgBanker: at('ImageBanker'),
    m_pImgTing: at('ImageTing', Sprite),
    m_pImgStatus: at('ImageStatus', Sprite),
  }));
}

/** For pictures that are passed on: the plate tells only the name. */
export function withoutPurse(made: Node) {
  const at = finder(made);
  at('Purse').active = false;
  at('Name').y = 0;
  // `makeReadable` in the result panel copies this height for its glass, so it has to run after
  // this.
  at('HeadFrame').height = 34;
  return made;
}

function seatHead(view: number, plan: SeatPlan, table: CVLMJScene) {
  const made = head(
    plan,
    { active: false },
    {
      seat: { sound: 'scene', onClick: () => table.OnClickSeat(view) },
      face: { sound: 'scene', onClick: () => table.OnClickHead(view) },
    },
  );
  // `head` knows of no seat, so the view is written to the finished component.
  made.need(HeadNodeUI).viewChair = view;
  return made;
}

/** "Player<view>". */
export const seatPlayer = (view: number, plan: SeatPlan, table: CVLMJScene) =>
  node(`Player${view}`, { ...plan.head, isolated: true }, [
    seatHead(view, plan, table),
    mark('ImageHu', 0, -30),
    mark('Arrow', plan.arrow.x, plan.arrow.y),
  ]);

const giftReceipt = () =>
  bind(
    node('Gift', { active: false }, [
      sprite('Light', { picture: 'table/result/rays', w: 220, h: 220 }),
      sprite('Ticket', { picture: 'ui/ticket', w: 72, h: 72 }),
      figures('Amount', { y: -50, size: 32, color: palette.gold, rim: palette.wine }),
    ]),
    GetGiftNode,
    (at) => ({ m_pImgLight: at('Light'), m_pImgGift: at('Ticket'), m_pBMFontGift: at('Amount', Label) }),
  );

/** "Signs<view>". */
export const seatSigns = (view: number, plan: SeatPlan) =>
  node(`Signs${view}`, { ...plan.signs, isolated: true }, [
    sprite('ImageFan', { ...plan.fan, active: false }),
    bind(
      lettering('Ready', {
        ...plan.ready,
        text: '准备',
        size: 40,
        color: material.leaf.scene[0],
        rim: material.leaf.base,
        active: false,
      }),
      Spring,
    ),
    heldUpTile('PlayingMah'),
    figures('Gain', { size: 46, color: '#FFE27A', rim: palette.wine, active: false }),
    figures('Loss', { size: 42, color: '#CDEBFA', rim: material.sea.base, active: false }),
    giftReceipt(),
  ]);

/** Joins a seat's player, tiles and signs, which stand in different layers of the scene. */
export function bindSeat(at: Finder, view: number, table: CVLMJScene) {
  // Child names repeat from seat to seat, so each lookup starts below this seat's own node.
  // `bindTiles` gets the outer finder instead, because its paths lead into Tiles, Signs and Player
  // alike; all three trees must stand before this runs.
  const [player, signs] = [finder(at(`Player${view}`)), finder(at(`Signs${view}`))];
  // An empty path gives the finder's own root. `bindTiles` runs while the members are gathered, so
  // the tiles' component exists before PlayerUI is attached.
  return player('').addComponent(PlayerUI, {
    view,
    m_pHeadNode: player('Head', HeadNodeUI),
    m_pImgHu: player('ImageHu', Sprite),
    m_pMahNode: bindTiles(at, view, table.actions),
    signs: signs(''),
    m_pImgReady: signs('Ready'),
    gift: signs('Gift', GetGiftNode),
    gain: signs('Gain', Label),
    loss: signs('Loss', Label),
  });
}
