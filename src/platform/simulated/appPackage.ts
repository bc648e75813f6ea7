/** The simulated Android host's packages: a first line that names the signer, and filling. */

export const APP_CERTIFICATE = 'panda-parlour';

const signature = (certificate: string) => new TextEncoder().encode(`signed by ${certificate}\n`);

export function appPackage(size: number, certificate: string) {
  const bytes = new Uint8Array(size);
  bytes.set(signature(certificate));
  return bytes;
}

export const isSignedWith = (certificate: string, bytes: Uint8Array | null) =>
  signature(certificate).every((byte, i) => bytes?.[i] === byte);
