/** What the slide-in panels of the logon share. */
import { act, EditBox, ease, type Node, node, sprite } from '../engine/index.ts';
import { LogonAudio } from '../Public/account/LogonAudio.ts';
import { SlideLayer } from '../Public/dialogs/SlideLayer.ts';
import { label, palette, patch, type } from '../Public/kit/index.ts';
import { sceneOf } from './LogonScene.ts';

/** Of the fields and the main button. */
export const COLUMN = 376;

export class LogonPanel extends SlideLayer {
  protected get scene() {
    return sceneOf(this);
  }

  protected override playSound(name: string) {
    LogonAudio.playMusic(name);
  }
}

/** The host looks in over the panel's lower edge with a word of advice, and ducks while a `secret` is typed. */
export function adviser(text: string, secret?: Node) {
  const head = sprite('Head', { picture: 'lake/host/head', x: 132, y: 44, scale: 0.56, angle: 8 });
  const moveTo = (y: number) => () => {
    head.stopActions();
    head.run(act.moveTo(0.3, { y }, ease.soft));
  };
  if (secret) Object.assign(secret.need(EditBox), { onBegan: moveTo(-14), onEnded: moveTo(head.y) });
  return node('Adviser', { y: -320, edge: 'bottom' }, [
    sprite('Hills', { picture: 'logon/hills', anchor: [0.5, 0] }),
    patch('Bubble', { color: palette.jade, x: -68, y: 112, w: 240, h: 80 }, [
      label('Advice', { text, size: type.small, lineHeight: 28, color: palette.ivory }),
      sprite('Tail', { picture: 'logon/tail', x: 92, y: -47 }),
    ]),
    head,
  ]);
}
