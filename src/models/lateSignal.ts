/**
 * Announces changed records with a delay, each of them once, so that connected views re-render once after many changes.
 * Another change restarts the delay; with a delay of 0 a change is announced immediately.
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
