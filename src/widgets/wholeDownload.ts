import { files } from '@/platform/files';

/** Downloads under way, by the paths that they lead to. */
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
 * Downloads a file that must be as long as its server says. The path holds nothing until then. A second
 * call for the same path joins the first.
 */
export function downloadWhole(url: string, path: string, headers: Record<string, string> = {}): Promise<string> {
  const known = running.get(path);
  if (known) return known;
  const download = fetchWhole(url, path, headers).finally(() => running.delete(path));
  running.set(path, download);
  return download;
}
