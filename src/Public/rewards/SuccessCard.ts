/** The small ceremony for what was bought or won: two curtains close, and a card comes down before them. */
import { playMusic } from '../../base/global/scenes.ts';
import { act, bind, Component, ease, Label, type Node, node, Sprite, sprite, visibleSize } from '../../engine/index.ts';
import { button, glow, label, palette, shade, titledPanel, turningRays, type } from '../kit/index.ts';
import { isCardCounter, rewardPicture } from './pictures.ts';

const CURTAIN_SECONDS = 0.3;
const DROP_SECONDS = 0.4;

export class SuccessCard extends Component {
  leftBg!: Node;
  rightBg!: Node;
  getSuccessContentNode!: Node;
  getSuccessWord!: Label;
  icon!: Sprite;
  /** 160 x 160, in the middle of the rays: for a picture that is more than one sprite. `show` empties it. */
  stage!: Node;
  private onClosed: (() => void) | undefined;

  /** `picture` is drawn as a square. */
  show(picture: string | undefined, words: string, onClosed?: () => void) {
    this.onClosed = onClosed;
    this.node.active = true;
    for (const old of [...this.stage.children]) old.destroy();
    this.icon.node.active = picture !== undefined;
    if (picture) this.icon.load(picture);
    this.getSuccessWord.text = words;
    this.bringIn(this.leftBg, { x: -visibleSize.width / 2, y: 0 }, 0, CURTAIN_SECONDS);
    this.bringIn(this.rightBg, { x: visibleSize.width / 2, y: 0 }, 0, CURTAIN_SECONDS);
    this.bringIn(this.getSuccessContentNode, { x: 0, y: visibleSize.height }, CURTAIN_SECONDS, DROP_SECONDS);
    playMusic('drop_gold');
  }

  /** A card counter is told by its name, all else by its count. */
  showSuccessNode(itemId: number, count: number, name = '') {
    this.show(rewardPicture(itemId), isCardCounter(itemId) ? name : `x${count}`);
  }

  close() {
    this.node.active = false;
    this.onClosed?.();
  }

  private bringIn(part: Node, from: { x: number; y: number }, delay: number, seconds: number) {
    part.stopActions();
    part.position = from;
    part.run([act.wait(delay), act.moveTo(seconds, { x: 0, y: 0 }, ease.soft)]);
  }
}

/** Hidden at first. Put it on a node that stands in the middle of the screen. */
export function successCardPrefab() {
  const card = new SuccessCard();
  // As wide as both halves, for it grows around the hem in the middle of the screen.
  const curtain = (name: string, way: number) =>
    node(name, { w: 1800, h: 1000, edge: 'cover' }, [
      sprite('Cloth', { picture: 'rewards/curtain', w: 900, h: 1000, anchor: [0, 0.5], scale: [way, 1] }),
    ]);
  const rays = turningRays({ picture: 'rewards/rays', w: 900, h: 900 });
  const tree = node('SuccessCard', { active: false, order: 90 }, [
    shade('Shade', { opacity: 0 }),
    curtain('leftBg', -1),
    curtain('rightBg', 1),
    node('Content', {}, [
      rays,
      titledPanel('Card', { y: -10, w: 400, h: 420, title: '恭喜获得' }, [
        glow('Light', { y: 58, w: 300, h: 240, color: palette.gold, opacity: 170 }),
        node('Stage', { y: 58, w: 160, h: 160 }),
        sprite('Icon', { y: 58, w: 160, h: 160 }),
        label('Words', { y: -54, size: type.title }),
        button('Take', { y: -134, w: 220, text: '确定', sound: 'button', isExit: true, onClick: () => card.close() }),
      ]),
    ]),
  ]);
  return bind(tree, card, (at) => ({
    leftBg: at('leftBg'),
    rightBg: at('rightBg'),
    getSuccessContentNode: at('Content'),
    getSuccessWord: at('Words', Label),
    icon: at('Card/Icon', Sprite),
    stage: at('Stage'),
  }));
}
