/** What both create-room forms are: game tabs, and pages that are drawn from a record of choices. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { parseObject } from '../../base/text/json.ts';
import { MSG_SHOW_VIP_TIP_NODE } from '../../base/vocabulary/index.ts';
import { Button, bind, Component, column, finder, Label, type Node, node, Toggle } from '../../engine/index.ts';
import {
  button,
  checkbox,
  dialog,
  label,
  note,
  palette,
  radio,
  roundButton,
  rule,
  tab,
  type,
  well,
} from '../../Public/kit/index.ts';
import { NO_TABLE, SOON, tableSceneOf } from '../plaza/roomList.ts';
import { type Choices, friendRuleText } from './formats.ts';
import type { Option, Page, Row } from './page.ts';

export interface FormHost {
  enter_friend_room(kind: number, friends: readonly number[]): unknown;
}

export abstract class RuleForm<Name extends string> extends Component {
  abstract readonly pages: Record<Name, Page>;
  /** The page in view. */
  protected abstract current: Name;
  /** Whose record tables hold: 298 or 205. */
  protected abstract readonly edition: number;
  /** The game whose room the page in view opens. */
  abstract readonly kind: number;

  /** The friends to invite, for this one opening. */
  m_setUserids: readonly number[] = [];

  lobby!: FormHost;
  tabs!: Toggle[];
  pageNodes!: Node[];
  m_pTxtDesc!: Label;
  sure!: Button;

  /**
   * Holds a page's choices from its first change on, and keeps them while the form is closed.
   * Until then the page's `usual` stands in.
   */
  private readonly chosen: Partial<Record<Name, Choices>> = {};
  /** The option whose question mark is open. */
  private explained: Option | undefined;

  abstract onTab(data: string): void;
  abstract confirm(): void;

  protected get choices(): Choices {
    return this.chosen[this.current] ?? this.pages[this.current].usual;
  }

  /**
   * An option with a value sets it, and one without flips its key between 0 and 1. A refused
   * members' option is still picked, with 0, because the redraw that follows brings the toggle
   * back in line with the choices; the tip comes after that.
   */
  choose(option: Option) {
    const { key, value = this.choices[key] ? 0 : 1, forMembers } = option;
    const isRefused = forMembers && !g_the_global_data.getVIPLevel();
    this.pick(key, isRefused ? 0 : value);
    if (isRefused) NotificationCenter.postNotification(MSG_SHOW_VIP_TIP_NODE);
  }

  explain(option: Option) {
    // Options are compared by identity, so a second press on the same question mark closes the
    // help, and a press on another replaces it.
    this.explained = this.explained === option ? undefined : option;
    this.draw();
  }

  protected showPage(page: Name, tabData: string) {
    // Goes first because `draw` reads the page, its choices and the kind through `current`. Open
    // help belongs to the old page and is dropped with it.
    this.current = page;
    this.explained = undefined;
    for (const each of this.tabs) each.setSilently(each.data === tabData);
    for (const each of this.pageNodes) each.active = each.name === `Page${page}`;
    this.draw();
  }

  /** As the player would, with all that follows from it. */
  protected pick(key: string, value: number) {
    // `follow` is given the choices with the new value already in them. Its result is spread last,
    // so it can overrule even the value just picked.
    const choices = { ...this.choices, [key]: value };
    this.change({ ...choices, ...this.pages[this.current].follow?.(choices, key) });
  }

  protected change(changes: Choices) {
    // Builds a new record each time, so the page's `usual`, which may be what `choices` returned,
    // stays unchanged.
    this.chosen[this.current] = { ...this.choices, ...changes };
    this.draw();
  }

  /** Lays the kind's stored record on the page in view. */
  protected restore(kind: number) {
    // Where nothing can be parsed, the page keeps the choices it has. The current ones are passed
    // along because a page may fall back on them: `storedHands` keeps the present `js` when the
    // stored number is neither 4 nor 8.
    const record = parseObject(g_the_global_data.get_rule_value(kind, ''));
    if (record) this.change(this.pages[this.current].restored(record, this.choices));
  }

  /**
   * The lobby is handed just the kind and the friends, so the rule record must be stored under
   * that kind before it is called. `rule_gameid` remembers which game was opened last.
   */
  protected openRoom(choices: Choices) {
    const { kind } = this;
    g_the_global_data.set_rule_value(kind, friendRuleText(this.edition, kind, choices));
    g_the_global_data.set_config_value('rule_gameid', `${kind}`);
    this.node.active = false;
    this.lobby.enter_friend_room(kind, this.m_setUserids);
  }

  /**
   * Brings the whole page in line with the choices and is run after each change, so that one
   * choice can show, hide or reword other rows and options.
   */
  private draw() {
    const { choices, explained, kind } = this;
    const page = this.pages[this.current];
    const rowNodes = finder(this.node)(`Page${this.current}`).children;
    // Rows are matched with their nodes by position, so the column's children must keep the order
    // of `page.rows`. Options inside a row are found by name and need distinct names there.
    for (const [line, { options, when }] of page.rows.entries()) {
      rowNodes[line].active = when?.(choices) ?? true;
      for (const option of options) drawOption(finder(rowNodes[line])(option.name), option, choices, kind);
    }
    // Help closes by itself when its option no longer applies, though `explained` stays set and
    // the text returns once the option does.
    const help = explained?.when?.(choices) === false ? undefined : explained?.help?.(choices);
    // A game without a table can be looked at and its choices changed, but not confirmed. Open
    // help comes before the page's note and before NO_TABLE.
    this.sure.enabled = !!tableSceneOf(kind);
    this.m_pTxtDesc.text = help ?? (this.sure.enabled ? (page.note?.(choices) ?? '') : NO_TABLE);
    this.m_pTxtDesc.node.color = help ? palette.jade : palette.inkSoft;
  }
}

