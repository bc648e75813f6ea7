/** The whole address, or null for anything but http(s). */
export function webAddress(address: string, base: string): string | null {
  try {
    const { href, protocol } = new URL(address, base);
    return protocol === 'http:' || protocol === 'https:' ? href : null;
  } catch {
    return null;
  }
}
