/** The engine's public face: a small component layer over PixiJS that knows no game. */
export * as act from './actions.ts';
export type { Point, Rect, Size } from './app.ts';
export { designSize, inBackground, offApp, onApp, setBackground, visibleSize } from './app.ts';
export * from './assets.ts';
export { bind, type Finder, finder } from './bind.ts';
export * from './build.ts';
export { type Clip, ClipPlayer } from './clips.ts';
export { type Color, rgb } from './color.ts';
export { Component } from './component.ts';
export { Blocker, Button, type ButtonState, Slider, Toggle } from './controls.ts';
export { noteChange, noteMove } from './doubleTap.ts';
export { type Easing, ease } from './ease.ts';
export { EditBox } from './editBox.ts';
export { type NodeEvent, type NodeTouch, type Touch, wayOf } from './events.ts';
export { exitInReach, pressExit } from './exits.ts';
export { Figures, type Glyphs } from './figures.ts';
export { Label } from './label.ts';
export { bindLater, ifBuilt } from './later.ts';
export { Edge, type Edges, Layout } from './layout.ts';
export { type Action, isActing, type Steps } from './motion.ts';
export { type ComponentClass, Node } from './node.ts';
export { clamp, mix, times } from './numbers.ts';
export { screenBoxOf } from './overlay.ts';
export { capture, captureScreen, type Snapshot } from './renderer.ts';
export type { Scene, SceneTable } from './scenes.ts';
export {
  comingScene,
  find,
  hasScene,
  loadScene,
  prefetchScene,
  preloadScene,
  registerScenes,
  sceneName,
} from './scenes.ts';
export { ScrollView } from './scrollView.ts';
export { sound } from './sound.ts';
export { type PictureSource, Solid, Sprite } from './sprite.ts';
export { frameRate, setFrameRate } from './steps.ts';
export { Swarm } from './swarm.ts';
export type { LabelStyle, Outline } from './textStyle.ts';
export { type PageState, WebView } from './webView.ts';
export { guarded, now, random, randomInt, report, setClock, setRandom, setReport } from './world.ts';
export { lettersOf } from './wrap.ts';
