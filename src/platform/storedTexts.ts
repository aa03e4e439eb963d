import { keyValue } from './keyValue';

/** Returns all strings in storage, to find out which files are still in use. */
export const storedTexts = async (): Promise<(string | null)[]> =>
  Promise.all((await keyValue.getAllKeys()).map((key) => keyValue.getItem(key)));
