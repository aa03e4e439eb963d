/** The files of finished pictures. Editors make them anew, so they go as soon as nobody needs them. */
import { files } from '@/platform/files';

/** How many need each of them. */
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
  /** An editor has made these. Answers how it lets go of them. */
  keep(addresses: string[]): () => void {
    addresses.forEach(begin);
    return () => addresses.forEach(end);
  },

  /** They may be sent for longer than their editor is open. Pictures of the album, or of anybody else, are left alone. */
  async during<Result>(addresses: string[], work: () => Promise<Result>): Promise<Result> {
    const release = finishedFiles.keep(addresses.filter((address) => needs.has(address)));
    return work().finally(release);
  },
};
