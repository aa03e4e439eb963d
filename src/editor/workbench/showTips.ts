import type { ReactNode } from 'react';

import { Settings } from '@/services/Settings';
import { Siblings } from '@/services/Siblings';
import { toast } from '@/services/tools/feedback';

/** Says once in the life of the app what can be done with a template or an element. */
export async function showTips(
  kind: 'template' | 'element',
  { name, tips }: { name?: string; tips?: string },
): Promise<void> {
  // A stranger's template may have anything there, and a notice stands over the whole app.
  if (!tips || typeof tips !== 'string') return;
  const key = `${kind}-tip:${name}`;
  // Who can't be asked whether they know has to do without.
  if (await Settings.getItem(key).catch(() => 'unknown')) return;
  toast(tips, { position: 'center', opacity: 1 });
  await Settings.setItem(key, 'true').catch(() => undefined);
}

/**
 * Lays something over the editor once nothing else lies there: people may have a dialogue in hand, such as that for
 * fonts. Answers how to take it away, and nothing else.
 */
export function layOver(element: ReactNode): () => void {
  let shown: number | undefined;
  let isWanted = true;
  function show() {
    if (!isWanted || shown !== undefined || Siblings.hasSiblings()) return;
    shown = Siblings.show(element);
  }
  show();
  EventEmitter.addListener('on-modal-shown', show);
  return () => {
    isWanted = false;
    EventEmitter.removeListener('on-modal-shown', show);
    if (shown !== undefined) Siblings.close(shown);
  };
}
