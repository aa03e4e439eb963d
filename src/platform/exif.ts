import type { PictureSize } from './contracts';

/** EXIF lies at the beginning of a file; this much holds it and its preview picture. */
export const exifLength = 256 * 1024;

const plain = (value: unknown): unknown => {
  if (!Array.isArray(value)) return value;
  const isRational = value.length === 2 && value.every((part) => typeof part === 'number');
  if (isRational) return value[0] / value[1];
  return value.length === 1 ? plain(value[0]) : value.map(plain);
};

/** The EXIF fields of a picture by their names, rational numbers as numbers. Takes the beginning of its file. */
export async function readExif(start: ArrayBuffer): Promise<Record<string, unknown>> {
  const { load } = await import('exifreader/src/exif-reader');
  try {
    const { exif = {} } = load(start, { expanded: true });
    return Object.fromEntries(Object.entries(exif).map(([name, tag]) => [name, plain(tag?.value)]));
  } catch {
    // No EXIF, or a format that has none.
    return {};
  }
}

/** As the picture is shown, if it is a JPEG or PNG. Takes the beginning of its file. */
export async function readSize(start: ArrayBuffer): Promise<PictureSize | undefined> {
  const { load } = await import('exifreader/src/exif-reader');
  try {
    const { file = {}, pngFile = file, exif } = load(start, { expanded: true });
    const [width, height] = [pngFile['Image Width']?.value, pngFile['Image Height']?.value];
    if (!width || !height) return undefined;
    // From 5 on it is turned by a quarter.
    return Number(exif?.Orientation?.value) > 4 ? { width: height, height: width } : { width, height };
  } catch {
    return undefined;
  }
}
