/** The card's portrait page. Without a reply it is blank, and so has no button that could act on anybody. */
import { NotificationCenter } from '../../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../../base/global/class_global_data.ts';
import * as Words from '../../../base/vocabulary/index.ts';
import { Button, bind, Component, finder, Label, node, rgb, row, Sprite, sprite } from '../../../engine/index.ts';
import { Speaker, withSpeaker } from '../../../Public/chat/Speaker.ts';
import { FRIEND, statusOf } from '../../../Public/friends/friendState.ts';
import type { Card } from '../../../Public/friends/records.ts';
import { SendFriendWSMessage } from '../../../Public/friends/requests.ts';
import * as kit from '../../../Public/kit/index.ts';
import { memberBadge, portrait } from '../../../Public/table/headParts.ts';
import type { FriendLayer } from '../FriendLayer.ts';
import { ROW_WIDTH } from '../panel.ts';

const { palette, type } = kit;
export const [OP_DISLIKE, OP_LIKE] = [0, 1];
/**
 * The type numbers that go out with MSG_TIREN_ACTION.
 */
const [KICK, BLACKLIST] = [1, 2];
const NAME_COLOR = rgb(216, 168, 81);
const BESIDE_FACE = { x: -72, align: 'left' } as const;

/**
 * Holds the card last set and draws everything from it. SetValue is the one place that fills the
 * page; the other methods change the card or a single node. Button handlers look the card up when
 * pressed, so the nodes are built once and serve whichever user comes next.
 */
export class PlayerInfoLayer extends Component {
  private card: Card | undefined;

  constructor(private readonly hub: FriendLayer) {
    super();
  }

  private get at() {
    return finder(this.node);
  }

  /**
   * Builds the tree, binds this component to it and returns the component, so that the owner can
   * create and build it in one expression. Body starts hidden and stays so until SetValue gets a
   * card.
   */
  built() {
    const { hub } = this;
    const give = this.acting(({ person }) => hub.PresentLayer.ShowLayer(true, person._int_numid));
    const chat = this.acting(({ person }) => hub.UserChatLayer.talkTo(person));
    const add = this.acting(({ person }) => hub.befriend(person));
    const cover = kit.shade('Cover', { block: false });
    // A tap beside the enlarged picture closes it again, since the cover lies behind BigFace as a
    // button of its own.
    cover.addComponent(Button, kit.pressMembers({ sound: 'click', isExit: true, onClick: () => this.enlarge(false) }));
    const tree = node('PlayerInfoLayer', { edge: 'top' }, [
      node('Body', { active: false }, [
        this.portraitPlate(),
        kit.well('Wealth', { y: -96, w: ROW_WIDTH, h: 104 }, [
          (['coin', 'diamond', 'charm'] as const).map((money, i) =>
            kit.amount(money, { money, x: -210, y: 32 - 32 * i, anchor: [0, 0.5] }),
          ),
          kit.figures('GoldLevel', { x: 100, y: 32, align: 'right', size: type.body, color: palette.amber }),
          kit.pictureButton('Present', { x: 168, w: 80, h: 80, picture: Words.presentPicture(-1), ...give }),
        ]),
        row('Buttons', { y: -184, gap: 12 }, [
          kit.smallButton('TopUp', { w: 130, h: 56, text: '代 充', enabled: false, ...give }),
          kit.smallButton('Chat', { w: 130, h: 56, text: '私 聊', active: false, ...chat }),
          kit.smallButton('AddFriend', { w: 220, h: 56, text: '加 为 朋 友', ...add }),
        ]),
        this.tableActions(),
      ]),
      node('Enlarged', { active: false }, [cover, sprite('BigFace', { y: -30, w: 360, h: 360 })]),
    ]);
    // From here on this.node exists; the getter `at` relies on it and must not be used earlier in
    // this method.
    bind<PlayerInfoLayer>(tree, this);
    // Both sprites are looked up once, and the scheduled step then copies the small picture's
    // frame to the large one. A single copy at the moment of enlarging would keep the placeholder
    // if the upload arrived afterwards.
    const [large, small] = ['BigFace', 'ImageHead'].map((name) => this.at(name, Sprite));
    // The uploaded picture may still be on its way.
    this.schedule(() => (large.frame = small.frame));
    return this;
  }

  /**
   * Changes posted while the page was disabled were not heard, so the stock is read afresh here. A
   * picture left enlarged is closed as well.
   */
  override onEnable() {
    NotificationCenter.addObserver(Words.MSG_UPDATE_SELF_PROPS, this, this.update_self_props);
    this.update_self_props();
    this.enlarge(false);
  }

  override onDisable() {
    NotificationCenter.removeObserver(Words.MSG_UPDATE_SELF_PROPS, this);
  }

  /**
   * Redraws the whole page, or hides it when there is no card; then the enlarged picture must go
   * too, as it lies outside Body. The keys of `texts` are node paths, so renaming a node in built
   * means renaming it here. A new field of the card needs its own line, because nothing else
   * copies it to the page.
   */
  SetValue(card: Card | undefined) {
    const { at } = this;
    this.card = card;
    at('Body').active = !!card;
    if (!card) return this.enlarge(false);
    const { person } = card;
    const texts = {
      Signature: card.signature || ' ',
      Level: `LV${card.level}`,
      GoldLevel: `${card.goldLevel}级`,
      IP: `IP:${card.ip}`,
      'coin/Label': person._long_long_gold,
      'diamond/Label': person._int_diamond,
      'charm/Label': person._int_charm,
    };
    for (const [path, text] of Object.entries(texts)) at(path, Label).text = text;
    at('Plate', Speaker).showFriend(person);
    at('Progress/Bar', Sprite).fill = card.progress;
    at('Present', Sprite).load(Words.presentPicture(card.present));
    // The button depends on what the reply said, and showRelation corrects it when the relation
    // changes later.
    at('AddFriend').active = !card.isFriend;
    // Kicking and blacklisting make sense at a table alone, so the row is hidden in the lobby.
    at('AtTable').active = !this.hub.isInLobby;
  }

