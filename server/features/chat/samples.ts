/** Sample conversations of the test account. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { addMessage, markRead, openConversation } from './conversations';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

interface Talk {
  /** The user id of the test account's conversation partner. */
  with: number;
  /** How long ago the last message was sent, in milliseconds. */
  ago: number;
  /** The number of unread messages at the end of the conversation. */
  unread?: number;
  /**
   * The messages. Those of the test account start with "我："; "[图片]" is replaced by a picture that the other person has
   * published.
   */
  lines: string[];
}

const talks: Talk[] = [
  {
    with: 2,
    ago: 6 * MINUTE,
    unread: 2,
    lines: [
      '我：沈老师，您昨天发的那幅《兰亭》临本真好看！',
      '过奖，那天墨磨得浓了些，收笔有点滞。',
      '我：我想把其中两句放到我拍的竹林上，可以吗？',
      '当然可以，字就是给人看的。',
      '竖排会更合适，记得右起。',
    ],
  },
  {
    with: 8,
    ago: 2 * HOUR,
    unread: 1,
    lines: ['我：到拉萨了吗？', '到了，今天云散得早，看见雪山了。', '[图片]'],
  },
  {
    with: 3,
    ago: 5 * HOUR,
    lines: [
      '周末做了桂花糯米藕，给你留了一份照片哈哈',
      '我：只有照片吗😂',
      '照片不胖人。配句诗呗，我发出去。',
      '我：「桂子月中落，天香云外飘」怎么样？',
      '就它了！',
    ],
  },
  {
    with: 7,
    ago: DAY + 3 * HOUR,
    lines: [
      '今晚读到一句：「醉后不知天在水，满船清梦压星河。」',
      '我：真美，适合做一张深蓝色的晚安图。',
      '我等你做好，晚安🌙',
      '我：晚安～',
    ],
  },
  {
    with: 5,
    ago: 4 * DAY,
    lines: [
      '我：青禾，你阳台上那盆蓝色的小花叫什么呀？',
      '叫蓝雪花，好养，太阳晒够就一直开。',
      '我：谢谢，我也去买一盆！',
    ],
  },
];

const account = 1;

export function sampleConversations({ db, person }: Service): void {
  const own = person(account)!;
  // Conversations are added oldest first, because message ids must increase with time.
  for (const talk of [...talks].sort((one, other) => other.ago - one.ago)) {
    const partner = person(talk.with)!;
    const id = openConversation(db, own.chatId, partner.chatId, '对话');
    talk.lines.forEach((line, index) => {
      const isOwn = line.startsWith('我：');
      const { user_id, username, avatar, chatId } = isOwn ? own : partner;
      const attachment = line === '[图片]' ? publishedPicture(db, talk.with) : undefined;
      if (index === talk.lines.length - (talk.unread ?? 0)) markRead(db, id, own.chatId);
      addMessage(db, id, {
        sender: chatId,
        text: attachment ? '[您的版本不支持该消息类型]' : line.replace('我：', ''),
        attributes: { fromUser: { user_id, username, avatar }, attachment },
        sentAt: Date.now() - talk.ago - (talk.lines.length - 1 - index) * 2 * MINUTE,
      });
    });
    if (!talk.unread) markRead(db, id, own.chatId);
    markRead(db, id, partner.chatId);
  }
}

function publishedPicture(db: Service['db'], userId: number) {
  const picture = sql<{ uri: string; width: number; height: number }>(
    db,
    `SELECT image AS uri, width, height FROM worksImages JOIN works ON works.id = worksId
     WHERE userId = ? AND isPublic = 1 AND video IS NULL ORDER BY worksId LIMIT 1`,
  ).get(userId);
  return picture && { type: 'image', ...picture };
}
