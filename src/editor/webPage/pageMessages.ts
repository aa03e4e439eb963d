/** The messages between the app and the web page that edits photos: JSON objects with a `type`. */
export type PageMessage =
  | { type: 'init' | 'change-image' | 'back' | 'exporting' | 'export-failed' }
  /** The finished picture, as a data URL. */
  | { type: 'image-data'; data: string };

const plain = ['init', 'change-image', 'back', 'exporting', 'export-failed'];

const isPicture = (data: unknown) => typeof data === 'string' && /^data:image\/(jpe?g|png|webp);base64,/.test(data);

/** Parses a message. Returns undefined if it doesn't come from the page's own origin, or if its type is unknown. */
export function readMessage(text: string, sender: string, page: string): PageMessage | undefined {
  if (!URL.canParse(sender) || !URL.canParse(page) || new URL(sender).origin !== new URL(page).origin) return undefined;
  try {
    const message = JSON.parse(text);
    const isKnown = plain.includes(message?.type) || (message?.type === 'image-data' && isPicture(message.data));
    return isKnown ? message : undefined;
  } catch {
    return undefined;
  }
}
