/**
 * The files of finished pictures. Editors can create them again, so each file is deleted as soon as nothing uses it any
 * more.
 */
import { files } from '@/platform/files';

/** The number of editors and uploads that use each file, by its address. */
const needs = new Map<string, number>();

const begin = (address: string) => needs.set(address, (needs.get(address) ?? 0) + 1);

function end(address: string): void {
  const others = needs.get(address)! - 1;
  needs.set(address, others);
  if (others > 0) return;
  needs.delete(address);
  files.remove(address).catch(() => undefined);
}

export const finishedFiles = {
  /** Registers the files that an editor has created. Returns a function that releases them. */
  keep(addresses: string[]): () => void {
    addresses.forEach(begin);
    return () => addresses.forEach(end);
  },

  /**
   * Keeps the files until `work` is done, because an upload may take longer than its editor is open. Files that weren't
   * created by an editor, such as photos from the album, are ignored.
   */
  async during<Result>(addresses: string[], work: () => Promise<Result>): Promise<Result> {
    const release = finishedFiles.keep(addresses.filter((address) => needs.has(address)));
    return work().finally(release);
  },
};
