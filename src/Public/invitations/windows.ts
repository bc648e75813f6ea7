/*
 * Equips a table that has the "invitations" feature. Outside a replay it gets a round button that
 * opens the friend overlay, and a CardTable also gets the Invitations service. Both take part in
 * the table's messages through table.use.
 */
import { state } from '../../base/global/state.ts';
import { MSG_UPDATE_FRIEND_RED_FLAG } from '../../base/vocabulary/index.ts';
import { hintDot, type Press, roundButton } from '../kit/index.ts';
import { CardTable, TABLE_BUTTON, type TableScene } from '../table/index.ts';
import { Invitations } from './Invitations.ts';

/** Its dot tells of news in the friend overlay. */
function addFriendButton(table: TableScene) {
  const dot = hintDot('Dot', { x: 19, y: 22 });
  const look = { size: TABLE_BUTTON, icon: 'panels/friends', order: 10 };
  const press: Press = { sound: 'scene', onClick: () => table.m_pFriendLayer?.ShowLayer() };
  table.node.add(roundButton('FriendBtn', { ...table.places.friend, ...look, ...press }, [dot]));
  const OnFriendRedFlag = () => {
    dot.active = state.m_iNewMessageType !== 0;
  };
  // Sets the dot for news that came before the button was built; later changes arrive by message.
  OnFriendRedFlag();
  table.use({ events: { [MSG_UPDATE_FRIEND_RED_FLAG]: OnFriendRedFlag } });
}

export function atTable(table: TableScene) {
  if (!table.has('invitations')) return;
  if (!state._bool_replay) addFriendButton(table);
  if (table instanceof CardTable) table.use(new Invitations(table));
}
