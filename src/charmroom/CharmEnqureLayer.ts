/** The rank lookup: a keypad, and the card of whoever holds the rank. */
import type { CMD_GF_SearchUserRankDataResp } from '../base/messages/frame/GlobalFrame.ts';
import { LAST_RANK } from '../base/vocabulary/index.ts';
import { bind, Component, Label, type Node } from '../engine/index.ts';
import { CLICKTYPE } from '../Public/Constant.ts';
import { CharmHead, nameLine, portrait } from '../Public/charm/CharmHead.ts';
import { charmUser } from '../Public/charm/charmUser.ts';
import { BROWN, listInk } from '../Public/charm/inks.ts';
import * as kit from '../Public/kit/index.ts';
import type { GameScene318 } from './GameScene318.ts';
import { tappableHead } from './heads.ts';

/**
 * 2147483647, the most a signed 32-bit integer holds. Nothing limits how many digits can be typed,
 * so onClickCheck compares against this before sending.
 */
const LARGEST_INTEGER = 2 ** 31 - 1;
const ENTRY_WIDTH = 116;
const { palette, type } = kit;

/**
 * Gives the text to show, or undefined if the entry is fine. Emptiness is tested first because
 * Number('') is 0 and would pass the upper limit. The keypad yields digits only, so Number cannot
 * give NaN here.
 */
function faultOf(entry: string) {
  if (!entry) return '输入有效数字';
  if (entry.startsWith('0')) return '输入数字开头不能为0';
  return Number(entry) > LAST_RANK ? '输入数字不能大于500' : undefined;
}

/**
 * The keypad builds up m_StrSetDi, onClickCheck sends it through the room as a rank, and SetValue
 * puts the holder on the result card. The hint and the card take turns: clearHisDec shows the hint
 * on opening, SetValue the card.
 */
export class CharmEnqureLayer extends Component {
  room!: GameScene318;
  m_pTextSetDi!: Label;
  m_pPanelDi!: Node;
  m_pRetNode!: CharmHead;
  hint!: Node;
  private m_StrSetDi = '';

  /**
   * Hides the old result and the keypad but keeps the digits typed before, so the last rank can be
   * looked up again at once.
   */
  open() {
    this.node.active = true;
    this.clearHisDec();
  }

  /**
   * The confirm key returns before the entry is touched. The delete key empties the whole entry,
   * not just its last digit.
   */
  onClickNumEvent(key: string) {
    if (key === 'sure') return this.OnBtnOk();
    this.m_StrSetDi = key === 'delete' ? '' : this.m_StrSetDi + key;
    kit.fitInto(ENTRY_WIDTH, this.m_pTextSetDi, this.m_StrSetDi);
  }

  /** Whatever was typed goes out: the server says that nobody holds it. */
  onClickCheck() {
    // An empty entry becomes 0 here.
    const rank = Number(this.m_StrSetDi);
    this.m_pPanelDi.active = false;
    // A rank such as 3000000000 is beyond the limit and goes out as 0.
    this.room.sendCheckRankUserData(rank > LARGEST_INTEGER ? 0 : rank);
  }

  SetValue(holder: CMD_GF_SearchUserRankDataResp) {
    this.m_pRetNode.node.active = true;
    this.hint.active = false;
    this.m_pRetNode.SetValue(charmUser(holder));
  }

  private clearHisDec() {
    this.m_pRetNode.node.active = this.m_pPanelDi.active = false;
    this.hint.active = true;
  }

  /**
   * Confirming only checks and closes the keypad; it sends nothing. On a fault the keypad stays
   * open, so that the entry can be corrected.
   */
  private OnBtnOk() {
    const fault = faultOf(this.m_StrSetDi);
    if (fault) this.room.m_pTIpNodeComponent.notice(fault);
    else this.m_pPanelDi.active = false;
  }
}

