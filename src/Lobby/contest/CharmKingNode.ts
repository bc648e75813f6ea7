/** The contest tab's panel: the season, the past kings, and the last season's award. */
import { auxFor } from '../../base/auxServer/class_game_aux.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type * as Plaza from '../../base/messages/plaza/CMD_Plaza.ts';
import { hoursText } from '../../base/text/timeLeft.ts';
import { act, bind, finder, Label, type Node, node, row, ScrollView, sprite } from '../../engine/index.ts';
import { CharmHead, nameLine, portrait, withCharmHead } from '../../Public/charm/CharmHead.ts';
import { charmUser, type SentUser } from '../../Public/charm/charmUser.ts';
import { BROWN, GAIN } from '../../Public/charm/inks.ts';
import { AuxPanel } from '../../Public/dialogs/AuxPanel.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import * as kit from '../../Public/kit/index.ts';
import { fadeIn } from '../../Public/kit/index.ts';
import { awardPopUp } from './awardPopUp.ts';

const SETTLING = 2;
const DAY = 86_400;
const FADE_SECONDS = 0.15;
const ROW_SECONDS = 0.07;
const ROWS = [0, 1, 2, 3] as const;
const { palette, material, type } = kit;

export function seasonTimeText(seconds: number) {
  return seconds > DAY ? `${Math.ceil(seconds / DAY)}天` : hoursText(seconds);
}

function kingRow(season: number, king: SentUser) {
  const tree = kit.piece(`King${season}`, { w: 344, h: 76 }, [
    kit.label('Season', { x: -131, y: 4, size: type.small, text: `第${season}期`, color: palette.plum }),
    portrait({ x: -68, y: 4, size: 54 }),
    nameLine({ x: -32, y: 19 }),
    kit.figures('Charm', { x: -32, y: -11, align: 'left', size: type.body }),
  ]);
  const look = { nameWidth: 194, memberColor: BROWN, ink: () => GAIN, charmPrefix: '魅力值：' };
  withCharmHead(tree, look).need(CharmHead).SetValue(charmUser(king));
  return tree;
}

/** Its own node holds the pop-up; the rest lies on the tab's field. */
export class CharmKingNode extends AuxPanel {
  host!: BusyHost;
  board!: Node;
  /** Under the season or the notice of its end. */
  ground!: Node;
  /** The past kings in their frame. */
  hall!: Node;
  /** Offers another try where they would be. */
  failure!: Node;
  m_pCharmcroll!: ScrollView;
  season!: Node;
  m_pCharmDate!: Label;
  m_pCharmLastDate!: Label;
  m_pTipNode!: Node;
  m_pKingTxt!: Node;
  private m_svRecodListData = { curpage: 0, allpage: 0, isprocessing: false };

  /** The aux client goes on by itself from the season to the first page of kings, and from each page to the award. */
  setVisible(visible: boolean) {
    this.node.active = this.board.active = visible;
    if (!visible) return this.answered();
    // Each part comes with what it tells.
    for (const part of [this.ground, this.season, this.m_pTipNode, this.hall, this.failure]) part.active = false;
    this.m_pCharmcroll.content.stopActions();
    this.m_pCharmcroll.content.destroyChildren();
    this.m_pCharmcroll.scrollToStart();
    this.m_svRecodListData = { curpage: 0, allpage: 0, isprocessing: false };
    const aux = this.ask();
    aux._cur_charm_king_page = 1;
    aux.get_match_info();
  }

  OnScrollowEvent() {
    const paging = this.m_svRecodListData;
    if (!this.m_pCharmcroll.atEnd || paging.curpage >= paging.allpage || paging.isprocessing) return;
    paging.isprocessing = true;
    const aux = auxFor(this);
    aux._cur_charm_king_page = paging.curpage + 1;
    aux.get_match_list();
  }

  override on_notice_match_info({ session, state, endTime, charm }: Plaza.CMD_Auxi_MatchInfoResp) {
    fadeIn(this.ground, FADE_SECONDS);
    this.m_pTipNode.active = state === SETTLING;
    this.season.active = state !== SETTLING;
    if (state !== SETTLING) {
      this.m_pCharmDate.text = `第${session}期`;
      this.m_pCharmLastDate.text = seasonTimeText(endTime);
    }
    this.m_pKingTxt.active = session === 1;
    g_the_global_data.set_self_charm(charm);
    this.answered();
  }

