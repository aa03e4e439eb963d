/** CAPTCHAs, which a user must solve before more than a few SMS are sent to the same number. */
import { randomBytes, randomInt } from 'node:crypto';
import { join } from 'node:path';

import sharp from 'sharp';

import { Refusal, type Service } from '../../contracts';
import { sql } from '../../database';

export const captchaTables = `
  CREATE TABLE IF NOT EXISTS captchas (
    mobile TEXT PRIMARY KEY,
    answer TEXT NOT NULL,
    madeAt INTEGER NOT NULL,
    tries INTEGER NOT NULL DEFAULT 0,
    -- Returned when the CAPTCHA was solved. Permits one SMS.
    token TEXT
  ) WITHOUT ROWID;`;

const lifetime = 600;
const triesPerPicture = 3;

/** The characters that CAPTCHAs consist of. None of them can be confused with another in the brush font. */
const characters = '235678AKMRX';
const length = 4;

const width = 360;
const height = 90;
const between = (least: number, most: number) => least + (most - least) * (randomInt(1000) / 1000);

const fontFile = join(
  __dirname,
  '../../../node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf',
);
let font: Promise<unknown> | undefined;

/** Rendering a text with `fontfile` registers the font, so that all later SVGs can use it by name. */
const loadFont = () => (font ??= sharp({ text: { text: '永', font: 'Ma Shan Zheng', fontfile: fontFile } }).toBuffer());

async function draw(answer: string): Promise<Buffer> {
  await loadFont();
  const letters = [...answer].map((letter, index) => {
    const x = (width / length) * (index + 0.5) + between(-12, 12);
    const y = height / 2 + between(14, 26);
    return `<text x="${x}" y="${y}" font-size="${between(58, 74)}" transform="rotate(${between(-16, 16)} ${x} ${y - 20})">${letter}</text>`;
  });
  const strokes = Array.from({ length: 5 }, () => {
    const [start, bend, end] = [0, 1, 2].map(() => between(8, height - 8));
    return `<path d="M${between(0, 60)} ${start}Q${between(120, 240)} ${bend} ${between(300, width)} ${end}"/>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <rect width="${width}" height="${height}" fill="#f3ecdd"/>
    <g fill="none" stroke="#5b6b73" stroke-width="2.4" opacity=".7">${strokes.join('')}</g>
    <g font-family="Ma Shan Zheng" text-anchor="middle" fill="#23262b">${letters.join('')}</g>
  </svg>`;
  return sharp(Buffer.from(svg)).jpeg({ quality: 70 }).toBuffer();
}

/** Creates a new CAPTCHA for this number. It replaces the previous one. */
export async function makeCaptcha({ db, now }: Service, mobile: string): Promise<Buffer> {
  const answer = Array.from({ length }, () => characters[randomInt(characters.length)]).join('');
  sql(db, 'DELETE FROM captchas WHERE madeAt <= ?').run(now() - lifetime);
  sql(db, 'INSERT OR REPLACE INTO captchas (mobile, answer, madeAt) VALUES (?, ?, ?)').run(mobile, answer, now());
  return draw(answer);
}

/** Checks the user's answer. If it is correct, returns a token that permits one more SMS. */
export function readCaptcha({ db, now }: Service, mobile: string, typed: string): string {
  const picture = sql<{ answer: string }>(
    db,
    `UPDATE captchas SET tries = tries + 1
     WHERE mobile = ? AND tries < ? AND madeAt > ? AND token IS NULL RETURNING answer`,
  ).get(mobile, triesPerPicture, now() - lifetime);
  if (!picture) throw new Refusal('图形验证码已失效，请点击图片换一张');
  if (typed.toUpperCase() !== picture.answer) throw new Refusal('图形验证码不正确');
  const token = randomBytes(16).toString('hex');
  sql(db, 'UPDATE captchas SET token = ? WHERE mobile = ?').run(token, mobile);
  return token;
}

/** Whether the token is valid for this number. Each token can only be used once. */
export function takeProof({ db, now }: Service, mobile: string, token: string): boolean {
  const taken = sql(db, 'DELETE FROM captchas WHERE mobile = ? AND token = ? AND madeAt > ?');
  return taken.run(mobile, token, now() - lifetime).changes === 1;
}
