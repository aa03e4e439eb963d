import type { FontRecord } from '@/models/records';
import { toTraditional } from '@/services/traditionalChinese';

/** A text as a font can write it: some have only traditional characters. */
export const textInFont = (text: string, font?: Pick<FontRecord, 'traditionalChinese'>): string =>
  font?.traditionalChinese ? toTraditional(text) : text;
