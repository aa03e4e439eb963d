const han = /\p{Script=Han}/gu;
/** Shorter parts stay with the next one, as in "红酥手，黄縢酒，". */
const shortest = 4;

/** A line for each part of the text, as it is written on pictures. */
export function inLines(text: string): string {
  const lines = [''];
  for (const part of text.split(/(?<=[，。；？！])(?![”’])/)) {
    if ((lines.at(-1)!.match(han) ?? []).length >= shortest) lines.push('');
    lines[lines.length - 1] += part;
  }
  return lines.join('\n');
}
