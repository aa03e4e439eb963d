/**
 * Processes the parts of markup that depend on the operating system or on a condition. This happens before the markup
 * is parsed, because such a part may contain an opening tag whose closing tag is in another part.
 */
import { system } from '@/platform/system';

import { closingBrace } from './placeholders';

/** Keeps the contents of blocks for this operating system, and removes blocks for the other one. */
export function choosePlatform(text: string): string {
  let chosen = '';
  let done = 0;
  for (const { 0: opening, 1: os, index } of text.matchAll(/\{(ios|android):\{/g)) {
    const end = index < done ? -1 : closingBrace(text, index);
    if (end < 0) continue;
    chosen += text.slice(done, index);
    if (os === system.os) chosen += choosePlatform(text.slice(index + opening.length, end - 1));
    done = end + 1;
  }
  return chosen + text.slice(done);
}

/**
 * The tags for conditions, from the outside in: `display2` can be nested in `display`, and `display3` in `display2`.
 */
const blocks = ['display', 'display2', 'display3'].map((tag) => ({
  opening: new RegExp(`<${tag} [^<>]*?if="([^"]*)">`, 'g'),
  closing: `</${tag}>`,
}));

export const hasConditions = (text: string) => text.includes('<display ');

/**
 * Conditions that only an open editor can evaluate. Their contents are put into `hint` tags, which the editor shows or
 * hides.
 */
const hints: Record<string, string | undefined> = { isSelected: '<hint>', isUnfinished: '<hint always="true">' };

export function display(text: string, isMet: (condition: string) => boolean): string {
  function shown(condition: string, contents: string): string {
    const hint = hints[condition];
    if (hint) return `${hint}${contents}</hint>`;
    return isMet(condition) ? contents : '';
  }
  return blocks.reduce((rest, { opening, closing }) => {
    let chosen = '';
    let done = 0;
    for (const { 0: tag, 1: condition, index } of rest.matchAll(opening)) {
      if (index < done) continue;
      const end = rest.indexOf(closing, index);
      if (end < 0) break;
      chosen += rest.slice(done, index) + shown(condition, rest.slice(index + tag.length, end));
      done = end + closing.length;
    }
    return chosen + rest.slice(done);
  }, text);
}
