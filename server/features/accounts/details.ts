/**
 * Additional profile data: region, university, accounts in other networks, and which of these are visible to others.
 */
import type { PersonalDetails, SocialAccount } from '@/api/people';

import { type Call, type Feature, on, Refusal, type Service } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text, whole } from '../../input';
import { people } from '../../samples/people';
import { readBirthday, readSex } from './personFields';
import { findCity, partsOf, pathTo, regionText } from './regions';
import { findUniversity, searchUniversities } from './universities';

const tables = `
  CREATE TABLE userDetails (
    userId INTEGER PRIMARY KEY REFERENCES users (id) ON DELETE CASCADE,
    regionId INTEGER NOT NULL DEFAULT 0,
    universityId INTEGER NOT NULL DEFAULT 0,
    admissionTime TEXT NOT NULL DEFAULT '',
    showGender INTEGER NOT NULL DEFAULT 0,
    showBirthday INTEGER NOT NULL DEFAULT 0,
    showRegion INTEGER NOT NULL DEFAULT 0,
    showUniversity INTEGER NOT NULL DEFAULT 0,
    showAccounts INTEGER NOT NULL DEFAULT 0
  );
  CREATE TABLE socialAccounts (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    type TEXT NOT NULL,
    account TEXT NOT NULL,
    digitalId TEXT NOT NULL DEFAULT '',
    UNIQUE (userId, type)
  );`;

interface DetailsRow {
  regionId: number;
  universityId: number;
  admissionTime: string;
  showGender: number;
  showBirthday: number;
  showRegion: number;
  showUniversity: number;
  showAccounts: number;
}

/** The visibility settings, by the names that the app uses in requests. */
const flags = {
  gender: 'showGender',
  birthday: 'showBirthday',
  location: 'showRegion',
  universities: 'showUniversity',
  'social-contact': 'showAccounts',
} as const satisfies Record<string, keyof DetailsRow>;

const accountTypes = ['wechat', 'tiktok', 'sina', 'kwai', 'xiaohongshu'] as const;

const nothing: DetailsRow = {
  regionId: 0,
  universityId: 0,
  admissionTime: '',
  showGender: 0,
  showBirthday: 0,
  showRegion: 0,
  showUniversity: 0,
  showAccounts: 0,
};

const readDetails = ({ db }: Service, userId: number) =>
  sql<DetailsRow>(db, 'SELECT * FROM userDetails WHERE userId = ?').get(userId) ?? nothing;

function change({ db }: Service, userId: number, fields: Partial<DetailsRow>) {
  sql(db, 'INSERT OR IGNORE INTO userDetails (userId) VALUES (?)').run(userId);
  for (const [field, value] of Object.entries(fields)) {
    // Inserting column names is safe here: they come from this file and never from a request.
    sql(db, `UPDATE userDetails SET ${field} = ? WHERE userId = ?`).run(value, userId);
  }
}

export const saveRegion = (service: Service, userId: number, regionId: number) => {
  if (pathTo(regionId).length === 0) throw new Refusal('没有找到这个地区');
  change(service, userId, { regionId });
};

export const regionOf = (service: Service, userId: number) => regionText(readDetails(service, userId).regionId);

/** Returns a user's profile data. Other users only receive what its owner has made visible. */
function show(call: Call, userId: number): PersonalDetails {
  const { db } = call.service;
  const person = sql<{ sex: number | null; birthday: string | null }>(
    db,
    'SELECT sex, birthday FROM users WHERE id = ?',
  ).get(userId);
  if (!person) throw new Refusal('没有找到该用户');
  const row = readDetails(call.service, userId);
  const isSeen = (flag: keyof DetailsRow) => userId === call.userId || row[flag] === 1;

  const university = findUniversity(row.universityId);
  const accounts = sql<SocialAccount>(
    db,
    'SELECT id, type, account, digitalId AS digital_id FROM socialAccounts WHERE userId = ? ORDER BY id',
  );
  const is_show = row.showAccounts === 1;
  return {
    ...(row.regionId > 0 &&
      isSeen('showRegion') && {
        location_info: {
          location: regionText(row.regionId),
          locations_id: row.regionId,
          locations: pathTo(row.regionId),
          is_show: row.showRegion === 1,
        },
      }),
    ...(university &&
      isSeen('showUniversity') && {
        universitie_info: {
          universitie_name: university.school_name,
          universitie_id: university.id,
          admission_time: row.admissionTime,
          is_show: row.showUniversity === 1,
        },
      }),
    user_information_info: {
      ...(person.sex && isSeen('showGender') && { gender: person.sex === 1 ? 'male' : 'female' }),
      ...(person.birthday && isSeen('showBirthday') && { birthday: person.birthday }),
      gender_is_show: row.showGender === 1,
      birthday_is_show: row.showBirthday === 1,
      ...(userId === call.userId && {
        location_is_show: row.showRegion === 1,
        universities_is_show: row.showUniversity === 1,
      }),
    },
    social_contact_list: isSeen('showAccounts') ? accounts.all(userId).map((account) => ({ ...account, is_show })) : [],
  };
}

