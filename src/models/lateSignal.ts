/**
 * Announces changed records after a while, each of them once: a burst of changes redraws the connected
 * views once. A further change puts the pending announcements off; a delay of 0 announces its own at once.
 */
export function lateSignal(announce: (id: number) => void) {
  const changed = new Set<number>();
  let pending: ReturnType<typeof setTimeout> | undefined;

  function announceAll() {
    const ids = [...changed];
    changed.clear();
    ids.forEach(announce);
  }

  return (id: number, delay = 200) => {
    if (delay === 0) {
      changed.delete(id);
      announce(id);
      return;
    }
    changed.add(id);
    clearTimeout(pending);
    pending = setTimeout(announceAll, delay);
  };
}
