import { Settings } from '@/services/Settings';
import { toast } from '@/services/tools/feedback';

/** Says once in the life of the app what can be done with a template or an element. */
export async function showTips(
  kind: 'template' | 'element',
  { name, tips }: { name?: string; tips?: string },
): Promise<void> {
  if (!tips) return;
  const key = `${kind}-tip:${name}`;
  // Who can't be asked whether they know has to do without.
  if (await Settings.getItem(key).catch(() => 'unknown')) return;
  toast(tips, { position: 'center', opacity: 1 });
  await Settings.setItem(key, 'true').catch(() => undefined);
}
