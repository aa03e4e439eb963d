import { appFiles } from '@/platform/appFiles';

import { toast } from './tools/feedback';

/** Milliseconds after which a toast tells the user that the app is still loading. */
const PATIENCE = 800;

/** Loads a part of the app that a tap requires. Returns null if loading fails, after telling the user. */
export async function fetchPart<Part>(load: () => Promise<Part>): Promise<Part | null> {
  const sign = setTimeout(() => toast('正在加载…'), PATIENCE);
  try {
    return await load();
  } catch {
    toast('网络似乎不太给力～');
    void appFiles.renewIfUpdated();
    return null;
  } finally {
    clearTimeout(sign);
  }
}
