/** Anybody's card: who they are, props to throw at them, and their games. */
import type { Heard } from '../../../base/gate/commands.ts';
import { rowsIn } from '../../../base/text/json.ts';
import { finder, node, Toggle } from '../../../engine/index.ts';
import { type Card, gameDetailFrom } from '../../../Public/friends/records.ts';
import { SendFriendWSMessage } from '../../../Public/friends/requests.ts';
import { GamePropLayer, gamePropPrefab } from '../../../Public/gifts/GamePropLayer.ts';
import { tabs } from '../../../Public/kit/index.ts';
import { FriendPanel, ROW_WIDTH } from '../panel.ts';
import { PlayerInfoLayer } from './PlayerInfoLayer.ts';
import { ProfileLayer } from './ProfileLayer.ts';

/**
 * Page numbers count from 1, whereas TABS and m_mapPages count from 0; SwitchPage and the tabs'
 * onChange add the 1.
 */
export const [PLAYER_INFO_PAGE, GAME_PROP_PAGE, PROFILE_PAGE] = [1, 2, 3];
/**
 * The order must be that of m_mapPages, since SwitchPage pairs a tab with its page by index.
 */
const TABS = [
  ['TabInfo', '资料'],
  ['TabProps', '道具'],
  ['TabProfile', '战绩'],
] as const;

export class FriendInfoLayer extends FriendPanel {
  protected override readonly miniGameForm = 'small';
  m_iNumid = 0;

  /**
   * Field initialisers run from top to bottom, so the pages must stay above m_mapPages, which
   * collects them.
   */
  readonly info = new PlayerInfoLayer(this.hub).built();
  private readonly propPage = node('PropPage', { y: -70, scale: 1.1 });
  private props: GamePropLayer | undefined;
  private readonly profile = new ProfileLayer();
  readonly m_pLoadingLayer = this.busyOverlay();
  private readonly m_mapPages = [this.info.node, this.propPage, this.profile.node];

  built() {
    // The tab's data is its index from 0 as text: "1" for the props becomes page 2.
    const onChange = (_tab: unknown, data: string) => this.SwitchPage(Number(data) + 1);
    return this.frame('FriendInfoLayer', '玩家信息', [
      tabs('Tabs', { y: 194, w: ROW_WIDTH, edge: 'top', tabs: TABS, sound: 'click', onChange }),
      this.m_mapPages,
      this.m_pLoadingLayer.node,
    ]);
  }

  /**
   * The card is blanked for another user only, so opening the same one again keeps the old
   * contents until the reply. m_iNumid must be set before awaiting is called, because awaiting
   * remembers it to recognise a late reply. Without a card in the reply the page stays as it is.
   */
  override ShowLayer(show: boolean, userId = 0) {
    super.ShowLayer(show);
    this.m_pLoadingLayer.ShowLoading(false);
    if (!show) return;
    if (userId !== this.m_iNumid) this.info.SetValue(undefined);
    this.m_iNumid = userId;
    this.SwitchPage(PLAYER_INFO_PAGE);
    const take = this.awaiting((card: Card | undefined) => card && this.info.SetValue(card));
    this.hub.commands.askCard(userId, take);
  }

  /** Asks for what an unanswered request may have changed. */
  review() {
    // Works without the busy overlay, so the card stays usable, and drops the reply by the same
    // comparison that awaiting makes.
    const asked = this.m_iNumid;
    this.hub.commands.askCard(asked, (card) => card && asked === this.m_iNumid && this.info.SetValue(card));
  }

  /**
   * Also called from ShowLayer, not just by a tap, so the tabs are set here to match the page.
   * Turning to the games asks for them anew each time.
   */
  SwitchPage(number: number) {
    const at = finder(this.node);
    for (const [i, page] of this.m_mapPages.entries()) {
      page.active = i + 1 === number;
      at(TABS[i][0], Toggle).setSilently(page.active);
    }
    if (number === GAME_PROP_PAGE) this.showProps();
    if (number === PROFILE_PAGE) this.askGames();
  }

  refresh() {
    this.info.showRelation();
  }

  /** Built when it is first turned to, for with it the card's opening would hold up a frame. */
  private showProps() {
    // The layer is created at the first visit and kept; the two calls below run at every visit.
    this.props ??= this.propPage.add(gamePropPrefab(this.hub.hasPlainGifts)).need(GamePropLayer);
    this.props.SetSourcePtr(this);
    this.props.init();
  }

  private askGames() {
    // Clears the rows at once, so that the figures of the user shown before do not stand there
    // during the request.
    this.profile.SetValue([]);
    const granted = this.awaiting(({ gamedata }: Heard<'reqgamedata'>) =>
      this.profile.SetValue(rowsIn(gamedata).map(gameDetailFrom)),
    );
    // An empty reply through granted takes the overlay away and leaves the rows at zero. If the
    // card shows somebody else by now, granted does nothing, but the reason is still told.
    const refused = (reason: string) => {
      granted({});
      this.hub.tell(reason);
    };
    SendFriendWSMessage('reqgamedata', { userid: this.m_iNumid }, { granted, refused }, this.hub);
  }

  /** Shows the busy overlay until the reply, which is dropped if the card shows somebody else by then. */
  private awaiting<Reply>(take: (reply: Reply) => unknown) {
    const asked = this.m_iNumid;
    this.m_pLoadingLayer.ShowLoading(true);
    return (reply: Reply) => {
      if (asked !== this.m_iNumid) return;
      this.m_pLoadingLayer.ShowLoading(false);
      take(reply);
    };
  }
}
