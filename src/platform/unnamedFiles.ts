import { storedTexts } from './storedTexts';

/** Returns the files that no stored record refers to: no draft, no album, and no unsent message. */
export async function unnamedFiles(paths: string[]): Promise<string[]> {
  if (paths.length === 0) return [];
  const texts = await storedTexts();
  const isNamed = (name: string) => texts.some((text) => text?.includes(name));
  return paths.filter((path) => !isNamed(path.slice(path.lastIndexOf('/') + 1)));
}
