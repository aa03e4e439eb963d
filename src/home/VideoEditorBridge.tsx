import { useEffect } from 'react';

import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { videoEditorModule } from '@/platform/videoEditorModule';
import { takeBeginning } from '@/publish/beginning';
import { Constants } from '@/services/Constants';
import { fileAddress } from '@/services/fileNames';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';

/** Opens the video editor for whoever asks, and publishes what the user saves there. Draws nothing. */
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

/** The editor on iOS reads the watermark from this place; a failure leaves the one from before. */
async function refreshWatermark() {
  const folder = `${Constants.documentPath}/watermark`;
  await files.makeFolder(folder);
  const fresh = `${folder}/${Date.now()}.png`;
  // The time keeps caches from answering.
  await files.download(`${deployment.get('watermark')}?i=${Date.now()}`, fresh).done;
  await files.move(fresh, `${folder}/editor-watermark.png`);
}
