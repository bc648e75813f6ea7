/** Colours of words that only the lobby has. */

export const ON_WOOD = '#FBE9D0';
