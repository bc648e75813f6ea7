/** What stands on a table for as long as it is cut off. Boxes and the toast, which lie over it, come and go. */
import { node, times } from '../../engine/index.ts';
import { button, glassPill, label, palette } from '../kit/index.ts';

/** The round ends of the glass. */
const MARGIN = 64;

/** With `onLeave` it offers the lobby. */
export function lossLine(text: string, onLeave?: () => void) {
  const words = label('Text', { text, color: palette.ivory });
  // Two, so that nothing on a busy table shows through the words.
  const panes = times(2, () => glassPill('Glass', { w: words.width + MARGIN }));
  // Over the results, which are there before it, and below the friends with their boxes.
  return node('LossLine', { y: 148, edge: 'top', order: 91 }, [
    panes,
    words,
    onLeave && button('ToLobby', { y: -70, text: '返回大厅', isExit: true, onClick: onLeave }),
  ]);
}
