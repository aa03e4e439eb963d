import { Contact, ContactField } from 'expo-contacts';

import type { Contacts } from './contracts';

const fields = [
  ContactField.FAMILY_NAME,
  ContactField.MIDDLE_NAME,
  ContactField.GIVEN_NAME,
  ContactField.PHONES,
] as const;

export const contacts: Contacts = {
  async list() {
    const people = await Contact.getAllDetails(fields);
    return people.map(({ familyName, middleName, givenName, phones }) => ({
      name: [familyName, middleName, givenName].filter(Boolean).join(' '),
      mobiles: phones.flatMap(({ number }) => number ?? []),
    }));
  },
};
