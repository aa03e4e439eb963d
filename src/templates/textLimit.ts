/**
 * How long the strings of a template may be. Templates come from strangers, and some texts are drawn with a view for
 * each character: a hundred thousand of them freeze an app for half a minute.
 */

/** In characters. Real templates have up to 20,000. */
export const longestMarkup = 200_000;

/** Names, colours, addresses and short texts are no longer than this. They aren't counted. */
const longestShort = 200;
/** Characters of all longer strings of a template together. No picture has room for as many. */
const mostText = 20_000;

/** Returns a function for all strings of one template in turn, which answers whether the string may stay. */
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
