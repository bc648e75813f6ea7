/** The definitions of the three-player game. */
export * from '../../landlord/logic/vocabulary.ts';

export const MAX_PLAYER = 3;

/** What a bidder can say: look, grab blind, grab, double (dao), redouble (la), and the refusals (bu). */
export enum Opt_Type {
  Opt_KanPai,
  Opt_MenZhua,
  Opt_ZhuaLand,
  Opt_BuZhua,
  Opt_Dao,
  Opt_BuDao,
  Opt_La,
  Opt_BuLa,
}

/** Where a view seat lies on the screen. */
export enum MyEnumDir {
  DIR_TOP,
}
