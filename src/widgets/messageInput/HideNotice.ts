import { elapsed } from '@/platform/clock';

/** How long after a post has started the keyboard may go down for it. */
const DEPARTURE = 500;

/**
 * Whoever holds a message bar takes it away, or forgets whom a comment answers, when the user puts the
 * keyboard down. But it also goes down for a post, or while a person or pictures are being chosen. Nothing is
 * told then: the notice stays owed until the post has succeeded or the user turns to something else.
 */
export class HideNotice {
  private postedAt = 0;
  private isPosting = false;
  private isOwed = false;

  constructor(private tell: () => void) {}

  /** The keyboard went down for a post whose end isn't known yet. */
  get awaitsPost() {
    return this.isPosting && this.isOwed;
  }

  startPost() {
    this.postedAt = elapsed();
    this.isPosting = true;
  }

  /** The text is still there, to be sent again. */
  endPost() {
    this.isPosting = false;
  }

  succeed() {
    this.isPosting = false;
    this.postedAt = 0;
    if (this.isOwed) this.pay();
  }

  /** The user is on the way to choose something. */
  owe() {
    this.isOwed = true;
  }

  keyboardDown() {
    if (this.isOwed) return;
    if (elapsed() - this.postedAt < DEPARTURE) this.isOwed = true;
    else this.pay();
  }

  keyboardUp() {
    if (!this.isOwed) return;
    this.isOwed = false;
    this.isPosting = false;
  }

  /** The user has touched something else on the screen. */
  turnAway() {
    if (this.isOwed && !this.isPosting) this.pay();
  }

  private pay() {
    this.isOwed = false;
    this.tell();
  }
}
