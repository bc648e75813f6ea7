/** A seat's plate. Its node lies under the face, where coins and presents land. */
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { convert_gold_tostring2 } from '../base/text/moneyText.ts';
import { bind, Figures, Label, type NodeProps, node, Sprite, sprite } from '../engine/index.ts';
import { glass, label, type Press, palette, pressable, tally, type } from '../Public/kit/index.ts';
import { dressMembers, memberBadge, portrait } from '../Public/table/headParts.ts';
import { SeatHead } from '../Public/table/SeatHead.ts';

/**
 * Shows one player's face, name, badge and gold at the zodiac table. The gold comes in two ways:
 * update_gold() takes it from a user's record, and setPlayerGold() takes the running sum kept from
 * score messages. Both end in the same text. headPrefab() builds the nodes and binds them to the
 * fields that the shared seat code expects.
 */
export class HeadNodeUI315 extends SeatHead {
  update_gold({ lGold }: tagUserData) {
    this.setPlayerGold(lGold);
  }

  setPlayerGold(gold: number) {
    this.m_pTextGold.text = convert_gold_tostring2(gold);
  }
}

export function headPrefab(seat: number, place: NodeProps, press: Press) {
  // Built hidden; the scene shows the plate when its seat has a user.
  const tree = node(`HeadNode_${seat}`, { ...place, active: false, isolated: true }, [
    glass('Plate', { x: 86, w: 252, h: 74 }),
    node('HeadBack', { x: 112 }, [
      label('TextNick', { y: 15, size: type.small, weight: 500 }),
      sprite('Coin', { x: -58, y: -15, w: 24, h: 24 }),
      tally('BitmapFontLabel_coin', { x: -42, y: -15, length: 9, size: 22, align: 'left', color: palette.gold }),
      sprite('Arrow', { picture: `zodiac/arrow/${seat}`, x: 78, y: -16, scale: 0.55 }),
      memberBadge({ x: 70, y: 16 }),
    ]),
    sprite('ImageSeat', { active: false }),
    pressable(node('Head', { w: 68, h: 68 }, portrait(68)), press),
  ]);
  // The names must match those in the tree above and in the shared parts it includes. viewChair is
  // the seat on this screen, which is not the server's chair number.
  return bind(tree, HeadNodeUI315, (at) => ({
    ...dressMembers(at),
    viewChair: seat,
    m_btn: at('ImageSeat', Sprite),
    m_pImgHead: at('ImageHead', Sprite),
    m_offLine: at('offLine'),
    headFrame: at('HeadBack'),
    m_pTextNick: at('TextNick', Label),
    m_pTextGold: at('BitmapFontLabel_coin', Figures),
    purseIcon: at('Coin', Sprite),
  }));
}
