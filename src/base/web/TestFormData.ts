/** A multipart form body, for the face upload on iOS. */
import { bytesToLatin1, joinBytes, latin1ToBytes } from '../../platform/bytes.ts';

export class TestFormData {
  readonly _boundary_key = 'testformdata';
  readonly _boundary = `--${this._boundary_key}`;
  readonly _end_boundary = `${this._boundary}--`;
  readonly _result: (string | Uint8Array)[] = [];

  append(name: string, value: string | number) {
    this._result.push(`${this.opening(name)}\r\n\r\n${value}\r\n`);
  }

  appendFile(name: string, bytes: Uint8Array, extension: string) {
    const file = `upload.${extension}`;
    const type = extension === 'mp3' ? 'audio/mp3' : 'image/jpeg';
    console.debug(`appendFile, filename=${file}`);
    this._result.push(`${this.opening(name)}; filename="${file}"\r\nContent-Type: ${type}\r\n\r\n`, bytes, '\r\n');
  }

  /** Closes the body, so it is taken once. */
  getArrayBuffer(): Uint8Array {
    this._result.push(`\r\n${this._end_boundary}`);
    return joinBytes(this._result.map((piece) => (typeof piece === 'string' ? latin1ToBytes(piece) : piece)));
  }

  /** The same as a text of one character per byte. */
  getStrBuffer(): string {
    return bytesToLatin1(this.getArrayBuffer());
  }

  private opening(name: string) {
    return `${this._boundary}\r\nContent-Disposition: form-data; name="${name}"`;
  }
}
