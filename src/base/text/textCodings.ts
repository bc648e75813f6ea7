/** Digests and the codings in which texts travel. Pure, so that the local servers use them too. */
import { md5 as md5Bytes } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { base64ToBytes, bytesToBase64, bytesToLatin1, latin1ToBytes } from '../../platform/bytes.ts';
import { fromGbk, toGbk } from './gbk.ts';

const utf8Encoder = new TextEncoder();
const utf8Decoder = new TextDecoder();

/** Of the text's UTF-8 bytes, as 32 lower-case hexadecimal digits. */
export const md5 = (text: string) => bytesToHex(md5Bytes(utf8Encoder.encode(text)));

/** Bytes, or their values joined by commas: signed, unsigned or as character codes. */
type ByteList = string | Uint8Array;

function bytesOf(list: ByteList) {
  if (typeof list !== 'string') return list;
  return Uint8Array.from(list === '' ? [] : list.split(','), (item) => Number.parseInt(item, 10));
}

export const UTF8 = (text: string) => text;
export const GBK2UTF8 = (list: ByteList) => fromGbk(bytesOf(list));
/** A record's received GBK text field, ready to show. */
export const gbkText = (field: string) => fromGbk(latin1ToBytes(field));
export const UTF2UTF8 = (list: ByteList) => utf8Decoder.decode(bytesOf(list));
/** The text's GBK bytes, one character each, as a record's text field takes them. */
export const UTF82GBK = (text: string) => bytesToLatin1(toGbk(text));

/** The text's UTF-8 bytes, one character each. Signs outside the 16-bit range are left out. */
export const UnicodeToUtf8 = (text: string) => bytesToLatin1(utf8Encoder.encode(text.replace(/[\ud800-\udfff]/g, '')));

export const base64_encode = (text: string) => bytesToBase64(utf8Encoder.encode(text));
/** What is not Base64 gives the empty text. */
export const base64_decode = (text: string) => utf8Decoder.decode(base64ToBytes(text));
