/** What one picture is made of. */

/** A part of a photo: how light it is, and how much there is to see in it. Both from 0 to 1. */
export interface Ground {
  light: number;
  busy: number;
}

export interface Subject {
  photo: { uri: string; width: number; height: number };
  /** What the photo is called: a few characters. */
  title: string;
  /** The verse with its marks, and its phrases without them. */
  text: string;
  phrases: string[];
  author: string;
  source: string;
  /** Characters of the writer's seal. */
  seal: string;
  /** Without the verse. */
  isAlone?: boolean;
  /** ISO. */
  date: string;
  grounds: Record<'left' | 'right' | 'top' | 'bottom', Ground>;
  /** A dark shade of the photo. */
  shade: string;
  layout: string;
  /** Tells apart pictures of the same layout. */
  variant: number;
}
