const han = /\p{Script=Han}/gu;
/**
 * The minimum number of Chinese characters in a line. Shorter parts stay on the same line as the next one, as in
 * "红酥手，黄縢酒，".
 */
const shortest = 4;

/** Splits a text into lines at its punctuation, as it is written on pictures. */
export function inLines(text: string): string {
  const lines = [''];
  for (const part of text.split(/(?<=[，。；？！])(?![”’])/)) {
    if ((lines.at(-1)!.match(han) ?? []).length >= shortest) lines.push('');
    lines[lines.length - 1] += part;
  }
  return lines.join('\n');
}
