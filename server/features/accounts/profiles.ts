/** What people tell of themselves: their picture, birthday and interests. */
import { readNameCardId } from '@/models/nameCardId';
import { readUsername } from './signIn';
import { readAvatar, saveAvatar } from './avatars';
import { listCategories } from '../works/categories';
import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { pictureLimits, text } from '../../input';
import { findUser, loginRecord } from '../users/records';

const sexes = new Map([['male', 1], ['female', 2]]);

/** By its name, or as the person's record has it. */
function readSex(value: unknown): number {
  const sex = sexes.get(text(value)) ?? [1, 2].find((known) => known === value);
  if (!sex) throw new Refusal('请选择您的性别');
  return sex;
}

/** A day that was: "2024-02-30" never was. */
function readBirthday(value: unknown, now: number): string {
  const day = text(value);
  const time = /^\d{4}-\d{2}-\d{2}$/.test(day) ? Date.parse(day) : NaN;
  const isReal = !Number.isNaN(time) && new Date(time).toISOString().startsWith(day);
  // A day ahead: east of us it has begun already.
  if (!isReal || time > (now + 86400) * 1000) throw new Refusal('请设置您的生日');
  return day;
}

/** The person on whose name card this code stands; nobody when there is none. */
function readInviter(value: unknown, call: Call): number | null {
  const code = text(value);
  if (!code) return null;
  const inviter = readNameCardId(code);
  if (inviter === call.userId || !call.service.person(inviter)) {
    throw new Refusal('没有找到这个邀请码，也可以不填');
  }
  return inviter;
}

/** Completes a new account. */
function saveFirstProfile(data: RequestData, call: Call) {
  const id = call.requireUser();
  const { db, now } = call.service;
  sql(db, 'UPDATE users SET sex = ?, birthday = ?, invitedBy = ifnull(?, invitedBy) WHERE id = ?').run(
    readSex(data.sex),
    readBirthday(data.birthday, now()),
    readInviter(data.inviteCode, call),
    id,
  );
  return { user: loginRecord(call) };
}

/** The name and sex. A name of the person's own choice completes an account that came without one. */
function saveProfile(data: RequestData, call: Call) {
  const id = call.requireUser();
  const sex = readSex(data.sex);
  const own = findUser(call.service, id)!.username;
  const username = text(data.username) === own ? own : readUsername(data, call.service);
  sql(
    call.service.db,
    'UPDATE users SET needsUsername = needsUsername AND username = @username, username = @username, sex = @sex WHERE id = @id',
  ).run({ username, sex, id });
  return { user: loginRecord(call) };
}

export const profiles: Feature = {
  name: 'profiles',
  endpoints: [
    on(api.profile, (_data, call) => {
      const id = call.requireUser();
      const { interests } = sql(call.service.db, 'SELECT interests FROM users WHERE id = ?').get(id)!;
      return { user: loginRecord(call), tags: JSON.parse(interests) };
    }),

    on(api.profileSave, saveProfile),
    on(api.profileSave2, saveFirstProfile),

    on(api.changeAvatar, async (data, call) => {
      const id = call.requireUser();
      await saveAvatar(call.service, id, await readAvatar(text(data.base64Str)));
      return { user: loginRecord(call) };
    }, pictureLimits),

    /** The app sends the chosen categories as it got them; their names are kept. */
    on(api.users.tags, (data, call) => {
      const id = call.requireUser();
      const chosen = new Set(Array.isArray(data.tags) ? data.tags.map((tag) => tag?.name) : []);
      const names = listCategories(call.service)
        .publishCategories.map(({ name }) => name)
        .filter((name) => chosen.has(name));
      sql(call.service.db, 'UPDATE users SET interests = ? WHERE id = ?').run(JSON.stringify(names), id);
      return {};
    }),
  ],
};