  override on_notice_match_kinglist(page: Plaza.CMD_Auxi_KingListResp) {
    const { content } = this.m_pCharmcroll;
    if (!this.hall.active) fadeIn(this.hall, FADE_SECONDS);
    const addRow = (k: (typeof ROWS)[number]) => {
      const standing = { userId: page.userIdList[k], charm: page.charm[k], memberOrder: page.memberOrder[k] };
      const king = { ...standing, nickName: page[`nickName${k}`], faceUrl: page[`faceUrl${k}`] };
      fadeIn(content.add(kingRow(page.matchId[k], king)), FADE_SECONDS, ROW_SECONDS / 2);
    };
    // A page that is not full is the last.
    const paging = { curpage: page.pageNum, allpage: page.totalPage, isprocessing: page.size < ROWS.length };
    // One after the other, for measuring and lettering them all would hold up a frame.
    content.run([
      ...ROWS.slice(0, page.size).map((k) => [act.wait(ROW_SECONDS), act.call(() => addRow(k))]),
      act.call(() => (this.m_svRecodListData = paging)),
    ]);
  }

  /** The kings and the award come when the overlay is gone, and are missed all the same. */
  override on_notice_error(text: string, isDeed: boolean) {
    super.on_notice_error(text, isDeed || this.board.activeInTree);
    if (isDeed) return;
    this.failure.active = !this.hall.active;
    // The next scroll asks for a missed page again.
    this.m_svRecodListData.isprocessing = false;
  }

  /** Rank 0 means that no award waits. One that comes after the player has left the tab is told at the next visit. */
  override on_notice_match_awards(award: Plaza.CMD_AUXI_MatchRewardInfoResp) {
    if (award.rank < 1 || !this.board.activeInTree) return;
    this.node.destroyChildren();
    this.node.add(awardPopUp(award, () => this.confirmAward()));
  }

  private confirmAward() {
    this.node.destroyChildren();
    auxFor(this).sure_match_awardinfo();
  }
}

/** The board lies on the tab's `field`. */
export function kingPanelPrefab(host: BusyHost, field: Node) {
  const panel = new CharmKingNode();
  const light = { color: palette.ivory };
  const board = node('CharmKingBoard', {}, [
    kit.pill('Ground', { x: -186, y: -58, w: 284, h: 40, color: material.plum.base }),
    row('Season', { x: -186, y: -58, gap: 8, active: false }, [
      kit.label('Number', { size: type.label, color: palette.gold }),
      kit.note('Caption', { ...light, text: ' 剩余时间' }),
      kit.label('Left', { size: type.label, color: palette.gold }),
    ]),
    kit.label('Settling', { ...light, x: -186, y: -58, text: '本期正在结算，请稍候', active: false }),
    node('Hall', { x: 156 }, [
      kit.patch('Case', { y: 5, w: 364, h: 314, color: material.plum.base, opacity: 150 }),
      row('Heading', { y: 140, gap: 8 }, [
        sprite('Crown', { picture: 'contest/crown', w: 32, h: 32 }),
        kit.label('Words', { text: '历届魅力之王', size: type.label, color: palette.gold }),
      ]),
      node('FirstKing', { active: false }, [
        sprite('Crown', { picture: 'contest/crown', y: 30 }),
        kit.label('Words', { ...light, y: -64, text: '您就是下一届的魅力之王！', size: type.label }),
      ]),
      kit.list('Kings', { y: -15, w: 352, h: 268, gap: 2, onScroll: () => panel.OnScrollowEvent() }),
    ]),
    node('Failure', { x: 156 }, [
      kit.label('Words', { ...light, y: 32, text: '比赛信息加载失败', size: type.label }),
      kit.smallButton('Again', {
        y: -26,
        w: 132,
        kind: 'plain',
        text: '重试',
        sound: 'button',
        onClick: () => panel.setVisible(true),
      }),
    ]),
  ]);
  const at = finder(field.add(board));
  return bind(node('CharmKingNode', { order: 75 }), panel, {
    host,
    board,
    ground: at('Ground'),
    hall: at('Hall'),
    failure: at('Failure'),
    m_pCharmcroll: at('Kings', ScrollView),
    season: at('Season'),
    m_pCharmDate: at('Number', Label),
    m_pCharmLastDate: at('Left', Label),
    m_pTipNode: at('Settling'),
    m_pKingTxt: at('FirstKing'),
  });
}
