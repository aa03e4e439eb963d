import { storedTexts } from './storedTexts';

/** Those of these files that nothing stored names: no draft, no album, no message on its way. */
export async function unnamedFiles(paths: string[]): Promise<string[]> {
  if (paths.length === 0) return [];
  const texts = await storedTexts();
  const isNamed = (name: string) => texts.some((text) => text?.includes(name));
  return paths.filter((path) => !isNamed(path.slice(path.lastIndexOf('/') + 1)));
}