/** Fills in the profiles of the sample people. */
function addDetails(service: Service) {
  const schools = [1, 59, 70, 85, 112, 127, 141, 152];
  const exists = sql(service.db, 'SELECT 1 FROM users WHERE id = ?');
  for (const [index, { city }] of people.entries()) {
    const userId = index + 1;
    if (!exists.get(userId)) continue;
    change(service, userId, {
      regionId: findCity(city) ?? 0,
      universityId: index % 2 === 0 ? schools[index % schools.length] : 0,
      showRegion: 1,
      showGender: index % 3 === 0 ? 0 : 1,
      showUniversity: 1,
      showAccounts: 1,
    });
  }
  const add = sql(
    service.db,
    'INSERT OR IGNORE INTO socialAccounts (userId, type, account, digitalId) VALUES (?, ?, ?, ?)',
  );
  for (const [userId, ...account] of [
    [2, 'wechat', '砚秋习字', 'yanqiu_1979'],
    [2, 'sina', '沈砚秋', ''],
    [4, 'xiaohongshu', '北辰在胡同', 'gubeichen'],
    [6, 'tiktok', '山里的光', 'light_in_hills'],
  ]) {
    if (exists.get(userId)) add.run(userId, ...account);
  }
}

export const personalDetails: Feature = {
  name: 'personalDetails',
  tables: [tables],
  endpoints: [
    on(api.commonData.socialContactInfo, (data, call) => ({
      data: show(call, whole(data.userId) || call.requireUser()),
    })),

    on(api.commonData.tagSetting, (data, call) => {
      const userId = call.requireUser();
      const type = text(data.type);
      if (!Object.hasOwn(flags, type)) throw new Refusal('没有这个标签');
      change(call.service, userId, { [flags[type as keyof typeof flags]]: data.is_show === true ? 1 : 0 });
      return {};
    }),

    on(api.commonData.locationById, (data) => ({ list: partsOf(whole(data.pid)) })),
    on(api.commonData.editLocation, (data, call) => {
      saveRegion(call.service, call.requireUser(), whole(data.locations_id));
      return {};
    }),

    on(api.commonData.universities, (data) => ({ list: searchUniversities(text(data.search)) })),
    on(api.commonData.editUniversity, (data, call) => {
      const userId = call.requireUser();
      const university = findUniversity(whole(data.universitie_id));
      if (!university) throw new Refusal('没有找到这所学校');
      const admissionTime = data.admission_time && readBirthday(data.admission_time, call.service.now());
      // The previous date of admission belongs to another university.
      const isOther = readDetails(call.service, userId).universityId !== university.id;
      change(call.service, userId, {
        universityId: university.id,
        ...((admissionTime || isOther) && { admissionTime: admissionTime || '' }),
      });
      return {};
    }),

    on(api.commonData.editGender, (data, call) => {
      sql(call.service.db, 'UPDATE users SET sex = ? WHERE id = ?').run(readSex(data.gender), call.requireUser());
      return {};
    }),
    on(api.commonData.editBirthday, (data, call) => {
      const birthday = readBirthday(data.birthday, call.service.now());
      sql(call.service.db, 'UPDATE users SET birthday = ? WHERE id = ?').run(birthday, call.requireUser());
      return {};
    }),

    on(api.commonData.editSocialAccount, (data, call) => {
      const userId = call.requireUser();
      const type = accountTypes.find((known) => known === data.type);
      const account = typeof data.account === 'string' ? data.account : '';
      if (!type || !account) throw new Refusal('请输入您的昵称');
      if (account.length > 100 || text(data.digital_id).length > 100) throw new Refusal('内容太长了，请改短一些');
      // Without any account, the app shows the switch for their visibility as off, whatever is stored here.
      const hasAccounts = sql(call.service.db, 'SELECT 1 FROM socialAccounts WHERE userId = ?').get(userId);
      if (!hasAccounts) change(call.service, userId, { showAccounts: 0 });
      sql(
        call.service.db,
        `INSERT INTO socialAccounts (userId, type, account, digitalId) VALUES (@userId, @type, @account, @digitalId)
         ON CONFLICT (userId, type) DO UPDATE SET account = @account, digitalId = @digitalId`,
      ).run({ userId, type, account, digitalId: text(data.digital_id) });
      return {};
    }),
    on(api.commonData.deleteSocialAccount, (data, call) => {
      const remove = sql(call.service.db, 'DELETE FROM socialAccounts WHERE id = ? AND userId = ?');
      if (remove.run(whole(data.id), call.requireUser()).changes === 0) throw new Refusal('没有找到这个账号');
      return {};
    }),
  ],
  samples: [addDetails],
};
