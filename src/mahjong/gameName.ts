/** What bills and invitations call the game. */
import { state } from '../base/global/state.ts';
import { enteredKind } from '../Public/table/index.ts';

/** Where the edition has no name for it. */
export const GAME_NAME = 'Corvale麻将';

export const gameName = () => state.m_MapGameName.find(enteredKind()) ?? GAME_NAME;
