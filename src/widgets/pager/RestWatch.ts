/** The strip may stand still for this long between a finger's moves, or between a swipe and its landing. */
const REST = 100;

/** Finds out when a strip that fingers, wheels and the program move has come to rest. */
export class RestWatch {
  private timer?: ReturnType<typeof setTimeout>;
  private isHeld = false;
  private onRest = () => {};

  /** Answers how to stop watching. */
  start(onRest: () => void) {
    this.onRest = onRest;
    return this.stop;
  }

  hold = () => {
    this.isHeld = true;
    this.stop();
  };

  letGo = () => {
    this.isHeld = false;
    this.move();
  };

  move = () => {
    this.stop();
    if (!this.isHeld) this.timer = setTimeout(this.onRest, REST);
  };

  private stop = () => clearTimeout(this.timer);
}
