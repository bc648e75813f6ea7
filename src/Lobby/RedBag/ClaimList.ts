/** The page of an opened packet: who has taken how much, and what there is to do next. */
import { base64_decode } from '../../base/text/textCodings.ts';
import { PACKET } from '../../base/vocabulary/promotion.ts';
import { bind, Component, Label, type Node, node, sprite, times } from '../../engine/index.ts';
import { Speaker, withSpeaker } from '../../Public/chat/Speaker.ts';
import {
  button,
  chip,
  emptyNote,
  figures,
  label,
  listRow,
  note,
  PopIn,
  type Press,
  palette,
  titledPanel,
  type,
} from '../../Public/kit/index.ts';
import { memberBadge, portrait } from '../../Public/table/headParts.ts';
import { type struct_packet_info_data, waitingText } from './packet.ts';
import { Sender, senderPrefab } from './Sender.ts';

/** A number is the seconds until a new packet may be sent. */
export type NextStep = 'share' | 'reward' | 'shareMine' | number;

/**
 * The layer calls setPacketInfo for the rows and offer for the bottom of the envelope. Both only
 * fill, show or hide nodes that claimListPrefab has built.
 */
export class ClaimList extends Component {
  sender!: Sender;
  getPacketContentLabel!: Label;
  noOneFlagNode!: Node;
  shareBtnBode!: Node;
  getOneDayBtnBode!: Node;
  shareMineBtnBode!: Node;
  leftTimeLabel!: Label;
  /**
   * One entry for each share of a packet, in the order of the claims. The rows are built once and
   * reused for each packet.
   */
  playerNodes: { who: Speaker; gold: Label; luck: Node }[] = [];

  /**
   * Expects a list that is already whole: takeClaims calls it only after take has returned true
   * for the last reply.
   */
  setPacketInfo({ claimers, claimedCount, leftGold, luckiest }: struct_packet_info_data) {
    this.noOneFlagNode.active = claimedCount <= 0;
    this.getPacketContentLabel.text = `已领取：${claimedCount}/${PACKET.parts}，剩余金币：${leftGold}`;
    for (const [i, { who, gold, luck }] of this.playerNodes.entries()) {
      // A row needs both a counted claim and a received one. If 4 are counted but only 3 have
      // arrived, the fourth row is hidden rather than filled from undefined.
      const claimer = i < claimedCount ? claimers.at(i) : undefined;
      who.node.active = claimer !== undefined;
      if (!claimer) continue;
      who.showListed(claimer.userid, base64_decode(claimer.nickName), claimer.faceUrl);
      gold.text = `${claimer.claimedGold}金币`;
      // Until the packet is empty luckiest is -1, which matches no row, so the mark cannot appear
      // early.
      luck.active = i === luckiest;
    }
  }

  /**
   * Shows exactly one of the three buttons or the waiting label. The number is tested by its type,
   * not its truth, so a wait of 0 seconds still shows the label instead of leaving the place
   * blank.
   */
  offer(step: NextStep) {
    this.shareBtnBode.active = step === 'share';
    this.getOneDayBtnBode.active = step === 'reward';
    this.shareMineBtnBode.active = step === 'shareMine';
    this.leftTimeLabel.node.active = typeof step === 'number';
    if (typeof step === 'number') this.leftTimeLabel.text = waitingText(step);
  }
}

/**
 * Rows are 58 high and 62 apart: row 0 stands at 146, row 1 at 84, row 5 at -164. Each starts
 * hidden until setPacketInfo finds a claimer for it.
 */
function claimer(i: number) {
  const row = listRow(`Claimer${i}`, { y: 146 - 62 * i, w: 460, h: 58, active: false }, [
    node('Head', { x: -196, y: 2 }, portrait(48)),
    memberBadge({}),
    label('Name', { x: -162, y: 2, align: 'left' }),
    chip('Luck', { x: 56, look: 'gold', text: '手气最佳' }),
    figures('Gold', { x: 216, y: 2, align: 'right', size: type.body, color: palette.lacquer }),
  ]);
  return withSpeaker(row, palette.ink);
}

export function claimListPrefab(press: Press, onClose: () => void, entries: Node) {
  // The three buttons share one place, which works because offer shows one at a time. Share and
  // ShareMine both send 'share': the layer decides by the player's packet id whether to resend a
  // packet or ask for a new one.
  const next = (name: string, text: string, data: string) => button(name, { y: -176, w: 250, text, data, ...press });
  const tree = titledPanel(
    'Claims',
    { y: -14, w: 860, h: 560, title: '天天红包', active: false, sound: press.sound, onClose },
    [
      sprite('Envelope', { picture: 'redbag/opened', x: -246, y: -4 }, [
        senderPrefab({ y: 6 }),
        note('Promise', { y: -100, color: palette.cream, text: `${PACKET.parts}人领完，发起人得1天月会员` }),
        next('Share', '继续分享', 'share'),
        next('Reward', '领取1天月会员', 'getOneDayVip'),
        next('ShareMine', '我也发一个', 'share'),
        label('Waiting', { y: -172, size: type.label, color: palette.gold }),
      ]),
      node('List', { x: 164 }, [
        label('Summary', { y: 204, color: palette.jade }),
        times(PACKET.parts, claimer),
        emptyNote('Nobody', '还没有人领取，快分享给好友吧', { picture: 'redbag/nobody', active: true }),
        entries,
      ]),
    ],
  );
  tree.addComponent(PopIn);
  // The paths must match the node names above, and the row paths must match the names that claimer
  // builds from i.
  return bind(tree, ClaimList, (at) => ({
    sender: at('Sender', Sender),
    getPacketContentLabel: at('Summary', Label),
    noOneFlagNode: at('Nobody'),
    shareBtnBode: at('Share'),
    getOneDayBtnBode: at('Reward'),
    shareMineBtnBode: at('ShareMine'),
    leftTimeLabel: at('Waiting', Label),
    playerNodes: times(PACKET.parts, (i) => ({
      who: at(`Claimer${i}`, Speaker),
      gold: at(`Claimer${i}/Gold`, Label),
      luck: at(`Claimer${i}/Luck`),
    })),
  }));
}
