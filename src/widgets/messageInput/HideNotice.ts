import { elapsed } from '@/platform/clock';

/**
 * If the keyboard closes within this time after the user has sent a message, it has closed because of that. In
 * milliseconds.
 */
const DEPARTURE = 500;

/**
 * Decides when to report that the user has finished with a message bar. Screens then hide the bar, or discard the
 * comment to which the user was replying. This happens when the user closes the keyboard. But the keyboard also closes
 * when a message is sent, or while the user is selecting a person or pictures. In these cases the report is delayed
 * until the message has been sent or the user touches something else.
 */
export class HideNotice {
  private postedAt = 0;
  private isPosting = false;
  private isOwed = false;

  constructor(private tell: () => void) {}

  startPost() {
    this.postedAt = elapsed();
    this.isPosting = true;
  }

  /** Called when a message couldn't be sent. Its text is still in the field, so that the user can send it again. */
  endPost() {
    this.isPosting = false;
  }

  succeed() {
    const isAwaited = this.isPosting;
    this.isPosting = false;
    this.postedAt = 0;
    if (this.isOwed && isAwaited) this.pay();
  }

  /**
   * Called when the user opens a screen to select a person or pictures. The keyboard closes, but the user hasn't
   * finished with the message bar, so this isn't reported yet, not even when an earlier message has been sent.
   */
  owe() {
    this.isOwed = true;
    this.isPosting = false;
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

  /** Called when the user has touched something other than the message bar. */
  turnAway() {
    if (this.isOwed && !this.isPosting) this.pay();
  }

  private pay() {
    this.isOwed = false;
    this.tell();
  }
}
