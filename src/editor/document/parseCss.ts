/** The declarations of a style text. Plain numbers and pixels are numbers; all else stays text. */
export function parseCss(text = ''): Record<string, string | number> {
  const pairs = text.split(';').map((declaration) => declaration.split(':').map((part) => part.trim()));
  return Object.fromEntries(pairs.filter((pair) => pair.length === 2 && pair[0]).map(([name, value]) => [name, read(value)]));
}

function read(value: string): string | number {
  const plain = value.replace('px', '').trim();
  return /^[\d.]+$/.test(plain) && !isNaN(Number(plain)) ? Number(plain) : plain;
}
