import { loadAsync } from 'expo-font';

/**
 * Makes the app's own font files known by their families. Phones read them from the app at once: a
 * text that is drawn before its font is there is not drawn again.
 */
export function registerFonts(fonts: Record<string, number>): void {
  loadAsync(fonts).catch((failure) => console.warn('A font of the app is missing', failure));
}

/** Phones have them all. */
export async function bringShippedFont(_family: string): Promise<void> {}
