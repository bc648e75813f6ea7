/** The create-room form of the Drumlow edition, with a tab for each of four games. */
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { isUnreleased } from '../../base/global/preferences.ts';
import { DRUMLOW } from '../../Public/edition.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { creatableGames, openableKind, TWO_LANDLORD, tableSceneOf } from '../plaza/roomList.ts';
import { pages205 } from './pages205.ts';
import { type FormHost, RuleForm, ruleFormPrefab } from './RuleForm.ts';

/**
 * Each entry is a game's kind as text: it names the page, serves as the tab's data and becomes
 * `kind` through Number. A table for two landlords has no tab of its own and lives on '102'.
 */
const TABS = ['205', '108', '212', '102'] as const;
type Tab = (typeof TABS)[number];

/** The runtime's reviewers see the edition's own game alone. */
const isUnderReview = () => isWeChatGame() && g_the_global_data.get_kind_id() === DRUMLOW && isUnreleased();

/**
 * Under review a creatable game still loses its tab unless it is the edition's own.
 */
const hasTab = (kind: number) => creatableGames().includes(kind) && (kind === DRUMLOW || !isUnderReview());

export default class RuleAllLayer extends RuleForm<Tab> {
  readonly pages = pages205;
  protected readonly edition = DRUMLOW;
  protected current: Tab = '205';

  /**
   * The page alone does not settle the game: with `players` at 2 the landlord page stores and
   * opens TWO_LANDLORD, otherwise 102.
   */
  get kind() {
    return this.choices.players === 2 ? TWO_LANDLORD : Number(this.current);
  }

  show(show: boolean, kind = 0, friends: readonly number[] = []) {
    // Set before the early return, so hiding the form without friends also drops the last
    // invitation.
    this.m_setUserids = friends;
    this.node.active = show;
    if (!show) return;
    for (const { node, data } of this.tabs) node.active = hasTab(Number(data));
    this.ShowPage(openableKind(kind));
  }

  ShowPage(kind: number) {
    const wanted = kind === TWO_LANDLORD ? '102' : `${kind}`;
    const page = TABS.find((tab) => tab === wanted && !isUnderReview()) ?? '205';
    const isForTwo = page === '102' && kind === TWO_LANDLORD;
    // The page has to be current before `change` and `restore`, since both write to the choices of
    // the page in view. `players` is set before the record is laid on: TWO_LANDLORD gives page
    // '102', 2 players and its own record, while 102 gives 3 players and the record of 102.
    this.showPage(page, page);
    if (page === '102') this.change({ players: isForTwo ? 2 : 3 });
    this.restore(isForTwo ? kind : Number(page));
  }

  onTab(data: string) {
    this.ShowPage(openableKind(Number(data)));
  }

  confirm() {
    this.openRoom(this.choices);
  }
}

export function ruleAllPrefab(lobby: FormHost) {
  const nameOf = (kind: Tab) => g_config.m_MapSelectGame.find(kind) ?? g_the_global_data.m_MapGameName.find(kind) ?? '';
  return ruleFormPrefab(
    'RuleAllLayer',
    new RuleAllLayer(),
    lobby,
    TABS.map((kind) => [kind, kind === '102' ? '斗地主' : nameOf(kind), !!tableSceneOf(openableKind(Number(kind)))]),
  );
}
