/** Prepares events for the app, and ranks their authors by likes. */
import type { EventRank, TalkSubject } from '@/api/events';

import { type Call, Refusal, type Viewer } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql } from '../../database';
import { page, whole } from '../../input';
import { peopleById } from '../users/records';
import { keepEventsRunning } from './rounds';
import { rulesOf } from './themes';

export interface EventRow {
  id: number;
  name: string;
  subtitle: string;
  tag: string;
  works: number;
  picture: string;
  isRanked: number;
  startsAt: number;
  endsAt: number;
}

const columns = 'SELECT events.*, tags.name AS tag, tags.works FROM events CROSS JOIN tags ON tags.id = events.tagId';

/** Returns the last day of an event, such as "2026-03-05". */
function lastDayOf({ endsAt }: Pick<EventRow, 'endsAt'>): string {
  const date = new Date((endsAt - 1) * 1000);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => `${part}`.padStart(2, '0')).join('-');
}

export function showEvent(event: EventRow, { address }: Viewer): TalkSubject {
  const isRanked = event.isRanked === 1;
  const picture = smallerCopy(address(event.picture), 1200);
  const site = address(`/events/${event.id}`);
  return {
    id: event.id,
    talk_subject: event.name,
    title: event.name,
    small_title: event.subtitle,
    tops: event.tag,
    is_top: isRanked ? 2 : 1,
    end_time: lastDayOf(event),
    ends_at: event.endsAt,
    top_img: picture,
    bangs_img: picture,
    partake_img: address(isRanked ? '/feed/take-part@3x.png' : '/feed/take-part-round@3x.png'),
    explain_url: `${site}/rules`,
    winning_url: isRanked ? `${site}/winners` : '',
    share_url: site,
    share_describe: event.subtitle,
    top_rule: rulesOf(event, event, isRanked),
    works_count: event.works,
  };
}

export function findEvent(viewer: Viewer, id: unknown): EventRow {
  const event = sql<EventRow>(viewer.service.db, `${columns} WHERE events.id = ?`).get(whole(id));
  if (!event) throw new Refusal('没有找到该话题');
  return event;
}

/** Returns the current event that has a ranking. */
export function currentEvent({ service }: Viewer): EventRow {
  keepEventsRunning(service);
  return sql<EventRow>(service.db, `${columns} WHERE endsAt > ? AND isRanked = 1 ORDER BY endsAt LIMIT 1`).get(
    service.now(),
  )!;
}

/** Returns the current events, the one that ends first at the top, followed by past events, latest first. */
export function listEvents(viewer: Viewer, data: { page?: unknown }): TalkSubject[] {
  const { service } = viewer;
  keepEventsRunning(service);
  const list = sql<EventRow>(
    service.db,
    `SELECT * FROM (${columns} WHERE endsAt > @now ORDER BY endsAt)
     UNION ALL SELECT * FROM (${columns} WHERE endsAt <= @now ORDER BY endsAt DESC) LIMIT @limit OFFSET @offset`,
  ).all({ now: service.now(), ...page(data) });
  return list.map((event) => showEvent(event, viewer));
}

const mostRanked = 100;
/** The rank of everybody who isn't among the first 200. Their exact rank isn't counted. */
const lastPlace = 201;

export function rankAuthors(viewer: Viewer, eventId: number, most = mostRanked): EventRank[] {
  const rows = sql<{ userId: number; likes: number }>(
    viewer.service.db,
    'SELECT userId, likes FROM eventScores WHERE eventId = ? AND likes > 0 ORDER BY likes DESC, userId LIMIT ?',
  ).all(eventId, most);
  const people = peopleById(
    viewer,
    rows.map(({ userId }) => userId),
  );
  return rows.map(({ userId, likes }, index) => ({ user: people.get(userId)!, rank: index + 1, scores: likes }));
}

export function ownRank({ service: { db }, userId }: Call, eventId: number) {
  const own = sql<{ likes: number }>(db, 'SELECT likes FROM eventScores WHERE eventId = ? AND userId = ?').get(
    eventId,
    userId,
  );
  if (!own || own.likes <= 0) return { rank: 0, scores: 0 };
  const { before } = sql<{ before: number }>(
    db,
    `SELECT COUNT(*) AS before FROM (SELECT 1 FROM eventScores
       WHERE eventId = @eventId AND likes >= @likes AND (likes > @likes OR userId < @userId) LIMIT ${lastPlace - 1})`,
  ).get({ eventId, userId, likes: own.likes })!;
  return { rank: before + 1, scores: own.likes };
}
