import { loadAsync } from 'expo-font';

/**
 * Registers the fonts that are bundled with the app. Phones load all of them immediately, because text that was drawn
 * before its font had loaded isn't drawn again.
 */
export function registerFonts(fonts: Record<string, number>): void {
  loadAsync(fonts).catch((failure) => console.warn('A font of the app is missing', failure));
}

/** Does nothing: phones load all bundled fonts when the app starts. */
export async function loadBundledFont(_family: string): Promise<void> {}
