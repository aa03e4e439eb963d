/** The notices of the app's messages tab, by kind. Live notices over the socket belong to the push feature. */
import { on, Refusal, type Feature } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page, text, whole } from '../../input';
import {
  countUnread,
  deleteAll,
  endOfNotices,
  groupNotices,
  isKind,
  listNotices,
  markAllRead,
  moodNotices,
  noticeTables,
  quickEndOfNotices,
  talkNotices,
} from './records';
import { sampleNotices } from './samples';

/** The request that clears a list of notices has shorter names for two kinds of notices. */
const shortNames: Record<string, string> = { comment: 'works-comment', like: 'works-like' };

function readKind(word: unknown) {
  const kind = shortNames[text(word)] ?? text(word);
  if (!isKind(kind)) throw new Refusal('没有这类消息');
  return kind;
}

export const notices: Feature = {
  name: 'notices',
  tables: [
    noticeTables,
    'CREATE INDEX noticesByTime ON notices (userId, type, id)',
    endOfNotices,
    talkNotices,
    moodNotices,
    quickEndOfNotices,
  ],
  endpoints: [
    on(api.messages.groups, (_data, call) => {
      call.requireUser();
      return { messages: groupNotices(call) };
    }),
    on(api.messages.getUnReadCount, (_data, call) => {
      call.requireUser();
      return countUnread(call);
    }),
    on(api.messages.list, (data, call) => {
      const userId = call.requireUser();
      const kind = readKind(data.type);
      const messages = listNotices(call, kind, page(data));
      // The list of mentions is marked as read here. For all other kinds the app sends a request of its own.
      if (kind === 'mention') markAllRead(call.service, userId, kind);
      return { messages };
    }),
    on(api.messages.setAllRead, (data, call) => {
      markAllRead(call.service, call.requireUser(), readKind(data.type));
      return {};
    }),
    on(api.messages.deleteAll, (data, call) => {
      deleteAll(call.service, call.requireUser(), readKind(data.type));
      return {};
    }),
    on(api.messages.setStatus, (data, call) => {
      const change = sql(call.service.db, 'UPDATE notices SET isRead = 1 WHERE id = ? AND userId = ?');
      change.run(whole(data.message_id), call.requireUser());
      return {};
    }),
    on(api.messages.delete, (data, call) => {
      const remove = sql(call.service.db, 'DELETE FROM notices WHERE id = ? AND userId = ?');
      remove.run(whole(data.message_id), call.requireUser());
      return {};
    }),
  ],
  samples: [sampleNotices],
};