  /** A request may be accepted while the card is open. */
  showRelation() {
    // Can only hide the button. It comes back with the next SetValue whose card says the user is
    // no friend.
    if (this.card && statusOf(this.card.person._int_numid) === FRIEND) this.at('AddFriend').active = false;
  }

  /**
   * Ignores news about a user other than the one shown, and also the case of no card, where the
   * comparison is with undefined. The diamonds are written into the person object itself, whereas
   * the present goes into a copy of the card.
   */
  UpdatePresent(userId: number, present: number, diamonds: number) {
    const { card } = this;
    if (card?.person._int_numid !== userId) return;
    card.person._int_diamond = diamonds;
    this.SetValue({ ...card, present });
  }

  /** Likes or dislikes the user. The page has no control for it. */
  rate(opcode: number) {
    const person = this.card?.person;
    if (!person) return;
    const { commands } = this.hub;
    // The charm is changed on the user who was rated, but the redraw takes the card shown by then.
    // A reply that comes after the card has moved on thus does not bring the old user back.
    const granted = () => {
      person._int_charm += opcode === OP_LIKE ? 1 : -1;
      this.SetValue(this.card);
    };
    SendFriendWSMessage(
      'goodbad',
      { userid: person._int_numid, opcode },
      { granted, refused: commands.refused },
      this.hub,
    );
  }

  update_self_props() {
    // A negative count is shown as 0. Both labels get the same number, because kicking and
    // blacklisting use up the same prop: one a time for the first, three for the second.
    const owned = Math.max(0, g_the_global_data.getPropCntEndTimeByID(Words.TRK_1_TIME));
    for (const name of ['KickStock', 'BlacklistStock']) this.at(name, Label).text = `已拥有:${owned}`;
  }

  private enlarge(isLarge: boolean) {
    this.at('Enlarged').active = isLarge;
  }

  /**
   * Makes the press properties that are spread into a button. The card is read at the press, and
   * without one nothing happens.
   */
  private acting(act: (card: Card) => unknown): kit.Press {
    return { sound: 'click', onClick: () => this.card && act(this.card) };
  }

  private portraitPlate() {
    // The plate carries the Speaker that SetValue finds under this name, so the node called Name
    // inside it is filled by showFriend and not through the list of texts.
    const plate = kit.patch('Plate', { y: 60, w: ROW_WIDTH, h: 192, color: palette.jadeDeep }, [
      kit.pictureButton(
        'Face',
        { x: -152, y: 18, w: 112, h: 112, sound: 'click', onClick: () => this.enlarge(true) },
        portrait(112),
      ),
      row('NameLine', { x: BESIDE_FACE.x, y: 62, anchor: [0, 0.5], gap: 6 }, [
        kit.label('Name', { size: type.button }),
        memberBadge({ y: -2 }),
      ]),
      kit.figures('Level', { ...BESIDE_FACE, y: 20, size: type.body, color: palette.gold }),
      kit.progress('Progress', { x: 100, y: 20, w: 212 }),
      kit.note('IP', { ...BESIDE_FACE, y: -16, color: palette.celadon }),
      kit.note('Signature', { x: -208, y: -66, align: 'left', wrap: 416, lineHeight: 22, color: palette.ivory }),
    ]);
    return withSpeaker(plate, NAME_COLOR, 232);
  }

  private tableActions() {
    // Read once while the page is built, so the right to kick must be known before that.
    const enabled = this.hub.mayKick;
    // The payload is made at the press, from the user then shown: a kick of user 7 posts { type:
    // 1, userid: 7 }.
    const post = (event: string, payload: (userid: number) => unknown) =>
      this.acting(({ person }) => NotificationCenter.postNotification(event, payload(person._int_numid)));
    // Everything is placed around x: for Kick at -114 the button stands at -154 and both notes
    // begin at -100. update_self_props finds the stock notes by the names KickStock and
    // BlacklistStock.
    const punishment = (name: string, x: number, text: string, price: string, type: number) => [
      kit.smallButton(name, {
        x: x - 40,
        y: -244,
        w: 92,
        kind: 'danger',
        enabled,
        text,
        ...post(Words.MSG_TIREN_ACTION, (userid) => ({ type, userid })),
      }),
      kit.note(`${name}Price`, { x: x + 14, y: -230, align: 'left', text: price }),
      kit.note(`${name}Stock`, { x: x + 14, y: -252, align: 'left' }),
    ];
    // Posts its own name, not a user, so shuoming and xiangqing are values the receiver gets and
    // not mere labels.
    const topic = (name: string, x: number, text: string) =>
      kit.link(name, { x, y: -294, text, enabled, ...post(Words.MSG_LAHEI_ACTION, () => name) });
    return node('AtTable', {}, [
      punishment('Kick', -114, '踢走', '(1张/次)', KICK),
      punishment('Blacklist', 114, '拉黑', '(3张/次)', BLACKLIST),
      topic('shuoming', -114, '使 用 说 明'),
      topic('xiangqing', 114, '拉 黑 详 情'),
    ]);
  }
}
