/** A phone's sounds and videos, and what becomes of them when the app is left. The packages' own code stands on it. */
import { AppState, Platform } from 'react-native';

import { fail } from './failures';
import { photo, readFile } from './packages';

const isAndroid = Platform.OS === 'android';
const { SharedObject, modules } = (globalThis as any).expo;

const players = new Set<Player>();

/** What can be heard or seen to go on, though its page may have closed long ago. */
export const playing = () => [...players].filter((player) => player.playing);

abstract class Player extends SharedObject {
  muted = false;
  loop = false;
  private isWanted = false;
  private isAtEnd = false;

  constructor(readonly source: { uri: string }) {
    super();
    players.add(this);
  }

  get playing() {
    return this.isWanted && !this.isAtEnd;
  }

  /** At its end a player stays there. */
  play() {
    if (!players.has(this)) throw new Error('A player was used after its release');
    this.isWanted = true;
  }

  pause() {
    if (!players.has(this)) throw new Error('A player was used after its release');
    this.isWanted = false;
  }

  protected seek() {
    this.isAtEnd = false;
  }

  /** The phone has played it to its end. */
  end() {
    this.isAtEnd = !this.loop;
    // Android's goes on by itself from wherever it is put next.
    if (this.isAtEnd && !isAndroid) this.isWanted = false;
    this.tellEnd();
  }

  protected abstract tellEnd(): void;

  release() {
    players.delete(this);
    this.removeAllListeners('playbackStatusUpdate');
  }
}

/** The switch at the side of this iPhone stands on "silent". */
let isSilent = !isAndroid;
/** Whether sounds leave all others alone. */
let isMixing = false;

/** On Android whoever begins to sound stops the other package, as if that were another app. */
function takeSound(from: typeof AudioPlayer | typeof VideoPlayer) {
  if (!isAndroid || isMixing) return;
  for (const player of playing()) if (player instanceof from && !player.muted) player.pause();
}

class AudioPlayer extends Player {
  override get playing() {
    return super.playing && !isSilent;
  }

  override play() {
    super.play();
    takeSound(VideoPlayer);
  }

  async seekTo() {
    this.seek();
  }

  protected tellEnd() {
    if (!this.loop) this.emit('playbackStatusUpdate', { didJustFinish: true, playing: false });
  }

  /** The phone forgets it, and it sounds on. */
  remove() {}

  replace() {}
  setPlaybackRate() {}
}

class VideoPlayer extends Player {
  duration = 5;
  audioMixingMode = isAndroid ? 'auto' : 'doNotMix';
  bufferOptions = { maxBufferBytes: 0 };

  constructor(source: { uri: string }) {
    super(source);
    setImmediate(() => {
      this.emit('sourceLoad', {});
      // Android loads ahead into the memory that all of the app shares.
      const videos = [...players].filter((player) => player instanceof VideoPlayer);
      const ahead = videos.reduce((sum, { bufferOptions }) => sum + (bufferOptions.maxBufferBytes || 144e6), 0);
      if (isAndroid && ahead > 256e6) fail('Videos that nobody looks at yet fill the memory');
    });
  }

  set currentTime(_time: number) {
    this.seek();
  }

  override play() {
    super.play();
    setImmediate(() => {
      if (!this.muted) takeSound(AudioPlayer);
      else if (this.audioMixingMode === 'doNotMix') fail('A silent video stops the music of other apps');
    });
  }

  replay() {
    this.seek();
    this.play();
  }

  protected tellEnd() {
    this.emit('playToEnd');
  }

  async generateThumbnailsAsync() {
    const { uri } = this.source;
    // The player understands addresses; what takes its pictures looks for a file of that very name.
    if (isAndroid && uri.startsWith('file:') && uri !== decodeURI(uri)) throw new Error('setDataSource failed');
    return [{ ...photo, drawn: readFile(photo.uri), release: () => undefined }];
  }

  replace() {}
  async replaceAsync() {}
}

modules.ExpoAudio = {
  AudioPlayer,
  AudioRecorder: class {
    prepareToRecordAsync() {}
  },
  AudioPlaylist: class {},
  async setAudioModeAsync({ playsInSilentMode = isAndroid, interruptionMode = 'mixWithOthers' }) {
    isSilent = !playsInSilentMode;
    isMixing = interruptionMode === 'mixWithOthers';
  },
  getRecordingPermissionsAsync: async () => ({ granted: true }),
  requestRecordingPermissionsAsync: async () => ({ granted: true }),
};
modules.ExpoVideo = { VideoPlayer };

jest.doMock('expo-screen-orientation', () => {
  const own = jest.requireActual('expo-screen-orientation');
  return {
    ...own,
    // iPhones without a button below their screen never turn it upside down, and refuse "all" for that.
    async lockAsync(lock: number) {
      if (!isAndroid && lock === own.OrientationLock.ALL) fail('The phone refuses to turn the screen');
    },
    addOrientationChangeListener: () => ({ remove: () => undefined }),
  };
});

const listeners = new Set<(state: string) => void>();
jest.mocked(AppState.addEventListener).mockImplementation((_event, listener: any) => {
  listeners.add(listener);
  return { remove: () => void listeners.delete(listener) } as any;
});

const tell = (state: 'active' | 'background') => {
  AppState.currentState = state;
  [...listeners].forEach((listener) => listener(state));
};

/** Whoever looks at something else and comes back finds sounds going on, and videos standing still. */
export function leaveAndReturn() {
  const sounds = playing().filter((player) => player instanceof AudioPlayer);
  playing().forEach((player) => player.pause());
  tell('background');
  sounds.forEach((player) => players.has(player) && player.play());
  tell('active');
}