function keypad(onKey: (key: string) => void) {
  // The index counts cells of a grid four wide, row by row from the top left. Passing props
  // replaces the whole default, so the confirm key, which gives only a text, takes neither the
  // secondary kind nor the title size.
  const key = (data: string, i: number, props: kit.ButtonProps = { kind: 'secondary', text: data, size: type.title }) =>
    kit.button(`Key_${data}`, {
      x: ((i % 4) - 1.5) * 134,
      y: 76 - Math.floor(i / 4) * 78,
      w: 126,
      h: 72,
      ...props,
      sound: 'scene',
      onClick: () => onKey(data),
    });
  // Adding floor(n / 3) makes the digits skip the fourth column: '4' has n = 3 and lands in cell
  // 4, the start of the second row, at x -201 and y -2. The skipped cells 3, 7 and 11 hold delete,
  // zero and confirm.
  return kit.well('Keypad', { y: -52, w: 572, h: 256, block: true }, [
    [...'123456789'].map((digit, n) => key(digit, n + Math.floor(n / 3))),
    key('delete', 3, { kind: 'danger', text: '清除' }),
    key('0', 7),
    key('sure', 11, { text: '确定' }),
  ]);
}

function resultCard() {
  const tree = kit.listRow('Result', { y: -72, w: 540, h: 150 }, [
    portrait({ x: -196, size: 100, online: true }),
    nameLine({ x: -126, y: 30, size: type.label }),
    kit.figures('Charm', { x: -126, y: -22, align: 'left', size: type.button }),
    kit.note('Caption', { x: 204, y: 30, text: '排名:', size: type.body }),
    kit.figures('Rank', { x: 204, y: -16, size: type.name, color: palette.plum }),
  ]);
  // The rank is shown as a bare number, since the caption beside it is a label of its own.
  const look = { nameWidth: 280, memberColor: BROWN, ink: listInk, charmPrefix: '魅力值:', rankText: String };
  return tappableHead(tree, look, CLICKTYPE.onCheckRankClick);
}

export function lookupPrefab(room: GameScene318) {
  // Made before the tree so that the click handlers can refer to it; bind fills its fields at the
  // end, before any click can come.
  const lookup = new CharmEnqureLayer();
  const line = { y: 126, size: type.label };
  const entry = kit.well('Entry', { x: 16, y: 126, w: 132, h: 56 }, [
    kit.figures('Digits', { size: 32, color: palette.plum }),
  ]);
  const onClose = () => (lookup.node.active = false);
  const tree = kit.dialog(
    'CharmEnqureLayer',
    { w: 640, h: 440, order: 70, active: false, title: '排名查询', sound: 'scene', onClose },
    [
      kit.label('Prompt', { ...line, x: -282, align: 'left', text: '请输入查询排名:' }),
      kit.label('Before', { ...line, x: -70, text: '第' }),
      kit.pressable(entry, { sound: 'scene', onClick: () => (lookup.m_pPanelDi.active = true) }),
      kit.label('After', { ...line, x: 102, text: '名' }),
      kit.button('Check', {
        ...line,
        y: 122,
        x: 212,
        w: 148,
        text: '查询',
        sound: 'scene',
        onClick: () => lookup.onClickCheck(),
      }),
      kit.rule('Rule', { y: 44, w: 540 }),
      kit.patch('Gap', { y: 44, w: 120, h: 24, color: palette.ivory }),
      kit.note('Heading', { y: 44, text: '查询记录', size: type.body }),
      kit.emptyNote('Hint', `点击方框，输入1至${LAST_RANK}的名次`, { y: -76 }),
      resultCard(),
      keypad((key) => lookup.onClickNumEvent(key)),
    ],
  );
  return bind(tree, lookup, (at) => ({
    room,
    m_pTextSetDi: at('Digits', Label),
    m_pPanelDi: at('Keypad'),
    m_pRetNode: at('Result', CharmHead),
    hint: at('Hint'),
  }));
}
