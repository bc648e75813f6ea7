/** What every host of a speak button listens to. */
import type { Observers } from '../../base/events/observers.ts';
import * as Words from '../../base/vocabulary/index.ts';
import type { Node } from '../../engine/index.ts';
import { Record, type struct_record_error, type struct_record_info } from './Record.ts';

interface Outcomes {
  /** The message is stored, and may be sent to the others. */
  onReady(info: struct_record_info): void;
  onError(message: string): void;
}

/**
 * Records while the host's own button is held. What is spoken to a friend is sent by `Talk`, whichever scene runs by
 * then. The friend is asked for at the press, for the host may turn to another.
 */
export const speakObservers = (host: object, button: Node, friend = () => 0): Observers => ({
  [Words.MSG_START_AUDIO_RECORD]: (sender: Node) => sender === button && Record.startRecord(host, friend()),
  [Words.MSG_FINISH_AUDIO_RECORD]: (sender: Node) => sender === button && Record.stopRecord(),
  [Words.MSG_CANCEL_AUDIO_RECORD]: (sender: Node) => sender === button && Record.cancelRecord(),
});

/** The same for a host that gets the outcomes of its own recordings. */
export const voiceObservers = (host: object, button: Node, { onReady, onError }: Outcomes): Observers => ({
  ...speakObservers(host, button),
  [Words.RECORDINFOMESSAGE]: (info: struct_record_info) => info.src === host && onReady(info),
  [Words.RECORDERRORMESSAGE]: ({ src, message }: struct_record_error) => src === host && onError(message),
});
