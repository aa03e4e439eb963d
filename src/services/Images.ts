/** Prepares pictures for requests, web pages and the photo album. */
import { album } from '@/platform/album';
import type { PictureFormat } from '@/platform/contracts';
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';
import { system } from '@/platform/system';

export interface PictureRecord {
  uri: string;
  base64?: string;
}

export interface ResizeOptions {
  uri: string;
  /** The picture is scaled down to fit a square with sides of this length, in pixels. */
  resizeSize?: number;
  picType?: PictureFormat;
  /** The compression quality, 0 to 100. */
  quality?: number;
  skipBase64?: boolean;
}

/** The dominant colours of a picture, such as `vibrant` and `muted`. `recommend` is the most frequent one. */
export type DominantColors = Partial<
  Record<'recommend' | 'vibrant' | 'muted' | 'light_muted' | 'dark_muted' | 'light_vibrant' | 'dark_vibrant', string>
>;

/** Muted colours that are used for all pictures instead of each picture's own dominant colours. */
export const quietColors = { recommend: '#434d5a', vibrant: '#434d5a', muted: '#24221f' } as const;

type Swatches = Record<string, { color: string; population: number } | null | undefined>;

const swatchNames: Record<string, keyof DominantColors> = {
  'Muted Light': 'light_muted',
  'Muted Dark': 'dark_muted',
  Muted: 'muted',
  Vibrant: 'vibrant',
  'Vibrant Light': 'light_vibrant',
  'Vibrant Dark': 'dark_vibrant',
};

const photoKinds = ['GIF', 'PNG', 'MP4', 'MOV'];

export class Images {
  /** Returns a scaled-down copy of the picture, with its content as a Base64 string unless `skipBase64` is set. */
  static async resizeImage(options: ResizeOptions): Promise<PictureRecord> {
    const { resizeSize = 1200, picType = 'JPEG', quality = 80 } = options;
    const { uri } = await pictures.resize(options.uri, { maxSide: resizeSize, format: picType, quality });
    return Images.getImageBase64({ uri }, options);
  }

  /**
   * Adds the picture's content to the record, as a Base64 string. For a "data:" URL, the content is the whole URL,
   * including its prefix.
   */
  static async getImageBase64(
    picture: PictureRecord,
    { skipBase64 }: Pick<ResizeOptions, 'skipBase64'> = {},
  ): Promise<PictureRecord> {
    if (skipBase64) return picture;
    const { uri } = picture;
    picture.base64 = uri.startsWith('data:image') ? uri : await files.readBase64(uri);
    return picture;
  }

  /**
   * iOS identifies photos by "ph://" URLs, which only the system's own views can load. Returns the older form
   * "assets-library://" for all other uses.
   */
  static resolveAsset(address: string, filename = ''): string {
    const id = system.os === 'ios' && /^ph:\/\/([^/]{36})\//.exec(address)?.[1];
    if (!id) return address;
    const kind = photoKinds.find((each) => filename.toUpperCase().includes(`.${each}`)) ?? 'JPG';
    return `assets-library://asset/asset.${kind}?id=${id}&ext=${kind}`;
  }

  /** Resolves when the picture has been saved to the photo album. */
  static saveToCameraRoll(address: string) {
    return album.save(address, 'photo');
  }

  static async getAllSwatchesFromUrl(_address: string): Promise<DominantColors> {
    return { ...quietColors };
  }

  static formatColors(palette?: Swatches | DominantColors[] | null): DominantColors | undefined {
    return system.os === 'android'
      ? Images.formatColorsAndroid(palette as Swatches)
      : Images.formatColorsIOS(palette as DominantColors[]);
  }

  static formatColorsAndroid(palette?: Swatches | null): DominantColors | undefined {
    if (!palette) return undefined;
    const colors: DominantColors = {};
    let largest = 0;
    for (const [name, swatch] of Object.entries(palette)) {
      if (!swatch) continue;
      const color = swatch.color.toLowerCase();
      if (name in swatchNames) colors[swatchNames[name]] = color;
      if (colors.recommend === undefined || swatch.population > largest) {
        colors.recommend = color;
        largest = swatch.population;
      }
    }
    return colors;
  }

  static formatColorsIOS(palette?: DominantColors[] | null): DominantColors | undefined {
    return palette ? Object.assign({}, ...palette) : undefined;
  }
}
