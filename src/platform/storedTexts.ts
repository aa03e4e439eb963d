import { keyValue } from './keyValue';

/** All that is stored, to see which files are still named there. */
export const storedTexts = async (): Promise<(string | null)[]> =>
  Promise.all((await keyValue.getAllKeys()).map((key) => keyValue.getItem(key)));