const textOf = ({ text }: Option, choices: Choices, kind: number) =>
  typeof text === 'string' ? text : text(choices, kind);

function drawOption(place: Node, option: Option, choices: Choices, kind: number) {
  const at = finder(place);
  // A switch has no value of its own and counts as ticked at 1. A radio option is ticked when its
  // key holds exactly its value.
  const isTicked = choices[option.key] === (option.value ?? 1);
  place.active = option.when?.(choices) ?? true;
  at('Toggle', Toggle).setSilently(isTicked);
  at('Label', Label).text = textOf(option, choices, kind);
  at('Label').color = isTicked ? palette.jade : palette.ink;
}

const ROW = { w: 644, h: 54 };
const OPTIONS = { x: -176, w: 500 };
const PAGE_X = 100;
const TOP = 220;

/**
 * Builds a row once, with texts taken from the page's usual choices; `draw` later rewrites the
 * option texts for the real choices and kind.
 */
function optionRow<Name extends string>(form: RuleForm<Name>, { title, options, columns = 4 }: Row, usual: Choices) {
  const place = (option: Option, at: number) => {
    const text = textOf(option, usual, form.kind);
    const toggle = (option.value === undefined ? checkbox : radio)('Toggle', {
      text,
      sound: 'button',
      onClick: () => form.choose(option),
    });
    // Options share the width evenly from the left: with four columns they stand at x -176, -51,
    // 74 and 199, with two at -176 and 74.
    return node(option.name, { x: OPTIONS.x + (at * OPTIONS.w) / columns, y: 2 }, [
      toggle,
      option.help &&
        roundButton('Help', {
          x: toggle.width + 16,
          y: -2,
          size: 32,
          kind: 'secondary',
          mark: 'help',
          sound: 'button',
          onClick: () => form.explain(option),
        }),
    ]);
  };
  // The title is aligned left from x -302, which is 20 inside the row's left edge at -322.
  return node('Row', ROW, [
    rule('Line', { y: -ROW.h / 2, w: ROW.w }),
    label('Title', { x: 20 - ROW.w / 2, y: 2, align: 'left', text: title, color: palette.inkSoft }),
    options.map(place),
  ]);
}

/** `games` are the tabs: the data of each, its words, and whether its game has a table. */
export function ruleFormPrefab<Name extends string>(
  name: string,
  form: RuleForm<Name>,
  lobby: FormHost,
  games: [data: string, text: string, hasTable: boolean][],
) {
  // Spreading this into each tab copies the reference to `group`, not the array, so all the tabs
  // belong to one group.
  const shared = {
    w: 180,
    h: 76,
    size: 22,
    group: [] as Toggle[],
    sound: 'button',
    onClick: (_: unknown, data: string) => form.onTab(data),
  } as const;
  const tabs = games.map(([data, text, hasTable]) => {
    // Spread after `shared`, so the smaller size replaces 22 for a game that has no table yet and
    // needs a second line.
    const words = hasTable ? { text } : { text: `${text}\n${SOON}`, size: type.small };
    return tab(`Tab${data}`, { ...shared, ...words, data });
  });
  // Every page is built at once and `showPage` merely switches which is active. The node names
  // must match the `Page` names by which it and `draw` look them up.
  const pageNodes = Object.entries<Page>(form.pages).map(([page, { rows, usual }]) =>
    column(
      `Page${page}`,
      { x: PAGE_X, y: TOP, anchor: [0.5, 1], gap: 2 },
      rows.map((row) => optionRow(form, row, usual)),
    ),
  );
  // The dialog starts hidden. Closing it hides it again without storing a record, and the choices
  // made so far remain.
  const frame = { w: 900, h: 548, title: '创建房间', order: 93, active: false, sound: 'button' } as const;
  const tree = dialog(name, { ...frame, onClose: () => (form.node.active = false) }, [
    well('Games', { x: -330, y: -8, w: 188, h: 456 }),
    column('Tabs', { x: -330, y: TOP - 6, anchor: [0.5, 1] }, tabs),
    pageNodes,
    note('TextDesc', { x: PAGE_X, y: -138 }),
    button('Sure', { x: PAGE_X, y: -202, w: 260, text: '确定', sound: 'button', onClick: () => form.confirm() }),
  ]);
  // Fills the fields that the form declares without a value. `showPage` and `draw` rely on them,
  // so the form can't be shown before this has run.
  return bind(tree, form, (at) => ({
    lobby,
    pageNodes,
    tabs: tabs.map((each) => each.need(Toggle)),
    m_pTxtDesc: at('TextDesc', Label),
    sure: at('Sure', Button),
  }));
}
