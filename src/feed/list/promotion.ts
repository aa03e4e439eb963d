import type { Target } from './feedRows';

/** Something that the service wants everybody to see once, over the feed. */
export interface Promotion extends Target {
  image: string;
  open_type?: string;
  /** "flash": over the whole screen, for some seconds. */
  display?: 'flash';
}

export function promote(_promotion: Promotion): void {}
