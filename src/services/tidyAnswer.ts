import { counts, flags } from '@/api/flags';

type ReadValue = (name: string, value: unknown) => unknown;

const flagNames: ReadonlySet<string> = new Set(Object.keys(flags));
const countNames: ReadonlySet<string> = new Set(Object.keys(counts));

/** How servers write yes and no where they have no word for it. */
const isYes = new Map<unknown, boolean>([
  [1, true],
  ['1', true],
  [0, false],
  ['0', false],
]);

/** As databases write it, and short enough to stay exact. */
const numberText = /^-?(0|[1-9]\d{0,14})(\.\d+)?$/;

function readValue(name: string, value: unknown) {
  if (flagNames.has(name)) return isYes.get(value) ?? value;
  return typeof value === 'string' && countNames.has(name) && numberText.test(value) ? Number(value) : value;
}

function tidy(value: unknown, name: string, read: ReadValue): unknown {
  if (typeof value !== 'object' || value === null) return read(name, value);
  // Documents of the editors have their own use for null and 0.
  if (name === 'content' || (name === 'template' && !('content' in value))) return value;
  if (Array.isArray(value)) {
    // Those of a refused work are told by their places.
    const there = name === 'nfts' ? value : value.filter((one) => one !== null);
    return there.map((one) => tidy(one, name, read));
  }
  const tidied: Record<string, unknown> = {};
  for (const [field, one] of Object.entries(value)) if (one !== null) tidied[field] = tidy(one, field, read);
  return tidied;
}

/**
 * What a server has sent, as the records of `api` have it: where there is nothing it may say null, for yes and no 1 and 0,
 * and numbers may be texts. Whatever comes from outside goes through here once, where it is opened, so that nobody else
 * has to ask.
 */
export const tidyAnswer = <Answer>(answer: Answer) => tidy(answer, '', readValue) as Answer;

/** The same for the chat, whose ids are texts even where they look like numbers. */
export const tidyFrame = <Frame>(frame: Frame) => tidy(frame, '', (_, value) => value) as Frame;
