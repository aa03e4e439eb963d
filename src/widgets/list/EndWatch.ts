import { elapsed } from '@/platform/clock';

interface Place {
  /** How far the list is scrolled, the height in which it is seen, and that of all its rows. */
  offset: number;
  frame: number;
  content: number;
  /** Whether that are all rows: a phone's list is only as high as those that it has drawn. */
  isWhole: boolean;
}

/**
 * Reports when the end of a list comes near. Who gets there sooner than the interval allows waits at
 * the end; nobody has to scroll back and forth for the next page.
 */
export class EndWatch {
  private onEnd?: () => void;
  private interval = 0;
  private near = 0;
  readonly place: Place = { offset: 0, frame: 0, content: 0, isWhole: true };
  private lastReport = elapsed();
  private later?: ReturnType<typeof setTimeout>;

  /**
   * What to do near the end, if anything can be done now, and the least time from one report to the
   * next. The first one waits as long after the list's creation. From `near` points on the end is near.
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
    // A list as high as its rows is scrolled by what is around it.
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
