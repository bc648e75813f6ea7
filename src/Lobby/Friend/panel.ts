/** What the overlay's panels have in common. */
import { isQuickClicked } from '../../base/util/time.ts';
import { bind, type Children } from '../../engine/index.ts';
import { LoadingLayer, loadingPrefab } from '../../Public/dialogs/LoadingLayer.ts';
import { SlideLayer, slidePanel } from '../../Public/dialogs/SlideLayer.ts';
import { isFetched } from '../../Public/friends/friendState.ts';
import { button } from '../../Public/kit/index.ts';
import type { FriendLayer } from './FriendLayer.ts';

/** From the lowest to the topmost. */
export const ORDER = [
  'FriendMainLayer',
  'SearchFriendLayer',
  'Face2FaceGuideLayer',
  'Face2FaceAddFriendLayer',
  'FriendInfoLayer',
  'UserChatLayer',
  'PresentLayer',
  'UserActionLayer',
  'OpenRoomLayer',
  'SelectGameLayer',
  'InviteLayer',
] as const;

export const WIDTH = 480;
export const ROW_WIDTH = WIDTH - 28;
/** For the buttons at a panel's lower edge. */
export const FOOT = { y: -274, edge: 'bottom' } as const;
const POLL_SECONDS = 5;

/** A list's place between two heights of the design, which stretches with the screen. */
export const between = (top: number, bottom: number) =>
  ({ y: (top + bottom) / 2, w: ROW_WIDTH + 12, h: top - bottom, edge: 'top bottom' }) as const;

/** For a button that a double tap must not work twice. */
export const notTwice = (act: () => unknown) => () => {
  if (!isQuickClicked()) act();
};

export abstract class FriendPanel extends SlideLayer {
  protected override readonly miniGameForm: 'left' | 'small' = 'left';

  constructor(protected readonly hub: FriendLayer) {
    super();
  }

  /** Builds its tree by `frame`, and gives itself. */
  abstract built(): this;

  close() {
    if (this.isOpen) this.ShowLayer(false);
  }

  protected frame(name: (typeof ORDER)[number], title: string, children: Children) {
    bind<FriendPanel>(slidePanel(name, { w: WIDTH, title, order: ORDER.indexOf(name) }, children), this);
    return this;
  }

  /** The left one of two buttons at the foot. */
  protected cancelButton() {
    const press = { sound: 'click', onClick: () => this.close() } as const;
    return button('Cancel', { ...FOOT, x: -116, w: 220, kind: 'secondary', text: '取消', ...press });
  }

  protected busyOverlay() {
    const overlay = loadingPrefab().need(LoadingLayer);
    overlay.setParentCom(this.hub);
    return overlay;
  }
}

/** Shows the friends: fetches them at the first opening, and keeps their lamps true. */
export abstract class FriendListPanel extends FriendPanel {
  protected override readonly miniGameForm = 'small';
  readonly m_pLoadingLayer = this.busyOverlay();
  /** Seconds since the states were asked for. */
  protected m_fTimeCount = 0;

  protected abstract get showsLamps(): boolean;

  protected override onOpened() {
    this.m_pLoadingLayer.ShowLoading(false);
    if (isFetched()) return;
    this.hub.commands.fetchList();
    this.m_pLoadingLayer.ShowLoading(true);
  }

  protected pollSoon() {
    this.m_fTimeCount = POLL_SECONDS;
  }

  override update(dt: number) {
    this.m_fTimeCount += dt;
    if (this.m_fTimeCount <= POLL_SECONDS) return;
    this.m_fTimeCount = 0;
    if (!this.isOpen) return;
    if (!isFetched()) this.hub.commands.fetchList();
    else if (this.showsLamps) this.hub.commands.askStates();
  }
}
