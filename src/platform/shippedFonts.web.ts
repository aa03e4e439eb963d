import { Asset } from 'expo-asset';

/** Only Apple's systems have "Heiti SC". On others the sans serif for Chinese that they come with stands in. */
const heiti = `
  @font-face {
    font-family: "Heiti SC"; font-weight: 400;
    src: local("STHeitiSC-Light"), local("Microsoft YaHei"), local("NotoSansCJKsc-Regular"), local("NotoSansSC-Regular");
  }
  @font-face {
    font-family: "Heiti SC"; font-weight: 700;
    src: local("STHeitiSC-Medium"), local("Microsoft YaHei Bold"), local("NotoSansCJKsc-Bold"), local("NotoSansSC-Bold");
  }`;

const shipped = new Set<string>();

/** Makes the app's own font files known by their families. The browser fetches one when a text uses it. */
export function registerFonts(fonts: Record<string, number>): void {
  for (const family of Object.keys(fonts)) shipped.add(family);
  const style = document.createElement('style');
  style.textContent = Object.entries(fonts)
    .map(
      ([family, file]) =>
        `@font-face { font-family: "${family}"; src: url("${Asset.fromModule(file).uri}"); font-display: swap }`,
    )
    .concat(heiti)
    .join('\n');
  document.head.append(style);
}

/** The browser fetches it now, and not only when a text uses it. Rejects when it doesn't come. */
export async function bringShippedFont(family: string): Promise<void> {
  if (shipped.has(family)) await document.fonts.load(`16px "${family}"`);
}
