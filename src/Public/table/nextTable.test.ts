import { expect, test } from 'vitest';
import { SittingAt } from '../../../test/fixtures/sitting.ts';
import { isShown, shown } from '../../../test/stage.ts';
import * as GF from '../../base/messages/frame/GlobalFrame.ts';
import { TableScene } from './TableScene.ts';

test.each([
  ['mahjong', 298, 'GameScene'],
  ['staring', 107, 'GameScene107'],
])(
  '%s: a voice ends with its speaker, and a request to look with the table, but neither with a gap',
  async (_, kind, scene) => {
    const sitting = await new SittingAt(scene, kind).enter();
    const table = shown('Canvas').need(TableScene);
    const neighbour = () => sitting.user.table?.players.find((player) => player !== sitting.user);
    let view = 0;
    const marks = () => ({ speaks: isShown(`ChatNode${view}/Bubble`), asks: isShown('LookBtn/ImageLookRedPoint') });
    const hear = async () => {
      await sitting.until(neighbour);
      const { id: userid, chair = 0 } = neighbour() ?? {};
      view = table.viewOf(chair);
      await sitting.hearFrame(
        GF.SUB_GF_VOICE,
        new GF.CMD_GF_Voice({ userid, chair, sec: 20, url: 'a.mp3', urllen: 5 }),
      );
      await sitting.hearFrame(GF.SUB_GF_APPLYLOOK, new GF.CMD_GF_ApplyLook());
      await sitting.wait(0.1);
      return marks();
    };
    expect(await hear()).toEqual({ speaks: true, asks: true });
    const speaker = neighbour();
    if (speaker) speaker.table?.release(speaker);
    await sitting.wait(0.1);
    expect(marks()).toEqual({ speaks: false, asks: true });

    await hear();
    table.changeTable();
    await sitting.until(neighbour);
    await sitting.wait(0.1);
    expect(marks()).toEqual({ speaks: false, asks: false });

    table.send_ready_data();
    await sitting.until(() => sitting.user.table?.isPlaying);
    await hear();
    await sitting.reconnect();
    await sitting.wait(0.1);
    expect(marks()).toEqual({ speaks: true, asks: true });
  },
);
