/** Editing the user's own profile: name, avatar, birthday, interests. */
import { type Call, type Feature, on, Refusal, type RequestData } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { pictureLimits, text, whole } from '../../input';
import { readNameCardId } from '../../nameCards';
import { findUser, loginRecord } from '../users/records';
import { listCategories } from '../works/categories';
import { apply, checkApplication } from './applications';
import { prepareAvatar, prepareCover } from './avatars';
import { regionOf, saveRegion } from './details';
import { readBirthday, readSex } from './personFields';
import { readUsername } from './signIn';

/** Returns the id of the user whose name card has this invitation code; null if there is no code. */
function readInviter(value: unknown, call: Call): number | null {
  const code = text(value);
  if (!code) return null;
  const inviter = readNameCardId(code);
  if (inviter === call.userId || !call.service.person(inviter)) {
    throw new Refusal('没有找到这个邀请码，也可以不填');
  }
  return inviter;
}

/** Saves the data that a new user enters after registration. */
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

const longestIntroduction = 100;

/**
 * Saves the user name and whatever other fields the request contains, because each screen only sends its own. Once
 * users with a generated name choose another one, their account is complete.
 */
function saveProfile(data: RequestData, call: Call) {
  const id = call.requireUser();
  const { service } = call;
  const own = findUser(service, id)!;
  const username = text(data.username) === own.username ? own.username : readUsername(data, service);
  const introduction = data.introduction === undefined ? own.introduction : text(data.introduction);
  if (introduction.length > longestIntroduction) throw new Refusal(`简介请不要超过${longestIntroduction}个字`);
  const values = {
    id,
    username,
    introduction,
    sex: data.sex ? readSex(data.sex) : own.sex,
    birthday: data.birthday ? readBirthday(data.birthday, service.now()) : own.birthday,
  };
  if (data.applyV === true) checkApplication(values);
  sql(
    service.db,
    `UPDATE users SET needsUsername = needsUsername AND username = @username, username = @username, sex = @sex,
       birthday = @birthday, introduction = @introduction WHERE id = @id`,
  ).run(values);
  // A region is saved by its id. A name in this field is ignored: it is the text that the app received for display.
  if (whole(data.location) > 0) saveRegion(service, id, whole(data.location));
  if (data.applyV === true) apply(call);
  return { user: loginRecord(call) };
}

export const profiles: Feature = {
  name: 'profiles',
  endpoints: [
    on(api.profile, (_data, call) => {
      const id = call.requireUser();
      const { interests } = sql(call.service.db, 'SELECT interests FROM users WHERE id = ?').get(id)!;
      return { user: { ...loginRecord(call), location: regionOf(call.service, id) }, tags: JSON.parse(interests) };
    }),

    on(api.profileSave, saveProfile),
    on(api.profileSave2, saveFirstProfile),

    on(
      api.changeAvatar,
      async (data, call) => {
        const id = call.requireUser();
        const changeAvatar = await prepareAvatar(call.service, text(data.base64Str));
        return () => {
          changeAvatar(id);
          return { user: loginRecord(call) };
        };
      },
      pictureLimits,
    ),

    on(
      api.users.changeCover,
      async (data, call) => {
        const id = call.requireUser();
        const changeCover = await prepareCover(call.service, text(data.base64Str));
        return () => {
          changeCover(id);
          return { user: loginRecord(call) };
        };
      },
      pictureLimits,
    ),

    /** The app sends back the complete category records. Only the names are stored. */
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
