import type { Contacts } from './contracts';
import { deployment } from './deployment';

export const contacts: Contacts = {
  list: async () => JSON.parse(deployment.get('browserContacts') || '[]'),
};
