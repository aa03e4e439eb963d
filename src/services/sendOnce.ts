import { uniqueName } from '@/platform/fileNames';

/** Names of what failed, by its content. */
const unanswered = new Map<string, string>();

/**
 * Sends something under a name of its own. What failed and is sent again keeps its name, so that the
 * service knows it when only the answer was lost, and doesn't keep it twice.
 */
export async function sendOnce<Reply>(content: object, send: (sendId: string) => Promise<Reply>): Promise<Reply> {
  const key = JSON.stringify(content);
  const sendId = unanswered.get(key) ?? uniqueName();
  // Whoever says the same thing twice at once means it.
  unanswered.delete(key);
  try {
    return await send(sendId);
  } catch (failure) {
    unanswered.set(key, sendId);
    throw failure;
  }
}
