import { files } from '@/platform/files';

/** The running downloads, by the path of their target file. */
const running = new Map<string, Promise<string>>();

async function isWhole(path: string, size: string | undefined): Promise<boolean> {
  return size !== undefined && (await files.size(path)) === Number.parseInt(size, 10);
}

async function fetchWhole(url: string, path: string, headers: Record<string, string>): Promise<string> {
  const partial = `${path}.tmp`;
  try {
    const answer = await files.download(url, partial, { headers }).done.catch((cause) => {
      throw new Error('Failed to successfully download file', { cause });
    });
    if (!(await isWhole(partial, answer.headers['content-length']))) {
      throw new Error('Failed to successfully download image');
    }
    await files.move(partial, path);
    return path;
  } catch (failure) {
    await files.remove(partial).catch(() => undefined);
    throw failure;
  }
}

/**
 * Downloads a file and checks its length against the `Content-Length` header. There is no file at `path` until the
 * download is complete. If a download to the same path is already running, its promise is returned.
 */
export function downloadWhole(url: string, path: string, headers: Record<string, string> = {}): Promise<string> {
  const known = running.get(path);
  if (known) return known;
  const download = fetchWhole(url, path, headers).finally(() => running.delete(path));
  running.set(path, download);
  return download;
}
