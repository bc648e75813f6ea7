/** The picture cache for modules that load no PixiJS. Until the assets module has filled it in, nothing is cached. */
export const pictureCache = {
  async loadSheets(_names: readonly string[]) {},
  /** Forgets the pictures that came by address, or one of them. */
  clear(_address?: string) {},
};
