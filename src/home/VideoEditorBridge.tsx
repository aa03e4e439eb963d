import { useEffect } from 'react';

import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { videoEditorModule } from '@/platform/videoEditorModule';
import { takeBeginning } from '@/publish/beginning';
import { Constants } from '@/services/Constants';
import { fileAddress } from '@/services/fileNames';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';

/**
 * Opens the video editor on the event `present-video`, and then the publish screen with the video that the user has
 * saved. Renders nothing.
 */
export function VideoEditorBridge() {
  useEffect(() => {
    const removeSaved = videoEditorModule.addListener('VideoEditorDidSave', publish);
    EventEmitter.addListener('present-video', present);
    return () => {
      removeSaved();
      EventEmitter.removeListener('present-video', present);
    };
  }, []);
  return null;
}

let beginning: ReturnType<typeof takeBeginning>;

function present() {
  beginning = takeBeginning();
  if (Screen.isIOS) refreshWatermark().catch(() => undefined);
  videoEditorModule.present('video');
}

function publish(saved: { uri: string }) {
  const filename = saved.uri.slice(saved.uri.lastIndexOf('/') + 1);
  const video = { ...saved, filename, uri: fileAddress(saved.uri) };
  new Navigator().push('worksPublish', { ...beginning, video });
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
