import { at, type Bases } from './endpoint';

/** A font, in the format of the server's list and of the built-in table. */
export interface FontRecord {
  /** The id of the font: a number, or the family name for built-in fonts in documents. */
  id: number | string;
  name: string;
  fontName?: string;
  family?: string;
  file?: string;
  url?: string;
  md5?: string;
  /** The size of the font file as it is displayed, such as "9M". */
  filesize?: string;
  type?: 'ttf' | 'otf';
  locale?: string;
  lineHeightScale?: number;
  fontWeight?: string;
  preview?: string;
  previewV2?: string;
  requireVersion?: string;
  isLocal?: boolean;
  weight?: number;
  traditionalChinese?: boolean;
}

export const fontsEndpoints = ({ host }: Bases) => ({
  fonts: at<object, { fonts?: FontRecord[] }>(`${host}fonts`),
});
