import type { ReactNode, Ref } from 'react';

export interface TrackHandle {
  turnTo(page: number, animated: boolean): void;
  /** Holds the strip at a place between pages until the next turn. */
  holdAt(place: number): void;
}

/** The strip of pages side by side that a pager moves. Phones and browsers have one of their own. */
export interface TrackProps {
  ref: Ref<TrackHandle>;
  /** `isOut`: out of sight, and so out of reach for keyboard and screen readers. */
  pages: { key: string; content: ReactNode; isOut: boolean }[];
  /** Of a page. */
  width: number;
  /** What the window shows on each side beyond a page. */
  peek: number;
  startPage: number;
  canSwipe: boolean;
  /** Where the strip stands, in pages: 1.5 is half-way from the second to the third. */
  onMove: (place: number) => void;
  /** The strip stands still at a page, and nobody holds it. */
  onRest: (page: number) => void;
}
