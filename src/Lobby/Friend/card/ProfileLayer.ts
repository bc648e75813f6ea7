/** The card's page of games: how many of each kind, and the share of wins. */
import { g_config } from '../../../base/global/class_config.ts';
import { find_room_list } from '../../../base/global/scenes.ts';
import { finder, Label } from '../../../engine/index.ts';
import type { struct_game_detail_info } from '../../../Public/friends/records.ts';
import { figures, list, note, palette, type } from '../../../Public/kit/index.ts';
import { gameRow } from '../gameRow.ts';
import { between } from '../panel.ts';

/**
 * A caption with its figure 48 further right. The figure's node bears the bare name, by which
 * SetValue finds it.
 */
const fact = (name: string, text: string, x: number) => [
  note(`${name}Caption`, { x, y: -18, align: 'left', text }),
  figures(name, { x: x + 48, y: -18, align: 'left', size: type.body, color: palette.jade }),
];

export class ProfileLayer {
  /**
   * The rows are fixed when the page is created: one for each configured kind that has a room
   * list. Kinds without one are left out, even if a reply mentions them.
   */
  private readonly m_arrProfileNode = g_config.m_MapProfile
    .keys()
    .map(Number)
    .filter((kind) => find_room_list(kind))
    .map((kind) =>
      gameRow(kind, g_config.m_MapProfile.find(kind) ?? '', 18, [
        fact('Played', '盘数:', -98),
        fact('Won', '胜率:', 56),
      ]),
    );
  readonly node = list('ProfileLayer', between(152, -312), this.m_arrProfileNode);

  /**
   * Goes through the rows, not the details, so a kind the reply lacks falls back to 0 and 0.0%,
   * and an empty array resets the page. The share is a fraction: 0.5 becomes 50.00%. Kinds are
   * compared as text because a node's name is a string.
   */
  SetValue(details: struct_game_detail_info[]) {
    for (const game of this.m_arrProfileNode) {
      const at = finder(game);
      const detail = details.find(({ kind }) => `${kind}` === game.name);
      at('Played', Label).text = detail?.playcnt ?? 0;
      at('Won', Label).text = detail ? `${(100 * detail.winloss).toFixed(2)}%` : '0.0%';
    }
  }
}
