/**
 * Elements that are more than a picture: dates, signatures, speech bubbles, lines. The editor identifies them by name,
 * and uses `width` and `height` to position the text on them.
 */
import type { ComponentDefinition } from '@/api/catalogue';
import { Dialogues } from '@/templates/elements/dialogues';
import { Line } from '@/templates/elements/shapes';

import type { Element } from './stickers';

const kind = (
  id: number,
  category: string,
  name: string,
  picture: string,
  preview: string,
  width: number,
  height: number,
): Element => ({
  id,
  category,
  name,
  picture,
  preview: `kind-preview-${preview}.png`,
  width,
  height,
  tint: true,
  words: category,
});

const tool = (id: number, name: string, preview: string, more: Partial<Element>): Element => ({
  ...kind(id, '组件工具', name, '', preview, 100, 100),
  ...more,
});

/** Returns the shapes that a component type of the app offers, and the first one as the initial picture. */
function choicesOf({ fields }: ComponentDefinition): Pick<Element, 'picture' | 'fields'> {
  const field = fields!.find(({ type }) => type === 'shape')!;
  return { picture: field.list![0].image, fields: [field] };
}

const date = (id: number, name: string, picture: string, width: number, height: number) =>
  kind(id, '日期', name, picture, `date-${name.replace(/\D+/, '')}`, width, height);

const signature = (number: number, width: number, height: number) =>
  kind(
    150 + number,
    '英文签名',
    `英文签名${number}`,
    `/stickers/kind-signature-${number}.png`,
    `signature-${number}`,
    width,
    height,
  );

const checkIn = (number: number, width: number, height: number): Element => ({
  ...kind(130 + number, '日期', `打卡族${number}`, `/stickers/kind-check-in-${number}.png`, '', width, height),
  preview: `kind-check-in-${number}.png`,
});

export const kinds: Element[] = [
  tool(101, '对话框', 'dialogue', { ...choicesOf(Dialogues), words: '气泡 说话 对话' }),
  tool(102, '组件工具-线', 'line', { ...choicesOf(Line), width: 250, height: 50, words: '线条 分隔线' }),
  tool(103, '矩形框', 'rectangle', { picture: '/stickers/kind-rectangle.png', width: 200, words: '边框 方框' }),
  tool(104, '头像', 'avatar', { picture: '{userAvatar}', tint: false, words: '我 照片' }),
  tool(105, '印章', '', { picture: 'seal-0', preview: 'seal-good-luck.png', tint: false, words: '名字 落款' }),

  date(115, '日期5', 'date-moon', 200, 200),
  date(116, '日期6', 'date-corners', 200, 200),
  date(117, '日期7', 'date-letter', 200, 200),
  date(118, '日期8', 'date-scroll', 200, 130),
  // The app renders 日期9, 打卡族2 and 打卡族3 without a background picture, so these use their preview as the picture.
  date(119, '日期9', '/stickers/kind-preview-date-9.png', 125, 70),
  date(132, '打卡族2', '/stickers/kind-preview-date-2.png', 90, 130),
  date(133, '打卡族3', '/stickers/kind-preview-date-3.png', 90, 90),
  checkIn(7, 160, 70),
  checkIn(8, 130, 130),

  signature(1, 200, 110),
  signature(2, 200, 40),
  signature(3, 100, 40),
  signature(4, 160, 100),
  signature(5, 160, 60),
  signature(6, 200, 80),
  signature(7, 200, 60),
  signature(10, 120, 100),
  signature(11, 200, 96),
];
