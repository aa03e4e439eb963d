/** Creates the sample people, including the test account. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { drawAvatar } from '../../samples/avatars';
import { everybody, people } from '../../samples/people';
import { cities } from '../places/cities';
import { defaultAvatar, prepareAvatar } from './avatars';
import { hashSecret } from './passwords';
import { createAccount } from './signIn';

/**
 * Mobile numbers are consecutive, starting with the test account. The number after `people` belongs to the user without
 * a name.
 */
const mobileOf = ({ settings }: Service, index: number) =>
  String(Number(settings.testMobile) + index + (index < people.length ? 0 : 1));

/** Returns the user ids of `everybody`, in the same order; undefined for people who don't exist in this database. */
export function idsOfEverybody(service: Service): (number | undefined)[] {
  const find = sql<{ id: number }>(service.db, 'SELECT id FROM users WHERE mobile = ?');
  return everybody.map((_person, index) => find.get(mobileOf(service, index))?.id);
}

/** Adds a user with a generated name, who is asked for another one at the first sign-in. */
function addNameless(service: Service) {
  const mobile = String(Number(service.settings.testMobile) + people.length);
  const id = createAccount(service, { username: '新朋友0013', passwordHash: null, avatar: defaultAvatar, mobile });
  sql(service.db, 'UPDATE users SET needsUsername = 1 WHERE id = ?').run(id);
}

export async function addPeople(service: Service) {
  const { db, settings, now } = service;
  for (const [index, person] of everybody.entries()) {
    if (index === people.length) addNameless(service);
    const id = createAccount(service, {
      mobile: mobileOf(service, index),
      username: person.username,
      // Only the test account has a password. The other sample people sign in with a code.
      passwordHash: index === 0 ? await hashSecret(settings.testPassword) : null,
      avatar: '',
    });
    (await prepareAvatar(service, await drawAvatar(person.look)))(id);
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
      now() - (400 - index * 13) * 86400,
      id,
    );
  }
}
