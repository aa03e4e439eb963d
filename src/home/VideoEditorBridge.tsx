import { useEffect } from 'react';

import { alerts } from '@/platform/alerts';
import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { videoEditorModule } from '@/platform/videoEditorModule';
import { unreadableVideo } from '@/platform/videoFault';
import { takeBeginning } from '@/publish/beginning';
import { Constants } from '@/services/Constants';
import { fileAddress } from '@/services/fileNames';
import { Navigator } from '@/services/navigation/Navigator';
import { toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';

/**
 * Opens the video editor on the event `present-video`, and then the publish screen with the video that the user has
 * saved. Renders nothing.
 */
export function VideoEditorBridge() {
  useEffect(() => {
    const removeSaved = videoEditorModule.addListener('VideoEditorDidSave', publish);
    const removeFailed = videoEditorModule.addListener('VideoEditorDidFailToGenerateVideo', () =>
      toast(unreadableVideo),
    );
    EventEmitter.addListener('present-video', present);
    return () => {
      removeSaved();
      removeFailed();
      EventEmitter.removeListener('present-video', present);
    };
  }, []);
  return null;
}

let beginning: ReturnType<typeof takeBeginning>;
let navigator: Navigator;

function present() {
  beginning = takeBeginning();
  navigator = new Navigator();
  if (Screen.isIOS) refreshWatermark().catch(() => undefined);
  videoEditorModule.present('video');
}

function publish(saved: { uri: string }) {
  const filename = saved.uri.slice(saved.uri.lastIndexOf('/') + 1);
  const video = { ...saved, filename, uri: fileAddress(saved.uri) };
  const params = { ...beginning, video };
  const open = () => new Navigator().push('worksPublish', params);
  if (navigator.isVisible()) return open();
  // iPhones may need minutes to download a video from iCloud. By then, the user may have opened another screen.
  alerts.show('视频已准备好', '现在发布吗？', [{ text: '取消' }, { text: '发布', onPress: open }]);
}

/**
 * Downloads the watermark for the video editor on iOS, which reads it from this file. If the download fails, the
 * previous file stays.
 */
async function refreshWatermark() {
  const folder = `${Constants.documentPath}/watermark`;
  await files.makeFolder(folder);
  const fresh = `${folder}/${Date.now()}.png`;
  // The time in the URL prevents a response from an HTTP cache.
  await files.download(`${deployment.get('watermark')}?i=${Date.now()}`, fresh).done;
  await files.move(fresh, `${folder}/editor-watermark.png`);
}
