/** The tiles of a seat: its rows along the table's edge, and its pile towards the middle. */
import {
  bind,
  type Children,
  type Finder,
  type Node,
  type NodeProps,
  node,
  type Point,
  Sprite,
  sprite,
  times,
} from '../../engine/index.ts';
import { type Faces, facesAcross, GetHandMahResPath, GetMingMahResPath } from '../../Public/cards/tilePictures.ts';
import { MAH_COMBO_COUNT, MAH_HAND_COUNT, MAH_PLAY_COUNT } from '../common/GameData.ts';
import { OwnTiles } from '../OwnTiles.ts';
import { MELD_PLACES, PlayMahUI } from '../PlayMahUI.ts';
import { DRAWN_SLOT } from '../slots.ts';
import { TileRow } from '../TileRow.ts';
import { MIDDLE_Y, OWN_VIEW, type SeatPlan, WIDEST } from './plan.ts';

const PILE_LINE = 10;
const PILE_STEP = 28;
/** Melds lie a little closer than a hand stands, which parts them from each other. */
const MELD_SHRINK = 0.94;

/** How a row of tiles runs. */
type RowPlan = Pick<SeatPlan, 'along' | 'across' | 'step'>;

/** Gives a tree a `TileRow` over these of its nodes. */
export const withTiles = (tree: Node, places: Node[], faces: Faces = GetMingMahResPath) =>
  bind(tree, TileRow, { faces, places: places.map((place) => place.need(Sprite)) });

const tileRow = (name: string, props: NodeProps, faces: Faces, places: Node[]) =>
  withTiles(node(name, props, places), places, faces);

/** What lies lower on the screen covers the thickness of what lies above it. */
const place = (name: string, props: NodeProps & Point, children?: Children) =>
  sprite(name, { order: -props.y, active: false, ...props }, children);

/** A tile that is so wide along its owner's edge of the table. */
const lyingSize = ({ across }: RowPlan, step: number) =>
  across ? { w: (step * 80) / 60, h: (step * 70) / 60 } : { w: step, h: step * 1.5 };

const lyingFaces = ({ across }: RowPlan) => (across ? facesAcross(across) : GetMingMahResPath);

/** In the rows' space, whose origin is the middle of the 14 slots. */
function slotAt({ along, step }: RowPlan, slot: number): Point {
  const way = step * (slot - DRAWN_SLOT / 2 + (slot === DRAWN_SLOT ? 0.12 : -0.12));
  return { x: along.x * way, y: along.y * way };
}

function standingRow(view: number, plan: SeatPlan) {
  const { across, step } = plan;
  const size = across ? { w: step * 0.8, h: (step * 100) / 60 } : lyingSize(plan, step - 1);
  const marks = () => [
    sprite('handmahmask', { picture: 'mahjong/cover', ...size, active: false }),
    sprite('ImageTip2', { picture: 'mahjong/pointer', y: size.h / 2 + 4, scale: 0.8, active: false }),
  ];
  const slots = times(MAH_HAND_COUNT, (slot) =>
    place(`HandMah${view}_${slot}`, { ...slotAt(plan, slot), ...size }, view === OWN_VIEW ? marks() : []),
  );
  return tileRow(
    'Hand',
    { order: across ? -1 : 0 },
    across ? () => `mahjong/${across}/hidden` : GetHandMahResPath,
    slots,
  );
}

export function openRow(name: string, view: number, plan: RowPlan) {
  const size = lyingSize(plan, plan.step - 0.5);
  const slots = times(MAH_HAND_COUNT, (slot) => place(`MingMah${view}_${slot}`, { ...slotAt(plan, slot), ...size }));
  return tileRow(name, {}, lyingFaces(plan), slots);
}

