/**
 * A pager counts as stopped after this time without movement, in milliseconds. It is long enough for pauses during a
 * touch and at the end of a swipe.
 */
const REST = 100;

/** Detects when a pager has stopped moving, whether it was moved by touch, wheel or code. */
export class RestWatch {
  private timer?: ReturnType<typeof setTimeout>;
  private isHeld = false;
  private onRest = () => {};

  /** Sets the callback, and returns a function that stops the detection. */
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
