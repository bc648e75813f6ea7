/** Colours of words that only the lobby has. */

/** Lacquer would not read on the night sky. */
export const RED_ON_DARK = '#FF7A66';
export const ON_WOOD = '#FBE9D0';
