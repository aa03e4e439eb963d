/** Stores conversations and messages in the database. */
import type { Database } from 'better-sqlite3';

import {
  userIdOf,
  type ChatMessageAttributes,
  type ConversationRecord,
  type Marks,
  type MessageRecord,
} from '@/services/chat/protocol';

import { sql } from '../../database';

export const chatTables = `
  CREATE TABLE IF NOT EXISTS chatConversations (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    name TEXT NOT NULL,
    creator TEXT NOT NULL,
    -- Both chat ids, sorted, so that two users have only one conversation. NULL once one of them has left it.
    pair TEXT UNIQUE,
    createdAt INTEGER NOT NULL,
    lastMessageAt INTEGER
  );
  CREATE TABLE IF NOT EXISTS chatMembers (
    conversationId INTEGER NOT NULL REFERENCES chatConversations (id),
    chatId TEXT NOT NULL,
    unread INTEGER NOT NULL DEFAULT 0,
    muted INTEGER NOT NULL DEFAULT 0,
    marks TEXT NOT NULL DEFAULT '{}',
    PRIMARY KEY (conversationId, chatId)
  );
  CREATE INDEX IF NOT EXISTS chatMembersByPerson ON chatMembers (chatId);
  CREATE TABLE IF NOT EXISTS chatMessages (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    conversationId INTEGER NOT NULL REFERENCES chatConversations (id),
    sender TEXT NOT NULL,
    text TEXT NOT NULL,
    attributes TEXT NOT NULL,
    sentAt INTEGER NOT NULL
  );
  CREATE UNIQUE INDEX IF NOT EXISTS chatMessagesByTime ON chatMessages (conversationId, sentAt);
`;

export const sendIds = `
  ALTER TABLE chatMessages ADD COLUMN sendId TEXT;
  CREATE UNIQUE INDEX chatMessagesBySendId ON chatMessages (sender, conversationId, sendId) WHERE sendId IS NOT NULL;`;

/**
 * Migration: conversations with a blocked user are hidden from the user who blocked them. When the blocked account is
 * deleted, so is the block, and the conversations would reappear. This trigger marks them as removed first.
 */
export const endOfBlockedTalks = `
  CREATE TRIGGER blockedTalksHidden BEFORE DELETE ON users BEGIN
    UPDATE chatMembers SET unread = 0, marks = json_set(marks, '$.qlRemoveAt',
      (SELECT COALESCE(lastMessageAt, createdAt) + 1 FROM chatConversations WHERE id = conversationId))
    WHERE conversationId IN (SELECT conversationId FROM chatMembers WHERE chatId = old.chatId)
      AND chatId IN (SELECT chatId FROM blacklists JOIN users ON id = userId WHERE blackUserId = old.id);
  END;`;

interface MessageRow {
  id: number;
  conversationId: number;
  sender: string;
  text: string;
  attributes: string;
  sentAt: number;
}

const toMessage = (row: MessageRow): MessageRecord => ({
  id: row.id,
  from: row.sender,
  text: row.text,
  attributes: JSON.parse(row.attributes),
  timestamp: row.sentAt,
});

export function isMember(db: Database, id: string, chatId: string): boolean {
  return !!sql(db, 'SELECT 1 FROM chatMembers WHERE conversationId = ? AND chatId = ?').get(id, chatId);
}

export function membersOf(db: Database, id: string): string[] {
  const members = sql<{ chatId: string }>(
    db,
    'SELECT chatId FROM chatMembers WHERE conversationId = ? ORDER BY rowid',
  ).all(id);
  return members.map(({ chatId }) => chatId);
}

/** Returns the conversation with this member's unread count and settings. */
export function conversationFor(db: Database, id: string, chatId: string): ConversationRecord {
  const row = sql<{
    name: string;
    creator: string;
    createdAt: number;
    unread: number;
    muted: number;
    marks: string;
  }>(
    db,
    `SELECT name, creator, createdAt, unread, muted, marks
     FROM chatConversations JOIN chatMembers ON conversationId = id WHERE id = ? AND chatId = ?`,
  ).get(id, chatId)!;
  const lastMessage = sql<MessageRow>(
    db,
    'SELECT * FROM chatMessages WHERE conversationId = ? ORDER BY sentAt DESC LIMIT 1',
  ).get(id);
  const marks = Object.entries(JSON.parse(row.marks) as Marks);
  return {
    id: String(id),
    name: row.name,
    creator: row.creator,
    members: membersOf(db, id),
    attributes: Object.fromEntries(marks.map(([name, value]) => [name, JSON.stringify({ [userIdOf(chatId)]: value })])),
    createAt: row.creator === chatId ? row.createdAt : undefined,
    lastMessage: lastMessage && toMessage(lastMessage),
    muted: !!row.muted,
    unreadMessagesCount: row.unread,
  };
}

/**
 * Returns the ids of the member's conversations, most recently active first. Conversations without messages are only
 * visible to the user who opened them.
 */
export function conversationsOf(db: Database, chatId: string, limit: number): string[] {
  const rows = sql<{ id: number }>(
    db,
    `SELECT id FROM chatConversations JOIN chatMembers ON conversationId = id
     WHERE chatId = ? AND (lastMessageAt IS NOT NULL OR creator = chatId)
     ORDER BY COALESCE(lastMessageAt, createdAt) DESC LIMIT ?`,
  ).all(chatId, limit);
  return rows.map(({ id }) => String(id));
}

const pairOf = (...people: [string, string]) => people.sort().join(' ');

/** Returns the id of the conversation between two users; undefined if there is none. */
export function findConversation(db: Database, one: string, other: string): string | undefined {
  const known = sql<{ id: number }>(db, 'SELECT id FROM chatConversations WHERE pair = ?').get(pairOf(one, other));
  return known && String(known.id);
}

