/**
 * Limits the text in a template. Templates can come from other users, and some texts are rendered with a separate view
 * for each character: 100,000 characters would freeze the app for half a minute.
 */

/** The maximum length of a template's markup, in characters. Real templates have up to 20,000. */
export const longestMarkup = 200_000;

/**
 * The maximum number of characters in all texts of a template together, and as many again in its markup. No picture has
 * space for more.
 */
const mostText = 30_000;

/** The fields whose strings are rendered as text. Markup components have theirs in the defaults of their data. */
const texts = ['text', 'default'];
/** Strings up to these lengths don't count, because templates have thousands of them: names, colours and addresses. */
const longestWord = 20;
const longestAddress = 200;

/** Returns the length of the text between the tags, without the white space with which markup is indented. */
const lengthBetweenTags = (markup: string) =>
  markup.split(/<\/?[a-z][^<>]*>/i).reduce((length, text) => length + text.trim().length, 0);

function countedLength(field: string, text: string): number {
  if (field === 'html') return lengthBetweenTags(text);
  return text.length > (texts.includes(field) ? longestWord : longestAddress) ? text.length : 0;
}

/**
 * Returns a function that is called with each string of a template, and returns whether the template can keep the
 * string.
 */
export function textLimit() {
  // Texts that are too long must not use up the room of the markup, without which the page would be empty.
  const room = { markup: mostText, texts: mostText };
  return (field: string, text: string): boolean => {
    if (text.length > longestMarkup) return false;
    const kind = field === 'html' ? 'markup' : 'texts';
    const length = countedLength(field, text);
    if (length > room[kind]) return false;
    room[kind] -= length;
    return true;
  };
}
