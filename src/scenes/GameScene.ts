/** The mahjong table. Its seats go by view direction: north, east, the player's own in the south, and west. */
import {
  type Button,
  bind,
  bindLater,
  canvas,
  column,
  type Finder,
  Label,
  node,
  Sprite,
  sprite,
  Toggle,
} from '../engine/index.ts';
import { ActionNode } from '../mahjong/ActionNode.ts';
import { AnimNodeUI } from '../mahjong/AnimNodeUI.ts';
import { ClockNode } from '../mahjong/ClockNode.ts';
import { CVLMJScene } from '../mahjong/CVLMJScene.ts';
import { ViewDirection } from '../mahjong/common/GameData.ts';
import { KIND_ID } from '../mahjong/common/GameMessage.ts';
import { HuTips } from '../mahjong/HuTips.ts';
import { InfoNode } from '../mahjong/InfoNode.ts';
import { MissionNode } from '../mahjong/missions/MissionNode.ts';
import { missionPrefab } from '../mahjong/missions/prefab.ts';
import { OwnTiles } from '../mahjong/OwnTiles.ts';
import { claimPanel, declarationPanel, hintStrip } from '../mahjong/prefabs/choices.ts';
import { animations, middle } from '../mahjong/prefabs/middle.ts';
import { BUTTON_Y, OWN_VIEW, PLACES, SEATS, togglePlace } from '../mahjong/prefabs/plan.ts';
import { resultLayer } from '../mahjong/prefabs/result.ts';
import { bindSeat, seatPlayer, seatSigns } from '../mahjong/prefabs/seat.ts';
import { heldUpTile, seatTiles } from '../mahjong/prefabs/tiles.ts';
import { EndLayer } from '../mahjong/series/EndLayer.ts';
import { endLayerPrefab } from '../mahjong/series/prefabs.ts';
import { sharePrefab } from '../mahjong/share/prefab.ts';
import { WXShareLayer298 } from '../mahjong/share/WXShareLayer298.ts';
import { WinLoseNode } from '../mahjong/WinLoseNode.ts';
import { button, checkbox, note, palette, smallButton } from '../Public/kit/index.ts';
import { ButtonBar } from '../Public/table/ButtonBar.ts';
import { cardTableOverlayMembers, cardTableOverlays } from '../Public/table/index.ts';
import { toolbar } from '../Public/table/toolbar.ts';
import { withTableWindows } from './windows.ts';

/**
 * Puts the table together in two passes. build() first creates the scene component and a tree of
 * named nodes around it, then looks those nodes up by name or path and hands them to the scene,
 * its status and its effects. The names given in the tree and the names asked of the finders must
 * therefore stay equal. Clicks travel the other way, from the buttons through one callback into
 * the scene's OnClickEvent. The end, mission and share layers are left as functions, so building
 * the table does not create them.
 */
export const sheets = ['common', 'heads', 'dress', 'table', 'panels', 'tiles', 'mahjong'];

function buttons(onClick: Button['onClick']) {
  // Shared by the click buttons below, which start inactive: something else has to show each one
  // when its moment comes. The checkbox repeats only the sound and the inactive start, for it
  // takes no click handler here.
  const hidden = { sound: 'scene', onClick, active: false } as const;
  // The caption doubles as the data of the click, so rewording a button made this way also changes
  // what OnClickEvent receives: '准备' is both what the player reads and what the scene is told. The
  // two dissolve buttons avoid this by giving their own data, 'disroom' and 'dismatch'.
  const key = (text: string) => ({ ...hidden, text, data: text });
  const small = { ...hidden, w: 112, kind: 'plain' } as const;
  return [
    // No row, in which one would slide under the finger that has just got ready.
    node('FreeButtons', { y: BUTTON_Y - 2, edge: 'bottom' }, [
      button('ButtonChangeTable', { ...key('换桌'), kind: 'plain', x: -154, w: 110 }),
      button('ButtonReady', { ...key('准备'), w: 170 }),
      button('ButtonWinLose', { ...key('查看详情'), kind: 'secondary', x: 176, w: 154 }),
    ]),
    button('ButtonCancelTuoGuan', { ...key('取消托管'), icon: 'table/icon/robot', y: -266, w: 240, edge: 'bottom' }),
    column('ImageBottom', { x: 404, y: 51, anchor: [0.5, 1], gap: 8, edge: 'right' }, [
      smallButton('ButtonDiss', { ...small, text: '解散房间', data: 'disroom' }),
      smallButton('ButtonDissMatch', { ...small, text: '解散比赛', data: 'dismatch' }),
      note('tip', { text: '菜单中可解散', color: palette.ivory, active: false }),
    ]),
    checkbox('CheckBoxApplyLook', {
      sound: 'scene',
      text: '申请看牌',
      ink: palette.ivory,
      x: 358,
      y: 26,
      edge: 'right',
      active: false,
    }),
  ];
}

