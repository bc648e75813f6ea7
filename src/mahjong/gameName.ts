/** What bills and invitations call the game. */
import { state } from '../base/global/state.ts';
import { KIND_ID } from './common/GameMessage.ts';

/** Where the edition has no name for it. */
export const GAME_NAME = 'Corvale麻将';

export const gameName = () => state.m_MapGameName.find(KIND_ID) ?? GAME_NAME;
