/** The activity panel: a row for each activity, and the poster of the chosen one. */

import type { NotifyData } from '../../base/events/NotifyData.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_the_global_data, URL_FLAG_FIRST_INDEX } from '../../base/global/class_global_data.ts';
import type { struct_active_info, struct_url_info } from '../../base/lobby_define.ts';
import { loadTexture } from '../../base/pictures/pictureLoader.ts';
import { MSG_JS_CALLBACK } from '../../base/vocabulary/index.ts';
import {
  type Button,
  bind,
  bindLater,
  Component,
  Label,
  type Node,
  node,
  ScrollView,
  Sprite,
  sprite,
  type Toggle,
} from '../../engine/index.ts';
import { dialog, emptyNote, list, note, type Press, pressableWith, tab, type, well } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import { ActiveWebViewLayer, webViewPrefab } from './ActiveWebViewLayer.ts';
import { Activities, DecodeURL, pictureOf } from './Activities.ts';

const ROW = { w: 196, h: 72 };
const POSTER = { w: 620, h: 420 };
const NONE = '暂时没有活动，敬请期待';

/**
 * Shows what `Activities` holds and keeps just the chosen entry itself. Opening the panel rebuilds
 * the rows, a row's tab selects an activity, and a press on the poster hands its address to the
 * web view and to `process_url`.
 */
export class ActiveLayer extends Component {
  static override id = 'ActiveLayer';

  activities!: Activities;
  m_pImgActive!: Sprite;
  m_pLVActive!: ScrollView;
  m_pTxtTip!: Node;
  tipWords!: Label;
  page!: Node;
  /**
   * `declare` creates no field on the object; `bindLater` in the prefab supplies the value.
   */
  declare m_pActiveWebViewLayer: ActiveWebViewLayer;
  /**
   * Undefined while the list is empty; the poster's press and `showPicture` then do nothing.
   */
  private selected: struct_active_info | undefined;

  /** The panel listens, for the web view must hear also while it is hidden. */
  private readonly observers = {
    [MSG_JS_CALLBACK]: (event: NotifyData<struct_url_info>) => this.m_pActiveWebViewLayer.OnJsCallBackNotify(event),
  };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  HttpGetVersion(startTick: number) {
    this.activities.HttpGetVersion(startTick);
  }

  /**
   * The node is switched first, because `showRows` returns at once on an inactive one.
   */
  ShowLayer(show: boolean) {
    this.node.active = show;
    this.showRows();
  }

  onClickBtn(_event: Button | null, action: string) {
    if (action === 'OnClickClose') this.ShowLayer(false);
    if (action === 'OnClickActiveImg') this.OnClickActiveImg();
  }

  /** Chooses the one of the lowest index. A closed panel builds and loads nothing. */
  showRows() {
    if (!this.node.active) return;
    const { list } = this.activities;
    // Sorts a copy, so the rows keep the order of the list and just the choice goes by index. Of
    // two equal indexes the earlier entry wins; an empty list gives undefined.
    const [first] = [...list].sort((a, b) => a.index - b.index);
    // A new group for each build, so that the destroyed rows' toggles do not stay in it.
    const group: Toggle[] = [];
    // Walks a copy, so that rows leaving the container as they are destroyed cannot make the loop
    // skip one.
    for (const old of [...this.m_pLVActive.content.children]) old.destroy();
    for (const activity of list) {
      const onChange = () => this.select(activity);
      const row = tab(`${activity.index}`, { ...ROW, group, checked: activity === first, sound: 'click', onChange });
      // Titles are shortened to 166 units, which leaves 30 of the row's 196 free.
      for (const title of row.getComponentsBelow(Label)) ToolUtils.nameToShort(activity.title, title, ROW.w - 30);
      this.m_pLVActive.content.add(row);
    }
    // The tip stands in for the page when there are no rows. Its words tell an answer without
    // activities from an answer still to come.
    this.m_pTxtTip.active = list.length === 0;
    this.tipWords.text = this.activities.hasAnswer ? NONE : '活动加载中…';
    this.page.active = list.length > 0;
    // Called for an empty list too, which clears the old choice and its poster.
    this.select(first);
  }

  /**
   * Does nothing until the chosen picture is marked as loaded. It can be called again once that
   * changes, without building the rows anew.
   */
  showPicture() {
    if (this.selected?.isdown) loadTexture(this.m_pImgActive, false, pictureOf(this.selected));
  }

  private select(activity: struct_active_info | undefined) {
    this.selected = activity;
    // The last poster must not stand for this one while it loads.
    this.m_pImgActive.frame = null;
    this.showPicture();
  }

  private OnClickActiveImg() {
    if (!this.selected) return;
    // The address is stored before `process_url` runs, for the web view opens whatever `SetURL`
    // stored last. A callback that opens it would otherwise show the previous activity's page.
    this.m_pActiveWebViewLayer.SetURL(DecodeURL(this.selected), this.selected.title);
    if (g_the_global_data.process_url(this.selected.url, false) === URL_FLAG_FIRST_INDEX) this.ShowLayer(false);
  }
}

/** It lies below every window that a page or a poster can open. */
export function activePrefab(lead: ActiveWebViewLayer['lead']) {
  // Made before the tree, since the handlers below refer to it; its fields are filled by `bind` at
  // the end.
  const layer = new ActiveLayer();
  const press: Press = { sound: 'click', onClick: layer.onClickBtn.bind(layer) };
  const onClose = () => layer.onClickBtn(null, 'OnClickClose');
  // The words lie beneath the picture and are seen while it has no frame. The poster reaches from
  // -202 to 418 and the side column ends at -216, which leaves a gap of 14.
  const poster = node('Poster', { x: 108, ...POSTER }, [
    well('Blank', { w: POSTER.w - 4, h: POSTER.h - 4 }, [note('Words', { size: type.body, text: '海报加载中…' })]),
    sprite('Picture', POSTER),
  ]);
  const tree = dialog(
    'ActiveLayer',
    { w: 900, h: 520, title: '活动', order: 45, active: false, sound: 'click', onClose },
    [
      node('Page', { y: -6 }, [
        well('Side', { x: -318, w: 204, h: POSTER.h }, [list('Rows', { w: ROW.w, h: POSTER.h - 8, gap: 0 })]),
        pressableWith(poster, { data: 'OnClickActiveImg', ...press }, () => {}),
      ]),
      emptyNote('Tip', NONE, { picture: 'promotion/quiet', active: true }),
    ],
  );
  // The two refer to each other: `Activities` gets the panel here, and the panel gets it through
  // `bind`.
  const activities = tree.addComponent(Activities, { panel: layer });
  bind(tree, layer, (at) => ({
    activities,
    m_pImgActive: at('Picture', Sprite),
    m_pLVActive: at('Rows', ScrollView),
    m_pTxtTip: at('Tip'),
    tipWords: at('Tip/Words', Label),
    page: at('Page'),
  }));
  // The web view is a tree of its own, so it cannot be found by name in this one.
  bindLater(layer, { m_pActiveWebViewLayer: () => webViewPrefab(lead).need(ActiveWebViewLayer) });
  return tree;
}
