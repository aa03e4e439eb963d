import type { Contacts } from './contracts';

export const contacts: Contacts = {
  list: async () => [],
};
