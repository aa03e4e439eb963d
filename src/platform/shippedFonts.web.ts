import { Asset } from 'expo-asset';

/** Only Apple's systems have the font "Heiti SC". On other systems their own Chinese sans-serif font replaces it. */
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

/** Registers the fonts that are bundled with the app. The browser loads a font when a text uses it. */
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

/** Loads a bundled font before any text uses it. Rejects if the font can't be loaded. */
export async function loadBundledFont(family: string): Promise<void> {
  if (shipped.has(family)) await document.fonts.load(`16px "${family}"`);
}
