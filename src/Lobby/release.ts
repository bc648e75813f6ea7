/** What the lobby holds back: in an unreleased build, in the mini-game runtime, and where the servers lack it. */
import { g_config } from '../base/global/class_config.ts';
import { isUnreleased } from '../base/global/preferences.ts';
import type { Node } from '../engine/index.ts';
import { isMarketBuild } from '../Public/edition.ts';
import { isWeChatGame } from '../platform/index.ts';
import { GASHAPON, roomsOf } from './plaza/roomList.ts';

/** Nodes by name, wherever they stand: the plaza and the room list each have their own. */
const WITHHELD: [when: () => boolean, names: string[]][] = [
  [isUnreleased, ['ButtonND', 'ButtonBank']],
  [() => !roomsOf(GASHAPON).length, ['ButtonND']],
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
