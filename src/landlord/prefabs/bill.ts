/** The series bill's tree: a card for each chair. */

import { DEFAULT_FACE, FACE_FOLDER } from '../../base/pictures/builtInFaces.ts';
import { baseHeadNodeImgUI } from '../../baseHeadImg/baseHeadNodeImgUI.ts';
import { bind, finder, Label, type Node, node, row, Sprite, sprite, times } from '../../engine/index.ts';
import { button, dialog, figures, label, note, type Press, piece, type, well } from '../../Public/kit/index.ts';
import { dressMembers, memberBadge, portrait } from '../../Public/table/headParts.ts';
import { EndLayer, type EndPanel } from '../EndLayer.ts';
import type { LandlordScene } from '../LandlordScene.ts';

/**
 * The row places the card, so it has no x of its own. The names of its parts repeat from card to
 * card and are what panelOf looks up.
 */
const card = (chair: number) =>
  well(`Player${chair}`, { w: 236, h: 304 }, [
    piece('Back', { look: 'jade', y: 40, w: 224, h: 212 }),
    sprite('Rays', { picture: 'bill/rays', y: 58 }),
    node('Head', { y: 62 }, [portrait(116), memberBadge({ x: 46, y: -48 })]),
    label('Name', { y: -28, size: type.label }),
    figures('WinNum', { y: -108, size: 50 }),
    sprite('Win', { x: -82, y: 122 }),
  ]);

/**
 * Searches inside one card, so equal names in the other cards do not get in the way. The portrait
 * has the default face from the start.
 */
function panelOf(made: Node): EndPanel {
  const at = finder(made);
  at('ImageHead', Sprite).load(FACE_FOLDER + DEFAULT_FACE);
  return {
    ...dressMembers(at),
    name: at('Name', Label),
    total: at('WinNum', Label),
    win: at('Win', Sprite),
    rays: at('Rays'),
    head: at('Head').addComponent(baseHeadNodeImgUI),
    headFrameNode: at('Frame'),
  };
}

export function billPrefab(table: LandlordScene, chairs: number) {
  const bill = new EndLayer();
  // The handler reaches `bill` through this closure, so the layer is made before the tree and
  // bound to it at the end.
  const press: Press = { sound: 'scene', onClick: (event, tag) => bill.OnClickEvent(event, tag) };
  const cards = times(chairs, card);
  // A card is 236 wide with a gap of 16, so each chair adds 252: three chairs make 3 * 252 + 72 =
  // 828, with 44 left free on each side of the cards.
  const frame = { w: chairs * 252 + 72, h: 548, title: '总结算', panelName: 'ImageBack', order: 91, active: false };
  const tree = dialog('EndLayer', frame, [
    note('Info', { y: 212, size: type.body }),
    row('Players', { y: 24, gap: 16 }, cards),
    row('BillButtons', { y: -192, gap: 24 }, [
      button('DeleteBtn', { w: 220, kind: 'secondary', text: '返回大厅', data: 'delete', ...press }),
      button('CopyBtn', { w: 220, text: '保存战绩', data: 'copy', ...press }),
      button('CopyBtnH5', { w: 220, text: '复制战绩', data: 'copy', ...press }),
    ]),
    label('gamename', { x: 56, y: -188, align: 'right', size: type.button, active: false }),
    sprite('erweima', { picture: 'bill/code', x: 124, y: -188, active: false }),
  ]);
  // endPanel follows the order of the chairs, since `cards` are the same nodes that went into the
  // row.
  return bind(tree, bill, (at) => ({
    table,
    endPanel: cards.map(panelOf),
    panel: at('ImageBack'),
    info: at('Info', Label),
    buttons: at('BillButtons'),
    copyBtn: at('CopyBtn'),
    copyBtnH5: at('CopyBtnH5'),
    erweima: at('erweima'),
    gamename: at('gamename', Label),
  }));
}
