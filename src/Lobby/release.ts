/** What the lobby holds back: in a build that is not released yet, and in the mini-game runtime. */
import { g_config } from '../base/class_config.ts';
import { g_the_global_data } from '../base/class_global_data.ts';
import { isUnreleased } from '../base/global/preferences.ts';
import { MARKECT_TYPE } from '../base/lobby_define.ts';
import type { Node } from '../engine/index.ts';
import { isAndroid, isWeChatGame } from '../platform/index.ts';

export const isMarketBuild = () => isAndroid() && g_the_global_data.m_MarkectType === MARKECT_TYPE.MT_HUAWEI;

/** Nodes by name, wherever they stand: the plaza and the room list each have their own. */
const WITHHELD: [when: () => boolean, names: string[]][] = [
  [isUnreleased, ['ButtonND', 'ButtonBank']],
  [() => isUnreleased() && isMarketBuild(), ['ButtonAddGold', 'ButtonActive', 'ButtonShop']],
  [isWeChatGame, ['Button_Promote']],
  [() => !isWeChatGame(), ['ButtonRedBag']],
  [
    () => isWeChatGame() && !g_config.m_bIsWXMinniGameIosOpen,
    ['ButtonShop', 'ButtonAddGold', 'ButtonProp', 'ButtonNotice', 'ButtonActive'],
  ],
];

export function hideWithheld(root: Node) {
  const names = WITHHELD.flatMap(([when, hidden]) => (when() ? hidden : []));
  for (const node of root.subtree()) if (names.includes(node.name)) node.active = false;
}
