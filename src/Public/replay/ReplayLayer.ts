/** The bar that steers a replay. It fades when left alone, and a touch anywhere brings it back. */
import { g_the_game_room as room } from '../../base/room/class_game_room.ts';
import { act, Button, bind, Component, Label, loadScene, type Node, node, Sprite, sprite } from '../../engine/index.ts';
import { type ButtonProps, type Kind, label, palette, patch, roundButton, type } from '../kit/index.ts';
import { isFriendRoom } from '../table/room.ts';

/** Seconds that the bar stays after the last touch. */
export const TOTALTIME = 5;
/** What lies below takes no touch. */
export const REPLAY_ORDER = 95;
const FADE_SECONDS = 0.5;
/** By the pumps for each record. */
const SPEED_TEXTS: Partial<Record<number, string>> = { 2: 'X4', 4: 'X2', 5: 'X2', 20: 'X0.5', 40: 'X0.25' };

/**
 * Play and pause call the same toggle. The exit key is dealt with in `onClickEvent`, and the
 * cover's 'OnClickTM' has no entry, so a tap there does no more than bring the bar back.
 */
const COMMANDS: Partial<Record<string, () => void>> = {
  播放: () => room.set_pause_and_play(),
  暂停: () => room.set_pause_and_play(),
  快进: () => room.set_fast(),
  后退: () => room.set_back(),
};

export class ReplayLayer extends Component {
  cover!: Node;
  panel!: Node;
  tip!: Label;
  bar!: Sprite;
  playButton!: Node;
  pauseButton!: Node;
  private secondsLeft = 0;

  override onEnable() {
    this.showPlaying();
  }

  /**
   * Shows the bar and starts its time afresh. Stopping the actions matters when a fade-out is
   * running, since its `hide` would otherwise take the bar away again; scheduling anew gives a
   * full second before the first tick.
   */
  StartCount() {
    this.panel.active = true;
    this.panel.stopActions();
    this.panel.run(act.fadeIn(FADE_SECONDS));
    this.unschedule(this.LeftTime);
    this.schedule(this.LeftTime, 1);
    this.secondsLeft = TOTALTIME;
  }

  /**
   * Counts down once a second. From 5 the ticks give 4, 3, 2, 1 and 0, so the fade starts after
   * five seconds and the bar is gone half a second later.
   */
  LeftTime() {
    if (--this.secondsLeft > 0) return;
    this.unschedule(this.LeftTime);
    this.panel.run([act.fadeOut(FADE_SECONDS), act.hide()]);
  }

  /** Once a frame. */
  update_tip() {
    const { _int_cur_byte: played, _int_total_byte: total, _int_record_speed: speed } = room;
    // Rounded down, so that 199 of 200 gives 99 and 100 means that everything was played.
    // `Math.max` avoids a division by 0 before the total is known, and `Math.min` holds the figure
    // when the count runs past the total.
    const percent = Math.min(100, Math.floor((100 * played) / Math.max(1, total)));
    // At the end the bar comes back by itself, and again whenever it has faded. The check of
    // `active` keeps this call, made each frame, from restarting a count that is under way.
    if (percent === 100 && !this.panel.active) this.StartCount();
    // A speed that `SPEED_TEXTS` does not list is shown as X1.
    this.tip.text = `进度：${percent}%，速度：${SPEED_TEXTS[speed] ?? 'X1'}`;
    this.bar.fill = percent / 100;
    // A series ends at its bill, whose buttons work.
    this.cover.active = percent < 100 || !isFriendRoom();
  }

  /**
   * Takes the taps of the keys and of the cover. Leaving stops the playback before the lobby
   * loads, and returns early because the bar is no longer needed.
   */
  onClickEvent(_event: unknown, data: string) {
    if (data === '退出') {
      room.stop_play_socket();
      loadScene('LobbyScene');
      return;
    }
    COMMANDS[data]?.();
    // After the command, since the toggle may just have changed the flag that decides which key
    // shows.
    this.showPlaying();
    this.StartCount();
  }

  /**
   * Play and pause stand on the same spot, so exactly one of them is active.
   */
  private showPlaying() {
    this.pauseButton.active = room._bool_start_play_record_tag;
    this.playButton.active = !room._bool_start_play_record_tag;
  }
}

/** In the corner that no hand reaches, above the result panel and the bill. "ImageTM" keeps every touch from the table. */
export function replayPrefab() {
  // The layer exists before the tree because the keys' handler calls it; `bind` gives it its nodes
  // afterwards.
  const layer = new ReplayLayer();
  const onClick: ButtonProps['onClick'] = (sender, data) => layer.onClickEvent(sender, data);
  const key = (name: string, x: number, sign: string, data: string, kind: Kind = 'plain') =>
    roundButton(name, { x, y: 17, size: 42, kind, icon: `replay/${sign}`, data, onClick, sound: 'button' });
  // Shared by the groove and the bar, so that the gold fill lies exactly over the jade line.
  const line = { picture: 'ui/fill', y: -35, w: 188, h: 4 };
  const cover = node('ImageTM', { w: 4000, h: 4000 });
  cover.addComponent(Button, { data: 'OnClickTM', onClick });
  const tree = node('ReplayLayer', { order: REPLAY_ORDER, active: false }, [
    cover,
    patch('ImageBack', { x: -368, y: 273, w: 216, h: 86, edge: 'top left', color: palette.night }, [
      key('Button_Rew', -75, 'slower', '后退'),
      key('Button_Pause', -25, 'pause', '暂停', 'primary'),
      key('Button_Play', -25, 'play', '播放', 'primary'),
      key('Button_fast', 25, 'faster', '快进'),
      key('Button_Close', 75, 'exit', '退出', 'danger'),
      label('Text_Tip', { y: -19, size: type.small, scale: 0.9, color: palette.ivory }),
      sprite('Groove', { ...line, color: palette.jade }),
      sprite('Bar', { ...line, color: palette.gold, fillMode: 'bar', fill: 0 }),
    ]),
  ]);
  return bind(tree, layer, (at) => ({
    cover,
    panel: at('ImageBack'),
    tip: at('Text_Tip', Label),
    bar: at('Bar', Sprite),
    playButton: at('Button_Play'),
    pauseButton: at('Button_Pause'),
  }));
}
