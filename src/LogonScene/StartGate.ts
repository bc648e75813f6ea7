/** Holds Android's start back until the update check has ended, or at most until the next mark of a clock. */

const MARK_SECONDS = 5;

export class StartGate {
  /** The configuration is there, and the start waits. */
  m_bGetConfigFinished = false;
  private m_tickUpdate = 0;

  /** Once a frame. True in the frame in which the start may go on. */
  opens(dt: number, isChecked: boolean) {
    this.m_tickUpdate += dt;
    const isAtMark = this.m_tickUpdate >= MARK_SECONDS;
    if (isAtMark) this.m_tickUpdate = 0;
    if (!this.m_bGetConfigFinished || !(isAtMark || isChecked)) return false;
    this.m_bGetConfigFinished = false;
    return true;
  }
}