/** Returns the id of the conversation between two users, and creates it if necessary. */
export function openConversation(db: Database, creator: string, other: string, name: string): string {
  const known = findConversation(db, creator, other);
  if (known) return known;
  const { lastInsertRowid: id } = sql(
    db,
    'INSERT INTO chatConversations (name, creator, pair, createdAt) VALUES (?, ?, ?, ?)',
  ).run(name, creator, pairOf(creator, other), Date.now());
  for (const chatId of [creator, other]) {
    sql(db, 'INSERT INTO chatMembers (conversationId, chatId) VALUES (?, ?)').run(id, chatId);
  }
  return String(id);
}

export function leaveConversation(db: Database, id: string, chatId: string): void {
  sql(db, 'DELETE FROM chatMembers WHERE conversationId = ? AND chatId = ?').run(id, chatId);
  sql(db, 'UPDATE chatConversations SET pair = NULL WHERE id = ?').run(id);
}

/** Returns the message that this user has already sent with this `sendId`, if any. */
export function findSent(db: Database, id: string, sender: string, sendId: unknown): MessageRecord | undefined {
  if (typeof sendId !== 'string') return undefined;
  const row = sql<MessageRow>(
    db,
    'SELECT * FROM chatMessages WHERE sender = ? AND conversationId = ? AND sendId = ?',
  ).get(sender, id, sendId);
  return row && toMessage(row);
}

interface NewMessage {
  sender: string;
  text: string;
  attributes: ChatMessageAttributes;
  sentAt?: number;
  sendId?: string;
}

export function addMessage(db: Database, id: string, message: NewMessage): MessageRecord {
  const { last } = sql<{ last: number | null }>(
    db,
    'SELECT lastMessageAt AS last FROM chatConversations WHERE id = ?',
  ).get(id)!;
  // Timestamps must be unique within a conversation, because the app loads the history page by page with the last
  // timestamp.
  const sentAt = Math.max(message.sentAt ?? Date.now(), (last ?? 0) + 1);
  const row = sql<MessageRow>(
    db,
    `INSERT INTO chatMessages (conversationId, sender, text, attributes, sentAt, sendId)
     VALUES (?, ?, ?, ?, ?, ?) RETURNING *`,
  ).get(id, message.sender, message.text, JSON.stringify(message.attributes), sentAt, message.sendId ?? null)!;
  sql(db, 'UPDATE chatConversations SET lastMessageAt = ? WHERE id = ?').run(sentAt, id);
  sql(db, 'UPDATE chatMembers SET unread = unread + 1 WHERE conversationId = ? AND chatId <> ?').run(
    id,
    message.sender,
  );
  return toMessage(row);
}

/**
 * Returns messages between two times (exclusive), oldest first. If there are more than `limit`, returns the newest
 * ones.
 */
export function history(db: Database, id: string, after: number, before: number, limit: number): MessageRecord[] {
  const rows = sql<MessageRow>(
    db,
    `SELECT * FROM chatMessages WHERE conversationId = ? AND sentAt > ? AND sentAt < ?
     ORDER BY sentAt DESC LIMIT ?`,
  ).all(id, after, before, limit);
  return rows.reverse().map(toMessage);
}

export function newestMessage(db: Database): number {
  return sql<{ id: number | null }>(db, 'SELECT MAX(id) AS id FROM chatMessages').get()!.id ?? 0;
}

/** Returns the messages that a user has received from others after message `since`, oldest first. */
export function messagesSince(db: Database, chatId: string, since: number): { id: string; message: MessageRecord }[] {
  const rows = sql<MessageRow>(
    db,
    `SELECT chatMessages.* FROM chatMessages JOIN chatMembers USING (conversationId)
     WHERE chatId = ? AND sender <> chatId AND id > ? ORDER BY id DESC LIMIT 200`,
  ).all(chatId, since);
  return rows.reverse().map((row) => ({ id: String(row.conversationId), message: toMessage(row) }));
}

/**
 * Hides a message from one member of the conversation, or shows it again. Returns the new version; undefined if the
 * message isn't in this conversation.
 */
export function rewriteMessage(
  db: Database,
  id: string,
  chatId: string,
  change: { message: number; deleteBy: number[] },
): MessageRecord | undefined {
  const row = sql<MessageRow>(db, 'SELECT * FROM chatMessages WHERE id = ? AND conversationId = ?').get(
    change.message,
    id,
  );
  if (!row) return undefined;
  const own = Number(userIdOf(chatId));
  const stored: ChatMessageAttributes = JSON.parse(row.attributes);
  const others = (stored.deleteBy ?? []).filter((userId) => userId !== own);
  const deleteBy = change.deleteBy.includes(own) ? [...others, own] : others;
  const changed = sql<MessageRow>(db, 'UPDATE chatMessages SET attributes = ? WHERE id = ? RETURNING *').get(
    JSON.stringify({ ...stored, deleteBy }),
    row.id,
  )!;
  return toMessage(changed);
}

export function markRead(db: Database, id: string, chatId: string): void {
  sql(db, 'UPDATE chatMembers SET unread = 0 WHERE conversationId = ? AND chatId = ?').run(id, chatId);
}

export function setMuted(db: Database, id: string, chatId: string, muted: boolean): void {
  sql(db, 'UPDATE chatMembers SET muted = ? WHERE conversationId = ? AND chatId = ?').run(muted ? 1 : 0, id, chatId);
}

export function setMarks(db: Database, id: string, chatId: string, marks: Marks): void {
  sql(db, 'UPDATE chatMembers SET marks = json_patch(marks, ?) WHERE conversationId = ? AND chatId = ?').run(
    JSON.stringify(marks),
    id,
    chatId,
  );
}
