import { appFiles } from '@/platform/appFiles';

import { toast } from './tools/feedback';

/** In milliseconds: from then on a wait needs a sign. */
const PATIENCE = 800;

/** Fetches a part of the app that a tap has asked for. Null when it didn't come: the user has been told. */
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
