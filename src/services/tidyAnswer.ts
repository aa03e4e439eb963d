import { counts, flags } from '@/api/flags';

type ReadValue = (name: string, value: unknown) => unknown;

const flagNames: ReadonlySet<string> = new Set(Object.keys(flags));
const countNames: ReadonlySet<string> = new Set(Object.keys(counts));

/** The values with which servers represent true and false. */
const isYes = new Map<unknown, boolean>([
  [1, true],
  ['1', true],
  [0, false],
  ['0', false],
]);

/** Matches numbers as databases write them, with so few digits that a JavaScript number represents them exactly. */
const numberText = /^-?(0|[1-9]\d{0,14})(\.\d+)?$/;

function readValue(name: string, value: unknown) {
  if (flagNames.has(name)) return isYes.get(value) ?? value;
  return typeof value === 'string' && countNames.has(name) && numberText.test(value) ? Number(value) : value;
}

function tidy(value: unknown, name: string, read: ReadValue): unknown {
  if (typeof value !== 'object' || value === null) return read(name, value);
  // Documents of the editors are left unchanged, because null and 0 have a meaning of their own there.
  if (name === 'content' || (name === 'template' && !('content' in value))) return value;
  if (Array.isArray(value)) {
    // The pictures of a refused work are identified by their position, so nulls in their list must stay.
    const there = name === 'nfts' ? value : value.filter((one) => one !== null);
    return there.map((one) => tidy(one, name, read));
  }
  const tidied: Record<string, unknown> = {};
  for (const [field, one] of Object.entries(value)) if (one !== null) tidied[field] = tidy(one, field, read);
  return tidied;
}

/**
 * Converts a response to the record types in `api`: servers may send null for missing values, 1 and 0 for booleans, and
 * strings for numbers. Every response is converted once, when it is decrypted, so that no other code has to deal with
 * such values.
 */
export const tidyAnswer = <Answer>(answer: Answer) => tidy(answer, '', readValue) as Answer;

/**
 * Removes nulls from a message of the chat service. Strings aren't converted to numbers, because the chat's ids are
 * strings even if they look like numbers.
 */
export const tidyFrame = <Frame>(frame: Frame) => tidy(frame, '', (_, value) => value) as Frame;
