/** Hot update: compares the files in use with the published manifest, and fetches and verifies what changed. */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { webAddress } from '../engine/webAddress.ts';
import { staysInside } from './files.ts';
import type { Platform } from './types.ts';

export interface Manifest {
  version: string;
  /** Where the newest manifest is published. */
  manifestUrl: string;
  /** What stands before a file's name in its address. */
  packageUrl: string;
  files: Record<string, { sha256: string; size: number }>;
}

export interface UpdaterOptions {
  /** The folder for downloaded files, without a closing "/". */
  storagePath: string;
  /** Below 0 when version a is older than b. */
  compare(a: string, b: string): number;
  /** Downloads at once. */
  concurrency: number;
  /** The manifest vouches for the code that will run, so it has to come over https unless this says otherwise. */
  allowsHttp: boolean;
}

type Ending = 'noLocalManifest' | 'manifestDownloadFailed' | 'manifestUnreadable' | 'upToDate';

export type UpdateEvent =
  | { type: Ending | 'newVersion' | 'failed' | 'finished' }
  | { type: 'progress'; files: number; totalFiles: number; bytes: number; totalBytes: number };

const MANIFEST_TIMEOUT = 10_000;

function parseManifest(text: string): Manifest | null {
  try {
    const manifest: Manifest = JSON.parse(text);
    const named = [manifest.version, manifest.manifestUrl, manifest.packageUrl].every((v) => typeof v === 'string');
    const sound = Object.entries(manifest.files).every(
      ([name, file]) => staysInside(name) && typeof file.sha256 === 'string' && file.size >= 0,
    );
    return named && sound ? manifest : null;
  } catch {
    return null;
  }
}

export class Updater {
  /** Hears the events of `check` and `update`; null detaches. */
  listener: ((event: UpdateEvent) => void) | null = null;
  /** The manifest of the files in use. */
  local: Manifest | null = null;
  /** Verified files by digest. They are written only when all are there, so a failure leaves no mix of versions. */
  private readonly fetched = new Map<string, Uint8Array>();

  constructor(
    private readonly host: Pick<Platform, 'files' | 'request' | 'pageAddress'>,
    private readonly options: UpdaterOptions,
  ) {}

  /** To be put before the host's own search paths once an update has finished. */
  get searchPaths() {
    return [`${this.options.storagePath}/`];
  }

  private get manifestPath() {
    return `${this.options.storagePath}.json`;
  }

  private pathOf(name: string) {
    return `${this.options.storagePath}/${name}`;
  }

  /** Takes the manifest built into the application, or that of an earlier download when it is newer. */
  loadLocalManifest(builtInText: string): boolean {
    const builtIn = parseManifest(builtInText);
    const kept = parseManifest(new TextDecoder().decode(this.host.files.read(this.manifestPath) ?? undefined));
    this.local = builtIn && kept && this.options.compare(builtIn.version, kept.version) < 0 ? kept : builtIn;
    if (builtIn && kept && this.local !== kept) this.discard(kept);
    return this.local !== null;
  }

  /** What an older application downloaded would be found before the files of the one that has replaced it. */
  private discard({ files }: Manifest) {
    for (const name of Object.keys(files)) this.host.files.remove(this.pathOf(name));
    this.host.files.remove(this.manifestPath);
  }

  async check(): Promise<void> {
    const newer = await this.newerManifest();
    this.listener?.({ type: typeof newer === 'string' ? newer : 'newVersion' });
  }

  /** After a failure, another call fetches only what is still missing. */
  async update(): Promise<void> {
    const newer = await this.newerManifest();
    const type = typeof newer === 'string' ? newer : await this.install(newer);
    this.listener?.({ type });
  }

  private async newerManifest(): Promise<Manifest | Ending> {
    if (!this.local) return 'noLocalManifest';
    const url = webAddress(this.local.manifestUrl, this.host.pageAddress) ?? '';
    if (!url.startsWith('https://') && !this.options.allowsHttp) return 'manifestDownloadFailed';
    const reply = await this.host.request({ url, timeout: MANIFEST_TIMEOUT });
    if (reply.status !== 200) return 'manifestDownloadFailed';
    const published = parseManifest(reply.text);
    if (!published) return 'manifestUnreadable';
    return this.options.compare(this.local.version, published.version) < 0 ? published : 'upToDate';
  }

  private async install(manifest: Manifest): Promise<'finished' | 'failed'> {
    const changed = Object.entries(manifest.files).filter(
      ([name, file]) => this.local?.files[name]?.sha256 !== file.sha256,
    );
    await this.download(manifest.packageUrl, changed);
    if (!changed.every(([, file]) => this.fetched.has(file.sha256))) return 'failed';

    const news = changed.map(([name, file]) => [this.pathOf(name), this.fetched.get(file.sha256)] as const);
    const written = this.replaceAll([...news, [this.manifestPath, new TextEncoder().encode(JSON.stringify(manifest))]]);
    if (!written) return 'failed';
    this.local = manifest;
    this.fetched.clear();
    return 'finished';
  }

  /** Where the storage fills up on the way, what was there before is written back. */
  private replaceAll(news: (readonly [path: string, bytes?: Uint8Array])[]) {
    const { files } = this.host;
    const before = news.map(([path]) => [path, files.read(path)] as const);
    if (news.every(([path, bytes]) => bytes && files.write(path, bytes))) return true;
    // All of the new ones go first, for the old ones need their room.
    for (const [path] of news) files.remove(path);
    for (const [path, bytes] of before) if (bytes) files.write(path, bytes);
    return false;
  }

  private async download(packageUrl: string, wanted: [string, Manifest['files'][string]][]) {
    const totalBytes = wanted.reduce((sum, [, file]) => sum + file.size, 0);
    const progress = { type: 'progress' as const, files: 0, totalFiles: wanted.length, bytes: 0, totalBytes };
    const queue = wanted.values();
    const work = async () => {
      for (const [name, file] of queue) {
        if (!this.fetched.has(file.sha256)) {
          const { status, bytes } = await this.host.request({ url: packageUrl + name });
          if (status !== 200 || bytesToHex(sha256(bytes)) !== file.sha256) continue;
          this.fetched.set(file.sha256, bytes);
        }
        progress.files += 1;
        progress.bytes += file.size;
        this.listener?.({ ...progress });
      }
    };
    await Promise.all(Array.from({ length: this.options.concurrency }, work));
  }
}
