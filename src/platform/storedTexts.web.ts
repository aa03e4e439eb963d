import { answer, onStore } from './browserDatabase.web';
import { tabs } from './tabs';

const read = (name: 'keyValue' | 'album') => onStore(name, 'readonly', (store) => answer(store.getAll()));

export const storedTexts = async (): Promise<(string | null)[]> => [
  ...(await read('keyValue')),
  JSON.stringify(await read('album')),
  tabs.kept('draft'),
];
