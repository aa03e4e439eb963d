/** The requests of the chat protocol, which signed-in users send over the chat socket. */
import {
  userIdOf,
  type Answer,
  type Ask,
  type ChatMessageAttributes,
  type ConversationRecord,
  type Marks,
  type MessageRecord,
  type News,
  type QuestionName,
} from '@/services/chat/protocol';

import { Refusal, type Call } from '../../contracts';
import { afterWriting, sql } from '../../database';
import { ids, text, whole } from '../../input';
import { perService, Visitors, type Visitor } from '../../visitors';
import {
  addMessage,
  conversationFor,
  conversationsOf,
  findConversation,
  findSent,
  history,
  isMember,
  leaveConversation,
  markRead,
  membersOf,
  messagesSince,
  openConversation,
  rewriteMessage,
  setMarks,
  setMuted,
} from './conversations';

export const chatVisitors = perService((service) => new Visitors(service));

const PAGE = 20;
const MOST = 100;

/** A signed-in user's chat socket. All its messages must be validated, because they can come from any program. */
export interface Speaker extends Visitor {
  chatId: string;
}

type Questions = Exclude<QuestionName, 'login'>;

export const answers: { [Name in Questions]: (speaker: Speaker, ask: Ask<Name>) => Answer<Name> } = {
  ping: () => ({}),

  open(speaker, { member, name }) {
    const { service, chatId } = speaker;
    // An existing conversation can also be opened if the other user has closed the account.
    const known = findConversation(service.db, chatId, text(member));
    if (known) return see(speaker, known);
    const partner = service.person(whole(userIdOf(text(member))));
    if (partner?.chatId !== member || member === chatId) throw new Refusal('没有找到该用户');
    return see(speaker, openConversation(service.db, chatId, member, text(name)));
  },

  find(speaker, { limit }) {
    return conversationsOf(speaker.service.db, speaker.chatId, within(limit)).map((id) => see(speaker, id));
  },

  history(speaker, { id, startTime, endTime, limit }) {
    const { db } = mustBeMember(speaker, id);
    const messages = history(db, id, whole(endTime), whole(startTime) || Number.MAX_SAFE_INTEGER, within(limit));
    return messages.map((message) => withAddresses(message, speaker));
  },

  send(speaker, { id, text: written, attributes, sendId }) {
    const { db, person } = mustBeMember(speaker, id);
    const known = findSent(db, id, speaker.chatId, sendId);
    if (known) return withAddresses(known, speaker);
    if (!text(written)) throw new Refusal('消息不能为空');
    const members = membersOf(db, id);
    const block = sql(db, 'SELECT 1 FROM blacklists WHERE userId = ? AND blackUserId = ?');
    if (members.some((member) => block.get(userIdOf(member), speaker.userId))) throw new Refusal('对方拒绝接收');
    if (members.some((member) => !person(whole(userIdOf(member))))) throw new Refusal('对方已注销账号');
    const { user_id, username, avatar } = person(speaker.userId)!;
    const message = addMessage(db, id, {
      sender: speaker.chatId,
      sendId: typeof sendId === 'string' ? sendId : undefined,
      text: written,
      attributes: { attachment: readAttachment(speaker, attributes), fromUser: { user_id, username, avatar } },
    });
    for (const member of members) {
      for (const listener of listeners(speaker, member)) {
        if (listener.socket === speaker.socket) continue;
        const conversation = see(listener, id);
        tell(listener, { news: 'message', conversation, message: withAddresses(message, listener) });
      }
      if (member !== speaker.chatId) tellChange(speaker, member, id);
    }
    return withAddresses(message, speaker);
  },

  rewrite(speaker, { id, message, attributes }) {
    const { db } = mustBeMember(speaker, id);
    const change = { message: whole(message), deleteBy: ids(attributes?.deleteBy) };
    const changed = rewriteMessage(db, id, speaker.chatId, change);
    if (!changed) throw new Refusal('没有找到该消息');
    for (const listener of listeners(speaker, speaker.chatId)) {
      if (listener.socket === speaker.socket) continue;
      tell(listener, {
        news: 'message',
        conversation: see(listener, id),
        message: withAddresses(changed, listener),
        late: true,
      });
    }
    return {};
  },

  read(speaker, { id }) {
    markRead(mustBeMember(speaker, id).db, id, speaker.chatId);
    tellChange(speaker, speaker.chatId, id);
    return {};
  },

  mute(speaker, { id, muted }) {
    setMuted(mustBeMember(speaker, id).db, id, speaker.chatId, muted === true);
    tellChange(speaker, speaker.chatId, id);
    return {};
  },

  save(speaker, { id, marks }) {
    const { db } = mustBeMember(speaker, id);
    setMarks(db, id, speaker.chatId, readMarks(marks));
    // Messages that the user has cleared can't be opened any more, so they must not count as unread forever.
    if (marks?.qlClearAt) answers.read(speaker, { id });
    else tellChange(speaker, speaker.chatId, id);
    return {};
  },

  quit(speaker, { id }) {
    leaveConversation(mustBeMember(speaker, id).db, id, speaker.chatId);
    return {};
  },
};

