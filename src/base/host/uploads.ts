/** Android's uploads. The host gets one at a time, for a failure does not tell whose it is. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { Component } from '../../engine/component.ts';

const PATIENCE_SECONDS = 60;

/** Empty where the host has not answered in time. */
type Answer = [code?: number, text?: string];

interface Upload {
  /** Whether a success with this text is its own. */
  isNamedBy(text: string): boolean;
  end(answer: Answer): void;
}

/** Also those that were given up, or their late answers would end the next. Once that is stored, none is expected. */
const unanswered: Upload[] = [];
let latest: Promise<unknown> = Promise.resolve();

function onAnswer(code: number, text: string) {
  const answered = code === 0 ? unanswered.findLast((upload) => upload.isNamedBy(text)) : unanswered[0];
  if (!answered) return;
  unanswered.splice(0, unanswered.indexOf(answered) + 1);
  answered.end([code, text]);
}

export function upload(path: string, address: string, json: string, isNamedBy: Upload['isNamedBy']) {
  const send = () =>
    new Promise<Answer>((end) => {
      unanswered.push({ isNamedBy, end });
      new Component().scheduleOnce(() => end([]), PATIENCE_SECONDS);
      AndroidHelper.uploadFile(path, address, json, { ptr: unanswered, fun: onAnswer });
    });
  const turn = latest.then(send);
  latest = turn;
  return turn;
}
