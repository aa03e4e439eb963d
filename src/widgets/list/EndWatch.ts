import { elapsed } from '@/platform/clock';

interface Place {
  /** The scroll position, the visible height of the list and the total height of its content, in points. */
  offset: number;
  frame: number;
  content: number;
  /** Whether `content` includes all rows. On phones, a list is only as high as the rows that it has rendered so far. */
  isWhole: boolean;
}

/**
 * Calls a callback when the user scrolls near the end of a list. If the minimum interval since the last call hasn't
 * passed yet, the call is delayed, so that the user doesn't have to scroll back and forth to load the next page.
 */
export class EndWatch {
  private onEnd?: () => void;
  private interval = 0;
  private near = 0;
  readonly place: Place = { offset: 0, frame: 0, content: 0, isWhole: true };
  private lastReport = elapsed();
  private later?: ReturnType<typeof setTimeout>;

  /**
   * Sets the callback, or undefined while no page can be loaded; the minimum time between two calls in milliseconds,
   * which also applies to the time between the creation of the list and the first call; and the distance from the end
   * in points at which the callback is called.
   */
  set(onEnd: (() => void) | undefined, interval: number, near: number) {
    this.onEnd = onEnd;
    this.interval = interval;
    this.near = near;
  }

  follow(change: Partial<Place>) {
    Object.assign(this.place, change);
    this.look();
  }

  stop = () => clearTimeout(this.later);

  private look = () => {
    this.stop();
    const { offset, frame, content, isWhole } = this.place;
    // A list that is as high as its content doesn't scroll. The view around it scrolls and loads more rows.
    if (!this.onEnd || !isWhole || frame === content || offset + frame < content - this.near) return;
    const wait = this.lastReport + this.interval - elapsed();
    if (wait > 0) {
      this.later = setTimeout(this.look, wait);
      return;
    }
    this.lastReport = elapsed();
    this.onEnd();
  };
}
