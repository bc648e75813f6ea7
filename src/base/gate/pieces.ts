/** The texts of gate messages. The pieces of a long one are decoded together, for a character may straddle two. */
import { textBytes } from '../lobby_define.ts';
import { UnicodeToUtf8, UTF2UTF8 } from '../text/textCodings.ts';

/** Far above the longest list that a gate sends; it keeps a message without an end from eating the memory. */
const MAX_BYTES = 1 << 20;

/** With the zero that ends the text. */
const FIELD_BYTES = 1024;

/** The gate's UTF-8 ends at 16 bits. In JSON an emoji can be written as its two halves. */
export const encodeField = (json: string) =>
  UnicodeToUtf8(json.replace(/[\ud800-\udfff]/g, (half) => `\\u${half.charCodeAt(0).toString(16)}`));

export const fitsField = (json: string) => encodeField(json).length < FIELD_BYTES;

export const decodeField = (field: string) => UTF2UTF8(textBytes(field));

export class Pieces {
  /** One character for each byte; nothing while no message is begun. */
  private gathered: string | undefined;

  start(piece: string) {
    this.gathered = piece;
  }

  add(piece: string) {
    if (this.gathered === undefined) return;
    this.gathered = this.gathered.length < MAX_BYTES ? this.gathered + piece : undefined;
  }

  /** The whole text; nothing when its start is missing. */
  end(piece: string) {
    const { gathered } = this;
    this.gathered = undefined;
    return gathered === undefined ? undefined : decodeField(gathered + piece);
  }
}
