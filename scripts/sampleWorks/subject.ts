/** The content of a sample work. */

/** A part of a photo: its brightness, and how much detail it has. Both are from 0 to 1. */
export interface Ground {
  light: number;
  busy: number;
}

export interface Subject {
  photo: { uri: string; width: number; height: number };
  /** The title of the photo, a few characters long. */
  title: string;
  /** The verse with its punctuation, and its phrases without it. */
  text: string;
  phrases: string[];
  author: string;
  source: string;
  /** The characters of the author's seal. */
  seal: string;
  /** Whether only the title is written on the photo, without the verse. */
  isAlone?: boolean;
  /** The date on which the work was made, in ISO format. */
  date: string;
  grounds: Record<'left' | 'right' | 'top' | 'bottom', Ground>;
  /** A dark shade of the photo's main colour. */
  shade: string;
  layout: string;
  /** Distinguishes pictures with the same layout. */
  variant: number;
}
