import { ask } from '@/models/ask';
import { files } from '@/platform/files';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';

/** What is due each time the home tab comes to the front. None of it may hold anything up. */
export function tidyUp(): void {
  EventEmitter.emit('on-system-notification');
  removeSharedFiles();
  if (User.isLogin) void lookAtMoodWall();
}

/** Copies that were made for other apps, which have them by now. */
function removeSharedFiles() {
  for (const path of shareTempFiles.splice(0)) {
    if (!/^(\/|file:\/\/)/.test(path)) continue;
    Tools.removeImageContentUri(path);
    files.remove(path.replace('file://', '')).catch(() => undefined);
  }
}

async function lookAtMoodWall() {
  const answer = await ask(API.moodWall.statistics).catch(() => undefined);
  if (answer) EventEmitter.emit('index-explore-notification', 'mood-wall', Boolean(answer.result?.not_read_count));
}
