/**
 * Component types of the markup editor that the app renders itself. The service only sends their names.
 * `scripts/pictures/kindPreviews.ts` renders their preview pictures.
 */
import type { ComponentType } from '@/api/catalogue';

export interface AppKind {
  id: number;
  title: string;
  /** The name by which the app identifies the component type. */
  name: string;
  /** Set for components that the user must complete before they are added, for example by choosing a picture. */
  type?: ComponentType;
}

const kind = (id: number, title: string, name: string, type?: ComponentType): AppKind => ({ id, title, name, type });

/**
 * The component types by category. Published works and the users' lists of recent elements refer to these ids, so they
 * must never change.
 */
export const appKinds: Record<string, AppKind[]> = {
  我的: [
    kind(901, '二维码', 'QR', 'qr'),
    kind(902, 'LOGO', 'Logo', 'logo'),
    kind(903, '自定义贴纸', 'Sticker', 'custom'),
    kind(904, '图片', 'Image', 'image'),
    kind(905, '头像', 'Avatar'),
    kind(906, '印章', 'Yinzhangs'),
    kind(907, '签名', 'Watermark', 'watermark'),
    kind(908, '位置', 'Location'),
  ],
  文字: [
    kind(911, '横排文字', 'Text'),
    kind(912, '竖排文字', 'VerticalText'),
    kind(913, '艺术字', 'ArtText1'),
    kind(914, '花体英文', 'EnglishSignature1'),
    kind(915, '对话框', 'Dialogues'),
  ],
  日期: Array.from({ length: 8 }, (_, index) => kind(921 + index, `日期${index + 1}`, `Date${index + 1}`)),
  图形: [
    kind(931, '图形', 'Basics'),
    kind(932, '线条', 'Line'),
    kind(933, '方框', 'Rectangle'),
    kind(934, '雪花', 'Snows'),
    kind(935, '新春', 'Chunjie1'),
  ],
};

/** Components without a preview picture, because the app's list renders their previews itself. */
const withoutPicture = new Set(['QR', 'Logo']);

export const previewOf = ({ name }: AppKind): string | undefined =>
  withoutPicture.has(name) ? undefined : `/samples/elements/${name}.png`;
