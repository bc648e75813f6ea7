/** Signing in with the mini-game runtime's account, for the logon and for a visitor in the lobby. */
import { isActing, type Node, screenBoxOf } from '../../engine/index.ts';
import type { MiniGameRuntime, UserInfoButton, UserProfile } from '../../platform/miniGame.ts';

/** Empty when the runtime gives none. */
export const loginCode = (runtime: MiniGameRuntime) => runtime.login().catch(() => '');

const isActive = (node: Node) => node.active;

/** The runtime's own button over the chat button: only a tap on it may ask for the user's profile. */
export class ProfileButton {
  /** The latest login code. */
  m_iCode = '';
  private button: UserInfoButton | undefined;

  constructor(
    private readonly runtime: MiniGameRuntime,
    private readonly over: Node,
    /** The runtime's button lies above the whole game, so it has to give way to these. */
    private readonly covers: Node[],
    private readonly onProfile: (profile: UserProfile) => void,
  ) {}

  async refreshCode() {
    this.m_iCode = await loginCode(this.runtime);
  }

  update() {
    const { over, covers } = this;
    // While the logon kinds pop in, the chat button is not yet where it will stay.
    const rests = over.activeInTree && !isActing(over.parent ?? over);
    const show = rests && this.m_iCode !== '' && !covers.some(isActive);
    if (show === !!this.button) return;
    this.destroy();
    if (!show) return;
    this.button = this.runtime.createUserInfoButton('wx.png', screenBoxOf(over));
    this.button.onTap((profile) => profile && this.onProfile(profile));
  }

  /** The next `update` lays it anew, if it is still wanted. */
  destroy() {
    this.button?.destroy();
    this.button = undefined;
  }
}
