/** Tells a password's digest from what the user typed. */
import { md5 } from './textCodings.ts';

/** The limit of every box for a password, so that nothing typed can be taken for a digest. */
export const MAX_TYPED_PASSWORD = 31;

/** Counts signs, as the boxes do: sixteen emoji are 32 units long. */
const isDigest = (password: string) => [...password].length > MAX_TYPED_PASSWORD;

/** What is stored and sent in place of a password. */
export const toDigest = (password: string) => (isDigest(password) ? password : md5(password));
