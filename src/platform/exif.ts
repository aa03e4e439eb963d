import type { PictureSize } from './contracts';

/** The number of bytes at the beginning of a picture file that contain its EXIF data, including the preview picture. */
export const exifLength = 256 * 1024;

const plain = (value: unknown): unknown => {
  if (!Array.isArray(value)) return value;
  const isRational = value.length === 2 && value.every((part) => typeof part === 'number');
  if (isRational) return value[0] / value[1];
  return value.length === 1 ? plain(value[0]) : value.map(plain);
};

/**
 * Returns the EXIF fields of a picture by their names, with rational numbers converted to numbers. `start` is the
 * beginning of the picture's file.
 */
export async function readExif(start: ArrayBuffer): Promise<Record<string, unknown>> {
  const { load } = await import('exifreader/src/exif-reader');
  try {
    const { exif = {} } = load(start, { expanded: true });
    return Object.fromEntries(Object.entries(exif).map(([name, tag]) => [name, plain(tag?.value)]));
  } catch {
    // The file contains no EXIF data, or its format doesn't support any.
    return {};
  }
}

/**
 * Returns the size in which a JPEG or PNG is displayed, and undefined for other formats. `start` is the beginning of
 * the picture's file.
 */
export async function readSize(start: ArrayBuffer): Promise<PictureSize | undefined> {
  const { load } = await import('exifreader/src/exif-reader');
  try {
    const { file = {}, pngFile = file, exif } = load(start, { expanded: true });
    const [width, height] = [pngFile['Image Width']?.value, pngFile['Image Height']?.value];
    if (!width || !height) return undefined;
    // EXIF orientations above 4 are rotated by 90 degrees.
    return Number(exif?.Orientation?.value) > 4 ? { width: height, height: width } : { width, height };
  } catch {
    return undefined;
  }
}
