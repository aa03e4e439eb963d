/**
 * Parts of markup that are there for one system, or on a condition. This works on text, before it is
 * read as a tree: a part may hold an opening tag whose closing tag stands in another one.
 */
import { system } from '@/platform/system';

import { closingBrace } from './placeholders';

/** Keeps the contents of blocks for this system. Those for the other one go. */
export function choosePlatform(text: string): string {
  const start = text.search(/\{(ios|android):\{/);
  const end = start < 0 ? -1 : closingBrace(text, start);
  if (end < 0) return text;
  const inner = text.indexOf('{', start + 1) + 1;
  const isOurs = text.startsWith(system.os, start + 1);
  return choosePlatform(text.slice(0, start) + (isOurs ? text.slice(inner, end - 1) : '') + text.slice(end + 1));
}

/** The outer blocks first: `display2` stands in `display`, and `display3` in that. */
const blocks = ['display', 'display2', 'display3'].map(
  (tag) => new RegExp(`<${tag} [^>]*?if="([^"]*)">([\\s\\S]*?)</${tag}>`, 'g'),
);

export const hasConditions = (text: string) => text.includes('<display ');

/** Conditions that only an open editor can tell. Everywhere else they aren't met. */
const hints: Record<string, string | undefined> = { isSelected: '<hint>', isUnfinished: '<hint always="true">' };

export function display(text: string, isMet: (condition: string) => boolean): string {
  return blocks.reduce(
    (rest, block) =>
      rest.replace(block, (_, condition, contents) => {
        const hint = hints[condition];
        if (hint) return `${hint}${contents}</hint>`;
        return isMet(condition) ? contents : '';
      }),
    text,
  );
}