/** A meld takes the room of three slots; a kong's fourth tile lies on its middle one. */
export function meldRow(view: number, plan: RowPlan) {
  const size = lyingSize(plan, plan.step * MELD_SHRINK - 0.5);
  const places = times(MAH_COMBO_COUNT * MELD_PLACES, (i) => {
    const [meld, tile] = [Math.floor(i / MELD_PLACES), i % MELD_PLACES];
    const name = `ComboMah${view}_${meld}_${tile}`;
    const at = (offset: number) => slotAt(plan, 3 * meld + 0.94 + offset * MELD_SHRINK);
    if (tile < 3) return place(name, { ...at(tile - 1), ...size });
    return place(name, { x: at(0).x, y: at(0).y + plan.step / 5, ...size, order: 1000 });
  });
  return tileRow('Melds', {}, lyingFaces(plan), places);
}

/** Lines of ten from their owner's left; each next line is nearer to them. */
function pile(view: number, plan: SeatPlan) {
  const { along, pileFrom } = plan;
  const out = { x: along.y, y: -along.x };
  const places = times(MAH_PLAY_COUNT, (i) => {
    const way = PILE_STEP * ((i % PILE_LINE) - (PILE_LINE - 1) / 2);
    const depth = ((PILE_STEP * 80) / 60) * (Math.floor(i / PILE_LINE) + 0.5);
    const at = { x: along.x * way + out.x * depth, y: along.y * way + out.y * depth };
    return place(`PlayedMah${view}_${i}`, { ...at, ...lyingSize(plan, PILE_STEP - 0.5) });
  });
  return node('Pile', { x: out.x * pileFrom, y: MIDDLE_Y + out.y * pileFrom, widest: WIDEST }, [
    tileRow('Discards', {}, lyingFaces(plan), places),
  ]);
}

/** A tile as it is held up for all to see. */
export const heldUpTile = (name: string, props: NodeProps = {}) =>
  sprite(name, { w: 64, h: 96, active: false, ...props }, [sprite('Rim', { picture: 'mahjong/rim' })]);

/** The player's own rows stand on their foot, and take the touches of a raised tile too. */
const ownLine = ({ step }: SeatPlan) => ({ y: 0.75 * step, w: (MAH_HAND_COUNT + 0.5) * step, h: 2.25 * step });

/** "Tiles<view>". What is shown above all seats' tiles is in the seat's "Signs". */
export const seatTiles = (view: number, plan: SeatPlan) =>
  node(`Tiles${view}`, { isolated: true }, [
    pile(view, plan),
    node('Rows', plan.rows, [
      node('Line', view === OWN_VIEW ? ownLine(plan) : {}, [
        meldRow(view, plan),
        openRow('LaidOpen', view, plan),
        openRow('Open', view, plan),
        standingRow(view, plan),
      ]),
    ]),
    view === OWN_VIEW && sprite('GangMah', { x: -144, y: MIDDLE_Y, w: 34, h: 51, active: false }),
  ]);

/** Makes the component of a seat's tiles, once the scene's tree stands. */
export function bindTiles(at: Finder, view: number, listener: OwnTiles['listener']) {
  const [tiles, signs] = [`Tiles${view}`, `Signs${view}`];
  const row = (name: string) => at(`${tiles}/Rows/Line/${name}`, TileRow);
  const members = {
    m_phandMahsNode: row('Hand'),
    m_pComboMahNode: row('Melds'),
    m_pMingMahNode: row('Open'),
    m_pJiaoMahNode: row('LaidOpen'),
    m_pPlayedMahNode: at(`${tiles}/Pile/Discards`, TileRow),
    m_pImgPlayingMah: at(`${signs}/PlayingMah`, Sprite),
    fanPicture: at(`${signs}/ImageFan`, Sprite),
    m_pImgArrow: at(`Player${view}/Arrow`, Sprite),
  };
  if (view !== OWN_VIEW) return at(tiles).addComponent(PlayMahUI, members);
  return at(tiles).addComponent(OwnTiles, {
    ...members,
    listener,
    touchArea: at(`${tiles}/Rows/Line`),
    kongTile: at('GangMah', Sprite),
    slots: row('Hand').places.map(({ node }) => {
      const [cover, hintMark] = node.children;
      return { node, x: node.x, cover, hintMark };
    }),
  });
}
