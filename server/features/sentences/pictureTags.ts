/** Guesses from a picture's colours which tags suit it. The tags are those of the sentences. */
import { monthInChina } from '../../chinaTime';
import { openPicture } from '../../openPicture';

/** A tag with its confidence in percent. */
export interface Tag {
  tag_name: string;
  tag_confidence: number;
}

interface Pixel {
  /** All values are between 0 and 1. The hue starts and ends with red. */
  hue: number;
  saturation: number;
  lightness: number;
  /** The difference between the strongest and the weakest of red, green and blue. */
  chroma: number;
}

function pixelOf(red: number, green: number, blue: number): Pixel {
  const [most, least] = [Math.max(red, green, blue), Math.min(red, green, blue)];
  const range = most - least;
  const turns = { [blue]: 4 + (red - green) / range, [green]: 2 + (blue - red) / range, [red]: (green - blue) / range };
  return {
    hue: range === 0 ? 0 : (turns[most] / 6 + 1) % 1,
    saturation: most === 0 ? 0 : range / most,
    lightness: (most + least) / 2 / 255,
    chroma: range / 255,
  };
}

const coloured = ({ saturation, lightness }: Pixel) => saturation > 0.2 && lightness > 0.12 && lightness < 0.92;
const hued = (from: number, to: number) => (pixel: Pixel) => coloured(pixel) && pixel.hue >= from && pixel.hue < to;

/**
 * The tags for grey pictures, each of which gets only one. Hardly any sentence has several of them, so all grey pictures
 * would get the same few sentences first.
 */
const greyWords = ['雨', '城市', '书法'];

/** Returns the average lightness in percent, which is always the same for a picture, and differs among pictures. */
const averageLightness = (pixels: Pixel[]) =>
  (100 * pixels.reduce((total, { lightness }) => total + lightness, 0)) / pixels.length;

const greyWordOf = (pixels: Pixel[]) => greyWords[Math.floor(averageLightness(pixels)) % greyWords.length];

/** Autumn leaves and sunsets. Skin, wood and fur have the same hue, but are paler or darker. */
const isStrongOrange = ({ hue, chroma }: Pixel) => hue >= 0.03 && hue < 0.1 && chroma >= 0.55;

/**
 * Rules for recognising what a picture shows: a condition for pixels, the minimum fraction of pixels that meet it, and
 * the tags that follow.
 */
const looks: [is: (pixel: Pixel) => boolean, least: number, words: string[]][] = [
  [({ lightness }) => lightness < 0.22, 0.5, ['夜色', '月亮', '晚安']],
  [({ lightness, saturation }) => lightness > 0.8 && saturation < 0.15, 0.4, ['雪', '冬天']],
  [hued(0.17, 0.45), 0.25, ['花草', '风景', '夏天']],
  [hued(0.45, 0.7), 0.3, ['海边', '旅行', '风景']],
  [hued(0.8, 1), 0.12, ['花草', '春天', '国风']],
  [isStrongOrange, 0.2, ['黄昏', '秋天']],
  [(pixel) => !coloured(pixel) && pixel.lightness >= 0.22 && pixel.lightness <= 0.8, 0.5, greyWords],
];

/** Subjects of some verses about leisure that don't suit every picture. */
const particular = ['孤独', '思念', '离别', '豪情', '励志', '雪'];

/**
 * The tags for pictures whose colours suggest nothing, such as most pictures of people, pets and food: verses about
 * leisure. Their order depends on the confidence, which doesn't compete with any other here. It is therefore not a
 * percentage, but a number that differs among pictures.
 */
const leisureTags = (pixels: Pixel[]): Tag[] => [
  { tag_name: '闲适', tag_confidence: 1 + Math.floor(10 * averageLightness(pixels)) },
  ...particular.map((tag_name) => ({ tag_name, tag_confidence: 0 })),
];

const seasons = ['春天', '夏天', '秋天', '冬天'];

/** Returns the season in China at a time in Unix seconds. */
export const seasonAt = (time: number): string => seasons[Math.floor((monthInChina(time) + 9) / 3) % 4];

/** Adds the other seasons with a confidence of 0, unless the colours suggest a season. */
export function withoutOtherSeasons(tags: Tag[], time: number): Tag[] {
  if (tags.some(({ tag_name }) => seasons.includes(tag_name))) return tags;
  const others = seasons.filter((season) => season !== seasonAt(time));
  return [...tags, ...others.map((tag_name) => ({ tag_name, tag_confidence: 0 }))];
}

/** Returns the tag for the time of day: 早安 (good morning) or 晚安 (good night). */
const wordOfHour = (hour: number) => (hour >= 5 && hour < 9 ? '早安' : hour >= 21 || hour < 4 ? '晚安' : undefined);

export async function tagsOf(picture: Buffer, hour: number): Promise<Tag[]> {
  const bytes = await openPicture(picture)
    .flatten({ background: '#fff' })
    .resize(32, 32, { fit: 'fill' })
    .toColourspace('srgb')
    .raw()
    .toBuffer();
  const pixels = Array.from({ length: 32 * 32 }, (_, at) =>
    pixelOf(bytes[3 * at], bytes[3 * at + 1], bytes[3 * at + 2]),
  );

  const found = new Map<string, number>();
  const add = (word: string, confidence: number) => found.set(word, Math.max(found.get(word) ?? 0, confidence));
  for (const [is, least, words] of looks) {
    const share = pixels.filter(is).length / pixels.length;
    const suited = words === greyWords ? [greyWordOf(pixels)] : words;
    if (share >= least) for (const word of suited) add(word, Math.round(100 * share));
  }
  if (found.size === 0) return leisureTags(pixels);
  const word = wordOfHour(hour);
  if (word) add(word, 20);
  return [...found]
    .map(([tag_name, tag_confidence]) => ({ tag_name, tag_confidence }))
    .sort((one, other) => other.tag_confidence - one.tag_confidence);
}
