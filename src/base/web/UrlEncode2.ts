// Encodes a value for a service address.

const LONE_SURROGATE = /\p{Surrogate}/gu;

/** Percent-encoded UTF-8 with "+" for a blank. Half a character, as a cut nickname can hold, becomes U+FFFD. */
export function UrlEncodeString(text: string): string {
  return encodeURIComponent(text.replace(LONE_SURROGATE, '\ufffd')).replaceAll('%20', '+');
}
