/** The small panels behind the More menu: help, the edition's games, and where to get the game. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { type Button, bind, type Children, column, grid, Label, node, sprite } from '../../engine/index.ts';
import { openCustomerService } from '../../Public/customerService.ts';
import { SlideLayer, slidePanel } from '../../Public/dialogs/SlideLayer.ts';
import { button, fitInto, label, list, listRow, note, palette, type, well } from '../../Public/kit/index.ts';
import { followAccount } from '../../Public/officialAccount.ts';
import type { LobbyHost } from '../host.ts';
import { listedGames } from '../plaza/roomList.ts';
import { gamePicture } from '../plaza/tiles.ts';

export const PANEL = 480;
/**
 * Leaves 28 on either side of a panel: 480 - 56 = 424. The More menu uses both measures too.
 */
export const COLUMN = PANEL - 56;

export type InfoHost = Pick<LobbyHost, 'm_pToastLayer'>;

/**
 * One class serves all three panels, as they differ only in content and in the data of their
 * button: 'qq' opens customer service and 'interest' follows the official account. Other data does
 * nothing.
 */
export class InfoPanel extends SlideLayer {
  toast!: InfoHost['m_pToastLayer'];

  Show() {
    this.ShowLayer(true);
  }

  OnClick(_event: Button | null, data: string) {
    if (data === 'qq') openCustomerService();
    // It rejects when the player backs out.
    if (data === 'interest') followAccount(this.toast).catch(console.debug);
  }
}

/** With one button at its foot. */
function infoPanel(lobby: InfoHost, name: string, title: string, [data, text]: [string, string], children: Children) {
  // Made before the button, whose onClick is bound to it.
  const layer = new InfoPanel();
  const key = button('Button', {
    y: -256,
    w: 300,
    edge: 'bottom',
    text,
    data,
    sound: 'button',
    onClick: layer.OnClick.bind(layer),
  });
  // The tree is bound to the layer here, but the layer is what the caller gets, whereas morePrefab
  // returns its tree.
  bind(slidePanel(name, { w: PANEL, title, order: 10 }, [children, key]), layer, { toast: lobby.m_pToastLayer });
  return layer;
}

/**
 * The button's data and text, shared by the game list and the download panel. The first must stay
 * the word that OnClick compares with.
 */
const FOLLOW: [string, string] = ['interest', '关注公众号'];

const paragraph = (name: string, text: string) =>
  note(name, { align: 'left', anchor: [0.5, 0.5], wrap: COLUMN, size: type.body, lineHeight: 30, text });
const heading = (name: string, text: string) =>
  label(name, { align: 'left', anchor: [0.5, 0.5], wrap: COLUMN, size: 22, color: palette.jade, text });
/**
 * Hung by its top edge at 208, so that longer texts grow downwards and the first line stays in
 * place.
 */
const fromTop = (children: Children) =>
  column('Text', { y: 208, w: COLUMN, anchor: [0.5, 1], gap: 10, edge: 'top' }, children);

/**
 * Pairs of question and answer. Their position numbers the nodes, as in Question0 and Answer0.
 */
const ANSWERS = [
  ['打到一半掉线了？', '游戏会自动重连，带您回到原来的牌局。'],
  ['忘记了密码？', '绑定过手机的账号，可以在登录页用短信验证码重置。'],
  ['充值没有到账？', '重新登录一次。仍未到账，请把您的编号和付款时间告诉客服。'],
];

/**
 * The player's number is written into the text while the panel is being made, and Show does not
 * renew it. The panel must therefore be made after the logon.
 */
export const helpPanel = (lobby: InfoHost) =>
  infoPanel(
    lobby,
    'HelpLayer',
    '寻求帮助',
    ['qq', '联系客服'],
    [
      fromTop([
        ANSWERS.map(([question, answer], i) => [
          heading(`Question${i}`, question),
          paragraph(`Answer${i}`, answer),
          node('Gap', { h: 4 }),
        ]),
        heading('Else', '还有别的问题？'),
        paragraph('Number', `请联系客服，并报上您的编号 ${g_the_global_data._the_user_data._int_user_id}。`),
      ]),
    ],
  );

/**
 * A game without a name gets an empty label, and one without a picture gets a tile with no picture
 * set. The name is fitted into 124 of the tile's 134, which leaves 5 on either side.
 */
function game(kind: number) {
  const name = label('Name', { y: -46 });
  fitInto(124, name.need(Label), g_the_global_data.m_MapGameName.find(kind) ?? '');
  return listRow(`Game${kind}`, { w: 134, h: 140 }, [
    sprite('Token', { picture: gamePicture(kind) ?? undefined, y: 18, scale: 0.56 }),
    name,
  ]);
}

/**
 * Three tiles fill a line: 3 * 134 + 2 * 10 = 422, just within the 424 of COLUMN. A wider tile or
 * gap would leave only two.
 */
export const gameListPanel = (lobby: InfoHost) =>
  infoPanel(lobby, 'GameListLayer', '游戏推荐', FOLLOW, [
    list('Games', { y: 24, w: COLUMN, h: 380, edge: 'top bottom' }, [
      grid('Grid', { w: COLUMN, gap: 10, lineGap: 10 }, listedGames().map(game)),
    ]),
    note('Lead', { y: -196, edge: 'bottom', text: '关注公众号，新游戏上线抢先知道' }),
  ]);

/**
 * The address wraps at 424 - 32 = 392, which keeps 16 free on either side of its well.
 */
export const downloadPanel = (lobby: InfoHost) =>
  infoPanel(lobby, 'DownDloadLayer', '下载地址', FOLLOW, [
    fromTop([
      sprite('Picture', { picture: 'daily/download', w: 140, h: 140 }),
      heading('Lead', '在手机浏览器中打开：'),
      well('Address', { w: COLUMN, h: 84 }, [
        label('Label', { wrap: COLUMN - 32, text: g_the_global_data.HTTP_H5_SHARE_URL }),
      ]),
      paragraph('Note', '换了手机也不要紧：用同一个账号登录，金币、好友和会员都还在。'),
    ]),
  ]);
