import { appFiles } from '@/platform/appFiles';

import { Navigator } from './navigation/Navigator';
import { Siblings } from './Siblings';
import { toast } from './tools/feedback';

/** Milliseconds after which a toast tells the user that the app is still loading. */
const PATIENCE = 800;

/**
 * Loads a part of the app that a tap requires. Returns null if loading fails, after telling the user, or if the user
 * has opened a screen or an overlay in the meantime, which the part would cover.
 */
export async function fetchPart<Part>(load: () => Promise<Part>): Promise<Part | null> {
  const screen = new Navigator();
  const overlays = Siblings.siblings;
  const sign = setTimeout(() => toast('正在加载…'), PATIENCE);
  try {
    const part = await load();
    const isCovered = !screen.isVisible() || Siblings.siblings.some((overlay) => !overlays.includes(overlay));
    return isCovered ? null : part;
  } catch {
    toast('网络似乎不太给力～');
    void appFiles.renewIfUpdated();
    return null;
  } finally {
    clearTimeout(sign);
  }
}
