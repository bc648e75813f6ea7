/** The create-room form of the Corvale and Elmsby editions: the regional mahjong in two variants, and landlord. */
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { BoxHost } from '../../Public/dialogs/LoadingLayer.ts';
import { CORVALE } from '../../Public/edition.ts';
import { LANDLORD, TWO_LANDLORD } from '../plaza/roomList.ts';
import { BasePad, basePadPrefab } from './BasePad.ts';
import { CMJ, MMJ } from './formats.ts';
import type { Option } from './page.ts';
import { CUSTOM, capsOf, landlord, mahjong } from './pages298.ts';
import { type FormHost, RuleForm, ruleFormPrefab } from './RuleForm.ts';

/**
 * Both mahjong variants share the page '298' and differ in the choice `mj`, while landlord has a
 * page of its own. `kind` is worked out from the current page and choices, so it changes as they
 * do.
 */
export class Rule298Layer extends RuleForm<'298' | 'DDZ'> {
  readonly pages = { 298: mahjong, DDZ: landlord };
  protected readonly edition = CORVALE;
  protected current: '298' | 'DDZ' = '298';

  m_pPanelDi!: BasePad;
  m_bIsMatch = false;

  get kind() {
    if (this.current === 'DDZ') return this.choices.players === 2 ? TWO_LANDLORD : LANDLORD;
    return g_the_global_data.get_kind_id();
  }

  /**
   * The order matters: the tab and the number of players settle `kind`, and only then can the
   * stored rule of that kind be restored.
   */
  ShowLayer(show: boolean, isMatch = false, kind = CORVALE, friends: readonly number[] = []) {
    this.m_bIsMatch = isMatch;
    this.m_setUserids = friends;
    this.node.active = show;
    this.m_pPanelDi.node.active = false;
    if (!show) return;
    const isLandlord = kind === LANDLORD || kind === TWO_LANDLORD;
    this.onTab(isLandlord ? 'DDZ' : 'CMJ');
    if (isLandlord) this.change({ players: kind === TWO_LANDLORD ? 2 : 3 });
    this.restore(this.kind);
    // The restored rule may be of the other variant, and the tab has to follow it.
    if (this.choices.mj === MMJ) this.showPage('298', 'MMJ');
  }

  onTab(data: string) {
    this.showPage(data === 'DDZ' ? data : '298', data);
    this.change({ match: +this.m_bIsMatch });
    const variant = data === 'MMJ' ? MMJ : CMJ;
    // Picks only on a real change, so that a tab already in force leaves the choices alone.
    if (data !== 'DDZ' && variant !== this.choices.mj) this.pick('mj', variant);
  }

  override choose(option: Option) {
    super.choose(option);
    if (option.key === 'base' && option.value === CUSTOM) this.m_pPanelDi.open();
  }

  setCustomBase(custom: number) {
    this.change({ custom });
  }

  confirm() {
    // `cap` is a position in the list from `capsOf`, the first by default.
    const { cap = 0, base, custom, js } = this.choices;
    const choices = { ...this.choices, js: this.m_bIsMatch ? undefined : js };
    if (this.current === 'DDZ') return this.openRoom(choices);
    // The form's markers become real values: with CUSTOM chosen and 30 typed, `base` is sent as
    // 30. Landlord has returned before this.
    const worked = { fd: capsOf(choices)[cap], base: base === CUSTOM ? custom : base };
    this.openRoom({ ...choices, ...worked });
  }
}

export function rule298Prefab(lobby: FormHost & BoxHost) {
  const form = new Rule298Layer();
  const pad = basePadPrefab(lobby.m_pTIpNodeComponent, (base) => form.setCustomBase(base));
  // `ShowLayer` hides the pad on each call, so it must be set before the form is first shown.
  form.m_pPanelDi = pad.need(BasePad);
  const tree = ruleFormPrefab('Rule298Layer', form, lobby, [
    ['CMJ', g_config.m_MapSelectGame.find(form.kind) ?? '', true],
    ['MMJ', '特色麻将', true],
    ['DDZ', '斗地主', true],
  ]);
  tree.add(pad);
  return tree;
}
