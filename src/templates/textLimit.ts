/**
 * Limits the length of the strings in a template. Templates can come from other users, and some texts are rendered with
 * a separate view for each character: 100,000 characters would freeze the app for half a minute.
 */

/** The maximum length of a template's markup, in characters. Real templates have up to 20,000. */
export const longestMarkup = 200_000;

/**
 * Names, colours, addresses and short texts are no longer than this, in characters. They don't count towards
 * `mostText`.
 */
const longestShort = 200;
/** The maximum number of characters in all longer strings of a template together. No picture has space for more. */
const mostText = 20_000;

/**
 * Returns a function that is called with each string of a template, and returns whether the template can keep the
 * string.
 */
export function textLimit() {
  let room = mostText;
  return (field: string, text: string): boolean => {
    if (field === 'html') return text.length <= longestMarkup;
    if (text.length <= longestShort) return true;
    if (text.length > room) return false;
    room -= text.length;
    return true;
  };
}
