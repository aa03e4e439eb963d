/** What is done to pictures on their way to a request, a page or the album. */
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
  /** Side of the square that the picture must fit. */
  resizeSize?: number;
  picType?: PictureFormat;
  /** 0 to 100. */
  quality?: number;
  skipBase64?: boolean;
}

/** The colours that a picture is made of, such as `vibrant` and `muted`; `recommend` is the main one. */
export type DominantColors = Partial<
  Record<'recommend' | 'vibrant' | 'muted' | 'light_muted' | 'dark_muted' | 'light_vibrant' | 'dark_vibrant', string>
>;

/** One quiet set for every picture. */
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
  /** A smaller copy of the picture, with its content as Base64 text unless `skipBase64` is set. */
  static async resizeImage(options: ResizeOptions): Promise<PictureRecord> {
    const { resizeSize = 1200, picType = 'JPEG', quality = 80 } = options;
    const { uri } = await pictures.resize(options.uri, { maxSide: resizeSize, format: picType, quality });
    return Images.getImageBase64({ uri }, options);
  }

  /** Adds the content to the given record. A "data:" address is its own content, prefix included. */
  static async getImageBase64(
    picture: PictureRecord,
    { skipBase64 }: Pick<ResizeOptions, 'skipBase64'> = {},
  ): Promise<PictureRecord> {
    if (skipBase64) return picture;
    const { uri } = picture;
    picture.base64 = uri.startsWith('data:image') ? uri : await files.readBase64(uri);
    return picture;
  }

  /** iOS names a photo "ph://" and its id; everything but its own views wants the older form. */
  static resolveAsset(address: string, filename = ''): string {
    const id = system.os === 'ios' && /^ph:\/\/([^/]{36})\//.exec(address)?.[1];
    if (!id) return address;
    const kind = photoKinds.find((each) => filename.toUpperCase().includes(`.${each}`)) ?? 'JPG';
    return `assets-library://asset/asset.${kind}?id=${id}&ext=${kind}`;
  }

  /** Resolves once the picture is in the phone's album. */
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
