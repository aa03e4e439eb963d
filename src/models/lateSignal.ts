/**
 * Announces that a cached record changed, after a while. Only one announcement is ever pending: a later
 * one takes its place, so that a burst of changes redraws the views once. A delay of 0 announces at once.
 */
export function lateSignal(announce: (id: number) => void) {
  let pending: ReturnType<typeof setTimeout> | undefined;
  return (id: number, delay = 200) => {
    clearTimeout(pending);
    if (delay === 0) announce(id);
    else pending = setTimeout(() => announce(id), delay);
  };
}
