/** The fish table. All its layers have their origin in the middle of the screen. */
import { bind, canvas, node, Sprite, Swarm, sprite, times } from '../engine/index.ts';
import { Battery } from '../fishing/Battery.ts';
import { Cannon } from '../fishing/Cannon.ts';
import { Drawer } from '../fishing/Drawer.ts';
import { FishAudioUtils } from '../fishing/FishAudioUtils.ts';
import { FishHelp } from '../fishing/FishHelp.ts';
import { GameScene311 } from '../fishing/GameScene311.ts';
import { Gunner } from '../fishing/Gunner.ts';
import { HeadNode } from '../fishing/HeadNode.ts';
import { MAX_PLAYER, UIZOrder } from '../fishing/logic/GameDefine311.ts';
import { AlertLine, BossWarning } from '../fishing/notices.ts';
import { Prize } from '../fishing/Prize.ts';
import { drawer, firingButtons } from '../fishing/prefabs/controls.ts';
import { handbook } from '../fishing/prefabs/handbook.ts';
import { cannon, seatMarks, seatMembers, seatPanel } from '../fishing/prefabs/seats.ts';
import { alertLine, bossWarning, prize, stagePanel } from '../fishing/prefabs/signs.ts';
import { water } from '../fishing/prefabs/water.ts';
import { Sea } from '../fishing/Sea.ts';
import { StageNode } from '../fishing/StageNode.ts';
import { overlays } from '../Public/dialogs/overlays.ts';
import { AimClock } from '../Public/table/AimClock.ts';
import { tableOverlayMembers, USUAL_PLACES } from '../Public/table/index.ts';
import { isH5 } from '../platform/index.ts';
import { withTableWindows } from './windows.ts';

/**
 * Builds the fish table as a stack of layers and puts the parts that run it on the root of the
 * tree. Fish, bullets and coins each get a layer of their own, handled by a Swarm. Sound, heads,
 * battery, sea and gunner are bound first, each with the nodes it needs, and three of them also
 * with the table. The table is bound last, because it collects those parts from the tree, so that
 * afterwards both sides know each other.
 */
export const sheets = ['common', 'heads', 'figures', 'sea', 'creatures'];

export function build() {
  const table = new GameScene311();
  // The drawer and the firing buttons take opposite sides: -1 and 1 on H5, 1 and -1 elsewhere.
  // Passing the negated value below keeps them from meeting.
  const drawerSide = isH5() ? -1 : 1;
  // The moving layers take their depth from UIZOrder and not from their place in the list alone.
  // Fishes and Badges share one order, so between these two it is the list that puts the badges on
  // top.
  const tree = canvas([
    water(),
    bind(node('Fishes', { order: UIZOrder.FISH_Z_ORDER }), Swarm),
    node('Badges', { order: UIZOrder.FISH_Z_ORDER }),
    bind(node('Bullets', { order: UIZOrder.BULLET_Z_ORDER }), Swarm),
    bind(node('Coins', { order: UIZOrder.COIN_Z_ORDER }), Swarm),
    sprite('AimFlag', { picture: 'textures/fish/image/aim', order: UIZOrder.AIM_FLAG_ORDER, active: false }),
    times(MAX_PLAYER, (chair) => [cannon(chair, table), seatPanel(chair, table), seatMarks(chair)]),
    prize('BossDie', 'sea/chest', 1),
    prize('GiftNode', 'sea/gift', 0.7),
    bossWarning(),
    alertLine(),
    stagePanel(),
    drawer(drawerSide, table),
    firingButtons(-drawerSide, table),
    handbook(),
    overlays(),
  ]);
  bind(tree, FishAudioUtils);
  // One entry for each chair, in the order of the chair numbers; the last bind relies on this for
  // its list of heads.
  bind(tree, HeadNode, (at) => ({ seats: times(MAX_PLAYER, (chair) => seatMembers(at, chair)) }));
  // Bullets is handed over as a node, on which the Swarm was bound when the tree was made.
  bind(tree, Battery, (at) => ({ table, bulletLayer: at('Bullets') }));
  bind(tree, Sea, (at) => ({
    table,
    fishLayer: at('Fishes'),
    badgeLayer: at('Badges'),
    coinLayer: at('Coins'),
    bossDie: at('BossDie', Prize),
    giftNode: at('GiftNode', Prize),
  }));
  bind(tree, Gunner, (at) => ({
    table,
    water: at('Water'),
    autoFireBtn: at('AutoFire', Sprite),
    aimFlag: at('AimFlag'),
    aim_clock: at('AimClock', AimClock),
  }));
  // Must stay behind the binds above: it looks up the parts they put on the tree and reads the
  // seats of HeadNode at once. That makes headNode[chair] the playerHead of the same chair, just
  // as cannons[chair] is the node named cannon0, cannon1 and so on.
  bind(tree, table, (at) => ({
    ...tableOverlayMembers(at),
    m_pTastLayer: at('Alert', AlertLine),
    places: { ...USUAL_PLACES, banner: { x: 0, y: 176, edge: 'top' } as const },
    playersOnly: [at('AutoFire'), at('Aim'), at('ChangeTable')],
    headNode: at('', HeadNode).seats.map(({ playerHead }) => playerHead),
    sea: at('', Sea),
    battery: at('', Battery),
    gunner: at('', Gunner),
    audio: at('', FishAudioUtils),
    heads: at('', HeadNode),
    cannons: times(MAX_PLAYER, (chair) => at(`cannon${chair}`, Cannon)),
    stage: at('Stage', StageNode),
    drawer: at('Drawer', Drawer),
    fishHelp: at('FishHelp', FishHelp),
    bossComing: at('BossComing', BossWarning),
  }));
  return withTableWindows(table);
}
