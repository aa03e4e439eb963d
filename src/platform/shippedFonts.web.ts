import { Asset } from 'expo-asset';

/** Makes the app's own font files known by their families. The browser fetches one when a text uses it. */
export function registerFonts(fonts: Record<string, number>): void {
  const style = document.createElement('style');
  style.textContent = Object.entries(fonts)
    .map(
      ([family, file]) =>
        `@font-face { font-family: "${family}"; src: url("${Asset.fromModule(file).uri}"); font-display: swap }`,
    )
    .join('\n');
  document.head.append(style);
}
