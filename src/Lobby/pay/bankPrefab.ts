/** The safe box's tree: the purse on the left, the safe on the right, and between them the way that the gold will go. */
import { Button, bind, EditBox, finder, Label, Slider, sprite } from '../../engine/index.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import * as kit from '../../Public/kit/index.ts';
import { BankLayer } from './BankLayer.ts';

const { palette, type } = kit;

/**
 * The component is made before its tree, so the handlers below can close over it while its fields
 * are still unset. They are filled by bind at the end, and a press can reach them only after that.
 */
export function bankPrefab(host: BusyHost) {
  const bank = new BankLayer();
  const sound = 'button' as const;
  // The word goes to OnClickEvent as its second argument and tells the buttons apart there, so a
  // word changed here has to change in BankLayer too.
  const press = (data: string) => ({ data, sound, onClick: (sender: Button) => bank.OnClickEvent(sender, data) });
  const frame = { w: 800, h: 548, title: '保险箱', panelName: 'ImagePopBack', active: false, order: 72 };
  // The handler gets no text, so the layer has to read the typed amount from m_pTxtBody itself.
  const onEnded = () => bank.OnBodyGoldEvent();
  const tree = kit.dialog('BankLayer', { ...frame, sound, onClose: press('Close').onClick }, [
    sprite('Purse', { picture: 'safe/purse', x: -224, y: 160 }),
    kit.label('Cash', { x: -362, y: 56, text: '现金:', size: type.label, align: 'left' }),
    kit.field('Body', { x: -194, y: 56, w: 212, size: type.label, kind: 'digits', maxLength: 12, onEnded }),
    kit.note('Hint', { x: -224, y: 10, text: '*点击数字可自定义输入金额*' }),
    sprite('Arrow', { picture: 'safe/arrow', y: 176 }),
    kit.label('Way', { y: 116, color: palette.lacquer, size: type.label, lineHeight: 28 }),
    sprite('Safe', { picture: 'safe/box', x: 224, y: 160 }),
    kit.listRow('ImageBankBack', { x: 224, y: 56, w: 276, h: 56 }, [kit.label('Bank', { size: type.label })]),
    kit.roundButton('Get', { x: -326, y: -52, kind: 'secondary', mark: 'minus', ...press('Get') }),
    kit.slider('Slider', { y: -48, w: 520, onChange: (share) => bank.OnEventSlider(share) }),
    kit.roundButton('Save', { x: 326, y: -52, kind: 'secondary', mark: 'plus', ...press('Save') }),
    kit.note('Help', { y: -114, text: '1.左滑动为取出，右滑动为存入； 2.通过“+”，“-”可以以10000为单位进行调节。' }),
    kit.button('Reset', { x: -130, y: -194, w: 220, kind: 'secondary', text: '重 置', ...press('Reset') }),
    kit.button('OK', { x: 130, y: -194, w: 220, text: '确 定', ...press('OK') }),
  ]);
  // The Shade node is not among the children listed above; it comes with the dialog and is found
  // by name. Made into a button, it reports a press as 'Space', apart from 'Close' of the dialog's
  // own close button.
  finder(tree)('Shade').addComponent(Button, kit.pressMembers(press('Space')));
  // The strings must match the node names given in the tree above, since they are the only link
  // between the two.
  return bind(tree, bank, (at) => ({
    host,
    m_pBankSlider: at('Slider', Slider),
    m_pTxtBody: at('Body', EditBox),
    m_pTxtBank: at('Bank', Label),
    arrow: at('Arrow'),
    way: at('Way', Label),
    ok: at('OK', Button),
  }));
}