/**
 * Each key is a member of table.status and each string the name of a node. Without a second
 * argument the finder is asked for the node itself; with Label it is asked for that component on
 * the node.
 */
const statusMembers = (at: Finder) => ({
  readyButton: at('ButtonReady'),
  changeButton: at('ButtonChangeTable'),
  detailButton: at('ButtonWinLose'),
  takeOverButton: at('ButtonCancelTuoGuan'),
  dissolveButton: at('ButtonDiss'),
  dissolveMatchButton: at('ButtonDissMatch'),
  dissolveTip: at('tip'),
  ruleLine: at('RuleLine'),
  ruleBack: at('ImageRoomInfoBack'),
  rule: at('TextRoomInfo', Label),
});

export function build() {
  const table = new CVLMJScene();
  // Later entries lie above earlier ones, so the order of this list matters. For the player's own
  // view the first SEATS.map yields false in place of tiles, and the own tiles follow after all
  // the other seats. The signs of the seats come in a second pass, so that no seat's tiles cover
  // them.
  const tree = canvas([
    // Larger than the screen, so that the rim leaves the felt to the tiles.
    sprite('bg_sprite_298', { picture: 'table/felt', edge: 'all', y: 13, w: 1000, h: 666 }),
    middle(),
    SEATS.map((plan, view) => [seatPlayer(view, plan, table), view !== OWN_VIEW && seatTiles(view, plan)]),
    // Above the others', for a tile is dragged across them.
    seatTiles(OWN_VIEW, SEATS[OWN_VIEW]),
    sprite('diamond_arrow', { picture: 'mahjong/pointer', scale: 0.7, active: false, isolated: true }),
    heldUpTile('ImagePlayingAction', { isolated: true }),
    SEATS.map((plan, view) => seatSigns(view, plan)),
    hintStrip(),
    resultLayer(),
    animations(),
    claimPanel(table.actions),
    declarationPanel(table.actions),
    buttons((sender, data) => table.OnClickEvent(sender, data)),
    toolbar(table, { rulesPage: KIND_ID, staysOpenAfter: ['set'] }, togglePlace()),
    cardTableOverlays(PLACES),
  ]);
  bind(tree, table.status, statusMembers);
  // The pile has the same name at each seat, so the path goes through the seat's own node: view 0
  // gives 'Tiles0/Pile'.
  bind(tree, table.effects, (at) => ({
    m_pImgPlayingAction: at('ImagePlayingAction', Sprite),
    m_pDiamondArrow: at('diamond_arrow'),
    middle: [at('ImageRoomInfoBack'), ...SEATS.map((_, view) => at(`Tiles${view}/Pile`))],
  }));
  bind(tree, table, (at) => {
    // Called once for each view, and the head nodes below are taken from the same results. So
    // headNode[view] and seatViews[view].m_pHeadNode are one object, and both lists are indexed by
    // view direction.
    const seatViews = SEATS.map((_, view) => bindSeat(at, view, table));
    return {
      ...cardTableOverlayMembers(at),
      places: PLACES,
      freeButtons: at('FreeButtons'),
      seatViews,
      headNode: seatViews.map(({ m_pHeadNode }) => m_pHeadNode),
      ownTiles: at(`Tiles${OWN_VIEW}`, OwnTiles),
      m_pActionNode: at('ActionNode', ActionNode),
      m_pTingNode: at('TingNode', ButtonBar),
      m_pImgHuTipBack: at('HuTips/Strip', HuTips),
      m_pAniNode: at('AnimNode', AnimNodeUI),
      m_pInfoNode: at('InfoNode', InfoNode),
      m_pClockNode: at('ClockNode', ClockNode),
      m_pWinLoseNode: at('WinLoseNode', WinLoseNode),
      m_pToolbarLayer: at('ToolbarLayer'),
      bg_sprite_298: at('bg_sprite_298', Sprite),
      m_applyLookBtn: at('CheckBoxApplyLook', Toggle),
    };
  });
  // Has to follow the bind above, which fills m_pWinLoseNode and seatViews. Each seat adds two
  // nodes, its signs and its tiles; for the player's own view only the played tiles are listed,
  // which leaves the hand out.
  table.m_pWinLoseNode.covered = table.seatViews.flatMap(({ view, signs, m_pMahNode }) => [
    signs,
    view === OWN_VIEW ? m_pMahNode.m_pPlayedMahNode.node : m_pMahNode.node,
  ]);
  const west = table.headNode[ViewDirection.enDirectionWest];
  // The mission layer is made from the west seat's head frame, the other two from the table. The
  // frame is read only when the function runs, but west itself is taken from headNode, so this too
  // must stay behind the main bind.
  bindLater(table, {
    m_pEndLayer: () => endLayerPrefab(table).need(EndLayer),
    m_pMissionNode: () => missionPrefab(west.headFrame).need(MissionNode),
    m_pWXShareLayer: () => sharePrefab(table).need(WXShareLayer298),
  });
  return withTableWindows(table);
}
