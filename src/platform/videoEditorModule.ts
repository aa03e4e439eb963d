import type { NativeEvents } from './contracts';
import { nativeLog } from './nativeLog';
import { picker } from './picker';

export interface VideoEditorModule extends NativeEvents {
  present(mode: string): Promise<void>;
}

/** Replaces the native video editor: the user chooses a finished video, which is passed on unchanged. */
export const videoEditorModule: VideoEditorModule = {
  addListener: nativeLog.addListener,
  async present() {
    try {
      const video = await picker.library({ mediaType: 'video' });
      if (video) nativeLog.fire('VideoEditorDidSave', video);
      else nativeLog.fire('VideoEditorDidCancel');
    } catch {
      nativeLog.fire('VideoEditorDidFailToGenerateVideo');
    }
  },
};
