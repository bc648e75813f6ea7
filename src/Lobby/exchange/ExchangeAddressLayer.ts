/** The form for the delivery address. Its button shows when there is something to save. */
import { g_config } from '../../base/global/class_config.ts';
import { ADDRESS_FIELDS, ExchangeInfo } from '../../base/vocabulary/goods.ts';
import { bind, Component, EditBox, type Node, node } from '../../engine/index.ts';
import { button, field, label, note, rule } from '../../Public/kit/index.ts';
import { PAGE } from '../pay/page.ts';
import type { MissionLayer } from './MissionLayer.ts';

type Key = keyof ExchangeInfo;

export class ExchangeAddressLayer extends Component {
  fields: [key: Key, box: EditBox][] = [];
  m_pBtnOK!: Node;

  /** Takes the address as the server has it. Without a province or a city the edition's are offered. */
  SetValue(info: ExchangeInfo) {
    const known = { ...info, sf: info.sf || g_config.m_strSF, cs: info.cs || g_config.m_strCS };
    for (const [key, box] of this.fields) box.fill(known[key]);
    // Blanks at the ends are never saved.
    this.m_pBtnOK.active = this.fields.some(([key, box]) => box.isEdited && box.text.trim() !== known[key]);
  }

  OnEditeChangeText() {
    this.m_pBtnOK.active = true;
  }

  get written() {
    return new ExchangeInfo(Object.fromEntries(this.fields.map(([key, box]) => [key, box.text])));
  }
}

/** The left edge of the label, the line, and the width of the box. */
const PLACES: Record<Key, [x: number, line: number, w: number]> = {
  sf: [-348, 0, 276],
  cs: [16, 0, 276],
  dz: [-348, 1, 640],
  xm: [-348, 2, 276],
  qq: [16, 2, 276],
  sj: [-348, 3, 276],
};
const lineY = (line: number) => 176 - line * 62;

const NOTES = [
  '1.商品收货地址以兑换时的为准，请兑换前确保地址正确。兑换后2个工作日内发放。',
  '2.商品价格可能会随商家邮费政策调整而波动。',
  '3.如遇商品缺货等不可控因素，平台有权更换同等价值商品，或者返现。',
];

export function addressPrefab(exchange: MissionLayer) {
  const page = new ExchangeAddressLayer();
  const onChanged = () => page.OnEditeChangeText();
  const onClick = () => exchange.saveAddress(page.written);
  const tree = node('ExchangeAddressLayer', {}, [
    ADDRESS_FIELDS.map(({ key, label: text, signs, kind }) => {
      const [x, line, w] = PLACES[key];
      return [
        label('Lead', { x, y: lineY(line), text, align: 'left' }),
        field(key, { x: x + 60 + w / 2, y: lineY(line), w, h: 52, maxLength: signs, kind, onChanged }),
      ];
    }),
    button('ButtonOK', {
      x: 214,
      y: lineY(3) - 3,
      w: 276,
      h: 60,
      text: '保存地址',
      size: 24,
      active: false,
      sound: 'button',
      onClick,
    }),
    rule('Rule', { y: -58, w: PAGE.w }),
    label('Heading', { x: -348, y: -86, text: '兑换说明：', align: 'left' }),
    NOTES.map((text, i) => note('Note', { x: -348, y: -120 - i * 30, text, align: 'left' })),
  ]);
  bind(tree, page, (at) => ({
    fields: ADDRESS_FIELDS.map(({ key }): [Key, EditBox] => [key, at(key, EditBox)]),
    m_pBtnOK: at('ButtonOK'),
  }));
  page.SetValue(new ExchangeInfo());
  return tree;
}
