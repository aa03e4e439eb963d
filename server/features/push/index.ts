/** Live notices over the push socket. Likes and comments that a user has missed are stored until they are read. */
import { type Feature, type Notice, on, Refusal, type Service, type Viewer } from '../../contracts';
import { afterWriting, sql } from '../../database';
import { api } from '../../endpoints';
import { whole } from '../../input';
import { acceptSockets, perService, Visitors } from '../../visitors';
import { keepNotice, markRead } from '../notices/records';
import { notBlocked } from '../users/records';

const pushPath = '/rtm/push';

export const pushVisitors = perService((service) => new Visitors(service));

/** The live notices that are stored until they are read. All others only make an open app refresh what it shows. */
const kept = new Set<Notice['eventType']>(['works-like', 'works-comment']);

/** Converts a notice to the format that the app expects, both over the socket and in the list of unread notices. */
function showNotice({ service, address }: Viewer, { message, from, objId }: Omit<Notice, 'eventType'>) {
  const person = service.person(from) ?? { user_id: 0, username: '', avatar: '', chatId: '' };
  const sender = { ...person, avatar: person.avatar && address(person.avatar) };
  // `objId` is the time in milliseconds.
  return { message, objId, create_at: Math.floor(objId / 1000), from: sender };
}

/**
 * Sends a notice to all connected devices of a user, and stores it if necessary. Notices caused by blocked users are
 * discarded.
 */
export function deliverNotice(service: Service, userId: number, notice: Notice): void {
  const { eventType, message, from, objId } = notice;
  const isBlocked = sql(service.db, 'SELECT 1 FROM blacklists WHERE userId = ? AND blackUserId = ?').get(userId, from);
  if (isBlocked) return;
  keepNotice(service, userId, notice);
  if (kept.has(eventType)) {
    sql(service.db, 'INSERT OR REPLACE INTO unreadNotices VALUES (?, ?, ?, ?, ?)').run(
      userId,
      message.type,
      objId,
      from,
      JSON.stringify(message),
    );
  }
  for (const visitor of pushVisitors(service).of(userId)) {
    const frame = JSON.stringify({ eventType, eventPayload: showNotice(visitor, notice) });
    afterWriting(service.db, () => visitor.socket.send(frame));
  }
}

/**
 * Makes all connected devices of a user reload their unread counts when notices have been read on one device, or were
 * deleted unread, for example because a like was withdrawn or a comment deleted. Triggers on the table `notices` call
 * the SQL functions defined here.
 */
function tellOfChanges(service: Service): void {
  const { db } = service;
  function tellBy(name: string, eventType: string) {
    const readers = new Set<number>();
    function tell() {
      const visitors = [...readers].flatMap((userId) => pushVisitors(service).of(userId));
      readers.clear();
      for (const { socket } of visitors) socket.send(JSON.stringify({ eventType }));
    }
    db.function(name, (userId) => {
      afterWriting(db, () => {
        if (readers.size === 0) setImmediate(tell);
        readers.add(userId as number);
      });
      return null;
    });
  }
  tellBy('unreadRemoved', 'news-missed');
  tellBy('noticeRead', 'notices-read');
  db.exec(
    `CREATE TEMP TRIGGER unreadRemoved AFTER DELETE ON notices WHEN old.isRead = 0
       BEGIN SELECT unreadRemoved(old.userId); END;
     CREATE TEMP TRIGGER noticeRead AFTER UPDATE OF isRead ON notices WHEN old.isRead = 0 AND new.isRead = 1
       BEGIN SELECT noticeRead(new.userId); END`,
  );
}

const tables = `
  CREATE TABLE IF NOT EXISTS unreadNotices (
    userId INTEGER NOT NULL,
    type TEXT NOT NULL,
    objId INTEGER NOT NULL,
    fromId INTEGER NOT NULL,
    message TEXT NOT NULL,
    PRIMARY KEY (userId, type, objId)
  );`;

export const push: Feature = {
  name: 'push',
  tables: [tables, 'CREATE INDEX unreadByTime ON unreadNotices (userId, objId)'],
  endpoints: [
    on(api.pushSocket, ({ userId }, call) => {
      if (whole(userId) !== call.requireUser()) throw new Refusal('请重新登录');
      const ticket = pushVisitors(call.service).makeTicket(call);
      // The app appends its chat id to this URL.
      const endPoint = `${call.address(pushPath).replace(/^http/, 'ws')}?ticket=${ticket}&chatId=`;
      return { endPoint };
    }),
    on(api.messages.getNotifications, (_, call) => {
      const rows = sql<{ objId: number; fromId: number; message: string }>(
        call.service.db,
        `SELECT * FROM unreadNotices WHERE userId = @viewer AND ${notBlocked('fromId')} ORDER BY objId DESC LIMIT 100`,
      ).all({ viewer: call.requireUser() });
      return {
        // Missed notices are returned oldest first, as if they had arrived live.
        notifications: rows
          .reverse()
          .map(({ objId, fromId, message }) => showNotice(call, { objId, from: fromId, message: JSON.parse(message) })),
      };
    }),
    on(api.messages.setReadNotifications, ({ message }, call) => {
      const userId = call.requireUser();
      const forget = sql<{ fromId: number; message: string }>(
        call.service.db,
        'DELETE FROM unreadNotices WHERE userId = ? AND type = ? AND objId = ? RETURNING fromId, message',
      );
      for (const notice of Array.isArray(message) ? message : []) {
        const known = forget.get(userId, String(notice?.type), whole(notice?.objId));
        if (known) markRead(call.service, userId, known.fromId, JSON.parse(known.message));
      }
      return { message: '已读' };
    }),
  ],
  routes(app, service) {
    tellOfChanges(service);
    // Messages from the app are ignored. They only keep the connection alive.
    acceptSockets(app, pushPath, (socket, query) => void pushVisitors(service).admit(query.get('ticket'), socket));
  },
};
