/** The pad on which a base score of one's own is typed. */
import { type Button, bind, Component, Label } from '../../engine/index.ts';
import type { TipNode } from '../../Public/dialogs/TipScript.ts';
import { dialog, figures, palette, type, well } from '../../Public/kit/index.ts';
import { digitKeys } from './digitKeys.ts';
import { MOST_BASE } from './pages298.ts';

/** Of a longer input, which is refused anyway, only the end fits. */
const SHOWN_DIGITS = 12;

/**
 * Keys arrive at `onClickNumEvent`, collect in `m_StrSetDi`, and leave through `onBase` once
 * confirmed.
 */
export class BasePad extends Component {
  box!: TipNode;
  onBase!: (base: number) => void;
  m_pTextSetDi!: Label;
  /**
   * The whole input, though the label may show just its end. The limit is checked against this.
   */
  m_StrSetDi = '';

  open() {
    this.node.active = true;
    this.showTyped('');
  }

  onClickNumEvent(_sender: unknown, data: string) {
    if (data === 'sure') this.OnBtnOk();
    else if (data === 'BtnLeft') this.node.active = false;
    else this.showTyped(data === 'delete' ? '' : this.m_StrSetDi + data);
  }

  private OnBtnOk() {
    const typed = this.m_StrSetDi;
    // A refused input stays on the pad, which remains open: '05' fails here, as does a lone '0'.
    // An empty input passes both checks and closes the pad without calling `onBase`.
    if (typed.startsWith('0')) return this.box.notice('输入数字开头不能为0');
    if (Number(typed) > MOST_BASE) return this.box.notice('输入数字不能大于100');
    if (typed) this.onBase(Number(typed));
    this.node.active = false;
  }

  private showTyped(typed: string) {
    this.m_StrSetDi = typed;
    // Of 1234567890123 the label shows 234567890123.
    this.m_pTextSetDi.text = typed.slice(-SHOWN_DIGITS);
  }
}

export function basePadPrefab(box: TipNode, onBase: BasePad['onBase']) {
  const pad = new BasePad();
  // Digits, the two command keys and the close button share one handler. The close button sends
  // 'BtnLeft', which hides the pad without reporting a base.
  const onClick: Button['onClick'] = (sender, data) => pad.onClickNumEvent(sender, data);
  const frame = { w: 440, h: 500, title: '自定底注', order: 1, active: false, sound: 'button' } as const;
  const tree = dialog(
    'Panel_setdifen',
    { ...frame, closeName: 'BtnCloseSet', onClose: (sender) => onClick(sender, 'BtnLeft') },
    [
      well('DiBack', { y: 160, w: 372, h: 68 }, [figures('DfLabel', { size: type.name, color: palette.jade })]),
      digitKeys(
        { y: -50, w: 372 },
        [
          { text: '清除', data: 'delete' },
          { text: '确定', data: 'sure', kind: 'primary' },
        ],
        onClick,
      ),
    ],
  );
  return bind(tree, pad, (at) => ({ box, onBase, m_pTextSetDi: at('DfLabel', Label) }));
}
