import { elapsed } from '@/platform/clock';

/** What a scroll event means for the views around the list. */
interface Happening {
  /** "down": the user scrolls further down, so bars that overlay the list can be hidden. */
  turn?: 'up' | 'down';
  /** The list has come near its top again, or has then reached it. */
  isBack?: boolean;
  /** The user has scrolled up a long way in a short time. Reported only once. */
  isHurried?: boolean;
}

const nearTop = 100;
const atTop = 50;
const turn = { distance: 100, interval: 200 };
const hurry = { distance: 500, time: 5000 };

/** Detects changes of direction, fast scrolling and the return to the top of a feed. */
export class ScrollWatch {
  offset = 0;
  private turned = { offset: 0, time: 0 };
  /** Where and when the user began to scroll up. */
  private lowest = { offset: 0, time: 0 };
  private hasHurried = false;

  isAtTop = () => this.offset < atTop;

  follow(offset: number, now = elapsed()): Happening {
    const isBack = (this.offset > nearTop && offset <= nearTop) || (!this.isAtTop() && offset < atTop);
    this.offset = offset;
    return { isBack, turn: this.followTurns(offset, now), isHurried: this.followHurry(offset, now) };
  }

  private followTurns(offset: number, now: number): Happening['turn'] {
    const { turned } = this;
    if (offset < nearTop) {
      turned.offset = offset;
      return 'up';
    }
    const way = offset - turned.offset;
    if (Math.abs(way) < turn.distance || now - turned.time < turn.interval) return undefined;
    this.turned = { offset, time: now };
    return way > 0 ? 'down' : 'up';
  }

  private followHurry(offset: number, now: number): boolean {
    const { lowest } = this;
    if (this.hasHurried) return false;
    if (offset >= lowest.offset || now - lowest.time >= hurry.time) this.lowest = { offset, time: now };
    this.hasHurried = lowest.offset - offset > hurry.distance && now - lowest.time < hurry.time;
    return this.hasHurried;
  }
}
