/** Prepares users for the app: the public record, and the login record that only the user receives. */
import type { LoginRecord, UserRecord } from '@/api/people';

import { type Person, Refusal, type Service, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { largestVideo } from '../../files';
import { ownPicturesOf } from '../ownPictures/records';

/** A row of the table `users`. */
export interface UserRow {
  id: number;
  mobile: string | null;
  username: string;
  avatar: string;
  cover: string;
  introduction: string;
  sex: number | null;
  birthday: string | null;
  chatId: string;
  isV: number;
  isDonor: number;
  isOperationAccount: number;
  alertConfig: string;
  photoViews: number;
  photoUses: number;
  maxVideoSeconds: number;
}

/** SQL condition: the viewer hasn't blocked the user in this column. The query needs the parameter `@viewer`. */
export const notBlocked = (column: string) =>
  `${column} NOT IN (SELECT blackUserId FROM blacklists WHERE userId = @viewer)`;

/**
 * Whether the viewer has blocked anybody. Most users haven't, and their queries can skip the conditions for blocked
 * users.
 */
export const hasBlocked = ({ service: { db }, userId }: Viewer) =>
  sql(db, 'SELECT 1 FROM blacklists WHERE userId = ?').get(userId) !== undefined;

export const findUser = ({ db }: Service, id: number) => sql<UserRow>(db, 'SELECT * FROM users WHERE id = ?').get(id);

export function findPerson(service: Service, id: number): Person | undefined {
  return sql<Person>(service.db, 'SELECT id AS user_id, username, avatar, chatId FROM users WHERE id = ?').get(id);
}

// prettier-ignore
const shownColumns = [
  'id', 'username', 'avatar', 'cover', 'chatId', 'introduction', 'isV', 'isDonor', 'isOperationAccount',
] as const satisfies (keyof UserRow)[];
type ShownRow = Pick<UserRow, (typeof shownColumns)[number]>;

function publicRecord(row: ShownRow, { address }: Viewer, hasFollowed: boolean): UserRecord & { id: number } {
  return {
    id: row.id,
    user_id: row.id,
    username: row.username,
    avatar: row.avatar && address(row.avatar),
    cover: row.cover && address(row.cover),
    chatId: row.chatId,
    introduction: row.introduction,
    isV: row.isV === 1,
    isDonor: row.isDonor === 1,
    isOperationAccount: row.isOperationAccount === 1,
    hasFollowed,
  };
}

/** Returns the records of the users with these ids, in the same order. */
export function listPeople(viewer: Viewer, ids: number[]) {
  const rows = sql<ShownRow & { hasFollowed: number }>(
    viewer.service.db,
    `SELECT ${shownColumns.map((name) => `users.${name}`)}, EXISTS (SELECT 1 FROM follows WHERE userId = ? AND followId = users.id) AS hasFollowed
     FROM json_each(?) AS wanted CROSS JOIN users ON users.id = wanted.value ORDER BY wanted.key`,
  ).all(viewer.userId, JSON.stringify(ids));
  return rows.map((row) => publicRecord(row, viewer, row.hasFollowed === 1));
}

/** Returns the records of the users with these ids, in a map by user id. */
export const peopleById = (viewer: Viewer, ids: number[]) =>
  new Map(listPeople(viewer, ids).map((person) => [person.user_id, person]));

/** Runs a query that selects user ids, and returns the users' records. */
export function selectPeople(viewer: Viewer, query: string, values: object) {
  const rows = sql<{ id: number }>(viewer.service.db, query).all({ ...values, viewer: viewer.userId });
  return listPeople(
    viewer,
    rows.map(({ id }) => id),
  );
}

/**
 * Returns the signed-in user's own record. The app stores every `user` record that it receives about its own user, so
 * this record must always be complete.
 */
export function loginRecord(
  viewer: Viewer & { token: string },
): LoginRecord & { mobile: string | null; birthday: string | null } {
  const { service, userId, token } = viewer;
  const row = findUser(service, userId)!;
  const blacklists = sql<{ id: number }>(service.db, 'SELECT blackUserId AS id FROM blacklists WHERE userId = ?');
  return {
    ...publicRecord(row, viewer, false),
    userid: row.id,
    token,
    mobile: row.mobile,
    sex: row.sex,
    birthday: row.birthday,
    blacklists: blacklists.all(userId).map(({ id }) => id),
    alertConfig: JSON.parse(row.alertConfig),
    availablePhotoCounts: { views: row.photoViews, usable: row.photoUses },
    allowMaxVideoLength: row.maxVideoSeconds,
    allowMaxVideoSize: largestVideo,
    knowsPublications: true,
    hasDonated:
      sql(service.db, "SELECT 1 FROM orders WHERE userId = ? AND kind = 'donation' AND state = 'paid'").get(userId) !==
      undefined,
    ...ownPicturesOf(viewer),
  };
}

/** Returns a user by id. The signed-in user gets the complete login record. */
export function showUser(viewer: Viewer & { token: string }, id: number) {
  if (id === viewer.userId && id > 0) return loginRecord(viewer);
  const [person] = listPeople(viewer, [id]);
  if (!person) throw new Refusal('没有找到该用户');
  return person;
}
