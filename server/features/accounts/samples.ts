/** The people of a new installation, with the account for trying the app. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { hashSecret } from './passwords';
import { drawAvatar } from '../../samples/avatars';
import { people } from '../../samples/people';
import { cities } from '../places/cities';
import { defaultAvatar, saveAvatar } from './avatars';
import { createAccount } from './signIn';

export async function addPeople(service: Service) {
  const { db, settings, now } = service;
  for (const [place, person] of people.entries()) {
    const id = createAccount(service, {
      mobile: String(Number(settings.testMobile) + place),
      username: person.username,
      // Only the account for trying the app has a password; the others sign in with a code.
      passwordHash: place === 0 ? await hashSecret(settings.testPassword) : null,
      avatar: '',
    });
    await saveAvatar(service, id, await drawAvatar(person.look));
    const home = cities.find(({ city }) => city.startsWith(person.city))!;
    sql(
      db,
      `UPDATE users SET sex = ?, introduction = ?, interests = ?, isV = ?, isDonor = ?,
         longitude = ?, latitude = ?, createdAt = ? WHERE id = ?`,
    ).run(
      person.sex,
      person.introduction,
      JSON.stringify(person.likes),
      person.isV ? 1 : 0,
      person.isDonor ? 1 : 0,
      home.longitude,
      home.latitude,
      now() - (400 - place * 17) * 86400,
      id,
    );
  }
  // Somebody whom the app itself gave a name: the first sign-in asks for another one.
  const nameless = { username: '新朋友0013', passwordHash: null, avatar: defaultAvatar };
  const mobile = String(Number(settings.testMobile) + people.length);
  const id = createAccount(service, { ...nameless, mobile });
  sql(db, 'UPDATE users SET needsUsername = 1 WHERE id = ?').run(id);
}