/**
 * Sends the unread conversations to a device that has connected. After an interruption, also sends the messages since
 * the last one that it received.
 */
export function catchUp(speaker: Speaker, since: number | undefined): void {
  if (since !== undefined) {
    for (const { id, message } of messagesSince(speaker.service.db, speaker.chatId, since)) {
      const conversation = see(speaker, id);
      tell(speaker, { news: 'message', conversation, message: withAddresses(message, speaker), late: true });
    }
  }
  tell(speaker, { news: 'unread', conversations: answers.find(speaker, { limit: MOST }) });
}

function mustBeMember(speaker: Speaker, id: string) {
  if (typeof id !== 'string' || !isMember(speaker.service.db, id, speaker.chatId)) throw new Refusal('没有找到该对话');
  return speaker.service;
}

const within = (limit?: number) => Math.min(whole(limit) || PAGE, MOST);

const tell = ({ service, socket }: Speaker, news: News) =>
  afterWriting(service.db, () => socket.send(JSON.stringify(news)));

/** Returns the open sockets of a user, one for each device. */
function listeners(speaker: Speaker, chatId: string): Speaker[] {
  return chatVisitors(speaker.service)
    .of(Number(userIdOf(chatId)))
    .map((visitor) => ({ ...visitor, chatId }));
}

/** Notifies all devices of a user that a conversation's unread count, muted state or pinned state has changed. */
function tellChange(speaker: Speaker, chatId: string, id: string): void {
  for (const listener of listeners(speaker, chatId)) {
    tell(listener, { news: 'unread', conversations: [see(listener, id)] });
  }
}

function see(speaker: Speaker, id: string): ConversationRecord {
  const conversation = conversationFor(speaker.service.db, id, speaker.chatId);
  const { lastMessage } = conversation;
  return { ...conversation, lastMessage: lastMessage && withAddresses(lastMessage, speaker) };
}

/** Converts stored paths of pictures to URLs that the receiving device can reach. */
function withAddresses(message: MessageRecord, { address, service }: Pick<Call, 'address' | 'service'>): MessageRecord {
  const { fromUser, attachment } = message.attributes;
  // The avatar from the time of the message may have been deleted, so the sender's current one is used.
  const avatar = (fromUser && service.person(fromUser.user_id)?.avatar) ?? '';
  return {
    ...message,
    attributes: {
      ...message.attributes,
      ...(fromUser && { fromUser: { ...fromUser, avatar: address(avatar) } }),
      ...(attachment && { attachment: { ...attachment, uri: address(attachment.uri) } }),
    },
  };
}

/**
 * Reads the attached picture. The host of its URL is ignored and replaced with this service, because a picture on
 * another server would reveal to it who reads the chat.
 */
function readAttachment({ service }: Speaker, attributes: ChatMessageAttributes) {
  const attachment = attributes?.attachment;
  if (!attachment) return undefined;
  const [, path = ''] = /^(?:https?:\/\/[^/]+)?(\/.*)$/i.exec(text(attachment.uri)) ?? [];
  return { type: text(attachment.type), uri: path, ...(service.files.sizeOf(path) ?? { width: 0, height: 0 }) };
}

function readMarks(marks: Marks): Marks {
  const { qlPinned, qlClearAt, qlRemoveAt } = marks ?? {};
  return {
    ...(typeof qlPinned === 'boolean' && { qlPinned }),
    ...(Number.isFinite(qlClearAt) && { qlClearAt }),
    ...(Number.isFinite(qlRemoveAt) && { qlRemoveAt }),
  };
}
