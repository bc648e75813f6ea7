/** The contest's awards and rules, and the player's own past seasons. */
import { g_the_game_aux } from '../../base/auxServer/class_game_aux.ts';
import type { CMD_Auxi_MatchLogResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { CONTEST_AWARDS, LAST_AWARDED_RANK, LAST_RANK } from '../../base/vocabulary/index.ts';
import { bind, column, type Node, node, sprite } from '../../engine/index.ts';
import { closingDialog } from '../../Public/charm/surfaces.ts';
import { AuxPanel } from '../../Public/dialogs/AuxPanel.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import * as kit from '../../Public/kit/index.ts';
import { LobbyAudioUtils } from '../LobbyAudioUtils.ts';
import { kingPrizes } from './kingPrizes.ts';

/**
 * The place of the records among the pages and the tabs, both of which are listed in detailPrefab.
 */
const RECORD_TAB = 2;
const { palette, type } = kit;

const RULES = [
  '每期结束时按魅力值排名，第1名成为魅力之王。',
  '在赛场点击头像即可使用道具，对别人、对自己都可以。',
  '钻石道具加减1000魅力，金币道具加减200魅力。',
  '每天对同一个人最多加减10000魅力。',
  '牌桌上的道具和每天的福袋任务也计入魅力值。',
  `前${LAST_AWARDED_RANK}名获得奖励，下一期打开比赛场即可领取。`,
];

/**
 * Ranks that earned an award stand out in lacquer. A rank past LAST_RANK is shown as the fixed
 * 第500+名 in place of its number.
 */
function seasonRow(season: number, charm: number, rank: number) {
  const color = rank <= LAST_AWARDED_RANK ? palette.lacquer : palette.inkSoft;
  return kit.listRow(`Season${season}`, { w: 660, h: 50 }, [
    kit.label('Season', { x: -300, align: 'left', text: `第${season}期`, color: palette.plum }),
    kit.label('Charm', { x: -80, align: 'left', text: `魅力值${convert_gold_tostring2(charm)}` }),
    kit.label('Rank', { x: 300, align: 'right', text: rank > LAST_RANK ? '第500+名' : `第${rank}名`, color }),
  ]);
}

/**
 * Only the records need the server. Opening their tab or turning their page goes through askFor,
 * and the answer comes back to on_notice_match_log, which fills the rows. The page last asked for
 * is kept in g_the_game_aux, outside the window.
 */
export class CharmDetaiLayer extends AuxPanel {
  host!: BusyHost;
  /** By tab. */
  pages: Node[] = [];
  rows!: Node;
  empty!: Node;
  pageBar!: kit.PageBar;

  Show(show: boolean) {
    this.node.active = show;
  }

  OnClickSpace() {
    LobbyAudioUtils.playMusic('slide_close');
    this.Show(false);
  }

  showTab(tab: number) {
    for (const [i, page] of this.pages.entries()) page.active = i === tab;
    if (tab === RECORD_TAB) return this.askFor(g_the_game_aux._cur_log_page);
    // Looking at awards or rules forgets the page, so the records open at the first one next time.
    g_the_game_aux._cur_log_page = 1;
  }

  askFor(page: number) {
    // Set before the request, because get_match_log is not handed a page.
    g_the_game_aux._cur_log_page = page;
    this.ask().get_match_log();
  }

  /**
   * The three lists run side by side: entry i of session, charm and rank is one season. Only the
   * first `size` entries count, so with a size of 2 anything from the third on is ignored.
   */
  override on_notice_match_log({ size, session, charm, rank, pageNum, totalPage }: CMD_Auxi_MatchLogResp) {
    this.answered();
    // An answer without seasons leaves the rows and the page bar as they were.
    if (size > 0) {
      this.rows.destroyChildren();
      for (const [i, season] of session.slice(0, size).entries()) this.rows.add(seasonRow(season, charm[i], rank[i]));
      this.pageBar.show(pageNum, totalPage);
    }
    // Judged by the bar and not by this answer, so an empty reply after a full one does not put
    // the note over rows that are still there.
    this.empty.active = !this.pageBar.pages;
  }
}

/**
 * The awards fill two columns of three, downwards first: the fifth, i = 4, goes to the right
 * column at y -62 - 68 = -130. Gold is given in units of ten thousand, so 50000 reads 5万; diamonds
 * are given in full.
 */
const awardPage = () =>
  node('Awards', {}, [
    sprite('Crown', { picture: 'contest/crown', x: -292, y: 114, w: 64, h: 64 }),
    kit.label('First', { x: -292, y: 62, text: '第1名', size: type.label, color: palette.lacquer }),
    kingPrizes({ x: 46, y: 84 }),
    CONTEST_AWARDS.map(({ first, last, currency, amount }, i) =>
      kit.listRow(`Award${i}`, { x: i < 3 ? -168 : 168, y: -62 - (i % 3) * 68, w: 324, h: 60 }, [
        kit.label('Ranks', { x: -142, align: 'left', text: first === last ? `第${first}名` : `第${first}-${last}名` }),
        sprite('Icon', { picture: currency === 'gold' ? 'ui/coin' : 'ui/diamond', x: 40, w: 36, h: 36 }),
        kit.figures('Amount', { x: 66, align: 'left', text: currency === 'gold' ? `${amount / 10_000}万` : amount }),
      ]),
    ),
  ]);

/**
 * Starts hidden like the records, which leaves the awards as the page first seen.
 */
const rulePage = () =>
  node(
    'Rules',
    { active: false },
    RULES.map((text, i) =>
      kit.listRow(`Rule${i}`, { y: 128 - i * 66, w: 660, h: 58 }, [
        kit.pill('Disc', { x: -298, w: 32, h: 32, color: palette.plum }),
        kit.figures('Number', { x: -298, text: i + 1, size: type.body, color: palette.ivory }),
        kit.label('Words', { x: -268, align: 'left', text, size: 22, weight: 500 }),
      ]),
    ),
  );

export function detailPrefab(host: BusyHost) {
  const window = new CharmDetaiLayer();
  const records = node('Records', { active: false }, [
    column('Rows', { y: 160, w: 660, anchor: [0.5, 1], gap: 6 }),
    kit.emptyNote('Empty', '您还没有参加过往期的比赛', { y: -30 }),
    kit.pageBar('Pages', { y: -210, sound: 'button', onTurn: (page) => window.askFor(page) }),
  ]);
  // In the order of the tabs below, since showTab picks a page by the tab's index. A new page
  // needs its tab at the same place, and RECORD_TAB must still point at the records.
  const pages = [awardPage(), rulePage(), records];
  const frame = { w: 724, h: 556, order: 70, title: '比赛详情', onClose: () => window.OnClickSpace() };
  const tree = closingDialog('CharmDetaiLayer', frame, [
    kit.tabs('Tabs', {
      y: 200,
      w: 540,
      h: 56,
      tabs: [
        ['togAward', '比赛奖励'],
        ['togRule', '比赛规则'],
        ['togRec', '我的战绩'],
      ],
      sound: 'button',
      onChange: (_tab, index) => window.showTab(Number(index)),
    }),
    pages,
  ]);
  // `pages` is handed over as built, while the other nodes are looked up by name. The handlers
  // above reach them through `window`, so they work only once this has run.
  return bind(tree, window, (at) => ({
    host,
    pages,
    rows: at('Rows'),
    empty: at('Empty'),
    pageBar: at('Pages', kit.PageBar),
  }));
}
