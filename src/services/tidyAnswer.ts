import { flags } from '@/api/flags';

const flagNames: ReadonlySet<string> = new Set(Object.keys(flags));

/** How servers write yes and no where they have no word for it. */
const isYes = new Map<unknown, boolean>([
  [1, true],
  ['1', true],
  [0, false],
  ['0', false],
]);

/** Documents of the editors have their own use for null and 0, and of `nfts` the places count. */
const staysWhole = (name: string, record: object) =>
  name === 'content' || name === 'nfts' || (name === 'template' && !('content' in record));

function tidyField(name: string, value: unknown) {
  if (typeof value === 'object') return staysWhole(name, value!) ? value : tidyAnswer(value);
  return flagNames.has(name) ? (isYes.get(value) ?? value) : value;
}

/**
 * What a server has sent, as the records of `api` have it: where there is nothing it may say null, and for yes and no 1
 * and 0. Whatever comes from outside goes through here once, where it is opened, so that nobody else has to ask.
 */
export function tidyAnswer<Answer>(answer: Answer): Answer;
export function tidyAnswer(answer: unknown): unknown {
  if (typeof answer !== 'object' || answer === null) return answer;
  if (Array.isArray(answer)) return answer.filter((one) => one !== null).map(tidyAnswer);
  const tidy: Record<string, unknown> = {};
  for (const [name, value] of Object.entries(answer)) if (value !== null) tidy[name] = tidyField(name, value);
  return tidy;
}
