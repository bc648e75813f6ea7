/** Bytes as texts: one character per byte, and Base64. */

export function bytesToLatin1(bytes: Uint8Array): string {
  let text = '';
  // In slices, for a call takes only so many arguments.
  for (let at = 0; at < bytes.length; at += 8192) text += String.fromCharCode(...bytes.subarray(at, at + 8192));
  return text;
}

export function latin1ToBytes(text: string): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(text.length);
  for (let i = 0; i < bytes.length; i += 1) bytes[i] = text.charCodeAt(i);
  return bytes;
}

export const bytesToBase64 = (bytes: Uint8Array) => btoa(bytesToLatin1(bytes));

/** What is not Base64 gives no bytes. */
export function base64ToBytes(text: string): Uint8Array<ArrayBuffer> {
  try {
    return latin1ToBytes(atob(text));
  } catch {
    return new Uint8Array(0);
  }
}

export function joinBytes(pieces: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(pieces.reduce((sum, piece) => sum + piece.length, 0));
  let at = 0;
  for (const piece of pieces) {
    whole.set(piece, at);
    at += piece.length;
  }
  return whole;
}
