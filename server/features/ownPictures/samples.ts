/** QR codes, logos and stickers of two sample people. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { drawCode } from './code';
import type { Kind } from './records';

type Sample = [userId: number, kind: Exclude<Kind, 'qr'>, file: string, subject: string];

const pictures: Sample[] = [
  [1, 'logo', 'logo-zhixia', '知夏手作'],
  [1, 'logo', 'logo-lake', '西湖边'],
  [1, 'sticker', 'sticker-summer', '夏天快乐'],
  [1, 'sticker', 'sticker-rain', '听雨'],
  [1, 'sticker', 'sticker-today', '今日份开心'],
  [3, 'logo', 'logo-kitchen', '晚晴食单'],
  [3, 'sticker', 'sticker-dinner', '好好吃饭'],
];

const codes: [userId: number, subject: string, content: string][] = [
  [1, '我的小站', 'https://zhixia.quillet.example'],
  [1, '手作市集', 'https://zhixia.quillet.example/market'],
  [3, '晚晴食单', 'https://wanqing.quillet.example'],
];

export async function addSamples({ db, files }: Service) {
  const isHere = sql(db, 'SELECT 1 FROM users WHERE id = ?');
  const add = sql(db, 'INSERT INTO ownPictures (userId, kind, path, subject) VALUES (?, ?, ?, ?)');
  for (const [userId, kind, file, subject] of pictures) {
    if (isHere.get(userId)) add.run(userId, kind, `/samples/own/${file}.png`, subject);
  }
  for (const [userId, subject, content] of codes) {
    if (isHere.get(userId))
      add.run(userId, 'qr', (await files.save(await drawCode(content)))({ userId, scene: 'qr' }), subject);
  }
}
