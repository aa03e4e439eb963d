/**
 * Alerts can appear by themselves, just where the user is about to tap. This module tells whether the alert in front has
 * been visible for long enough that a press on one of its buttons is an answer.
 */

/** The time that a user needs to notice an alert, in milliseconds. */
const readingTime = 500;

let reading = { isOver: false };

/** Must be called whenever another alert is in front, or the same one can be seen again. */
export function startReading(): void {
  const started = { isOver: false };
  reading = started;
  // If the app is busy, it learns late of a press. A timer is then late, too, whereas the clock would count the delay.
  setTimeout(() => (started.isOver = true), readingTime);
}

export const wasRead = () => reading.isOver;
