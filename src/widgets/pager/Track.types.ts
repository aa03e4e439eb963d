import type { ReactNode, Ref } from 'react';

export interface TrackHandle {
  turnTo(page: number, animated: boolean): void;
  /** Holds the pages at a position between two of them until the next call of `turnTo`. */
  holdAt(place: number): void;
}

/** The scrolling row of a pager's pages. Phones and browsers have separate implementations. */
export interface TrackProps {
  ref: Ref<TrackHandle>;
  /** `isOut` is true for pages that aren't visible. Keyboard focus and screen readers skip them. */
  pages: { key: string; content: ReactNode; isOut: boolean }[];
  /** The width of a page, in points. */
  width: number;
  /** How much of the neighbouring pages is visible on each side, in points. */
  peek: number;
  startPage: number;
  canSwipe: boolean;
  /** Called with the scroll position, measured in pages: 1.5 is half-way between the second and the third page. */
  onMove: (place: number) => void;
  /** Called when the pager has stopped at a page and the user doesn't touch it. */
  onRest: (page: number) => void;
}
