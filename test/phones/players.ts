/**
 * Simulates the audio and video players of a phone, and what happens to them when the app goes to the background. The
 * packages' own JavaScript code runs on top of it.
 */
import { AppState, Platform } from 'react-native';

import { fail } from './failures';
import { photo, readFile } from './packages';

const isAndroid = Platform.OS === 'android';
const { SharedObject, modules } = (globalThis as any).expo;

const players = new Set<Player>();

/** Returns all players that are playing, including those whose screen has been closed. */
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

  /** Starts playing. A player that has reached its end stays there. */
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

  /** Simulates that the player has reached the end of its file. */
  end() {
    this.isAtEnd = !this.loop;
    // After its end, an Android player starts again as soon as the app seeks to another position.
    if (this.isAtEnd && !isAndroid) this.isWanted = false;
    this.tellEnd();
  }

  protected abstract tellEnd(): void;

  release() {
    players.delete(this);
    this.removeAllListeners('playbackStatusUpdate');
  }
}

/** Whether the mute switch of the iPhone mutes the app. */
let isSilent = !isAndroid;
/** Whether the app's sounds can be mixed with those of other apps. */
let isMixing = false;

/**
 * Pauses the players of the other package. On Android, the audio and the video package take the audio focus from each
 * other as if they were two apps.
 */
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

  /** Native players that are removed but not paused continue to play. */
  remove() {}

  replace() {}
  setPlaybackRate() {}
}

export class VideoPlayer extends Player {
  duration = 5;
  audioMixingMode = isAndroid ? 'auto' : 'doNotMix';
  bufferOptions = { maxBufferBytes: 0 };
  status = 'loading';
  private time = 0;
  private wasPlaying = false;

  constructor(source: { uri: string }) {
    super(source);
    this.load();
  }

  /** Loads the source from its beginning. The player keeps its other settings. */
  private load() {
    this.time = 0;
    this.change('loading');
    setImmediate(() => {
      this.change('readyToPlay');
      this.emit('sourceLoad', {});
      // Android buffers videos in memory that the whole app shares.
      const videos = [...players].filter((player) => player instanceof VideoPlayer);
      const ahead = videos.reduce((sum, { bufferOptions }) => sum + (bufferOptions.maxBufferBytes || 144e6), 0);
      if (isAndroid && ahead > 256e6) fail('Videos buffer too much data in memory');
    });
  }

  /** Reports a new status, and whether the video plays, whoever has started or paused it. */
  private change(status = this.status) {
    const hasNews = status !== this.status;
    this.status = status;
    if (hasNews) setImmediate(() => this.emit('statusChange', { status }));
    const isPlaying = this.playing;
    if (isPlaying !== this.wasPlaying) setImmediate(() => this.emit('playingChange', { isPlaying }));
    this.wasPlaying = isPlaying;
  }

  /** A player that has failed needs a source again before it can play. */
  override get playing() {
    return super.playing && this.status === 'readyToPlay';
  }

  /** Simulates that the network is lost at this time of the video, or that another app needs the decoder. */
  failAt(currentTime: number) {
    this.emit('timeUpdate', { currentTime });
    // After an error, iOS also pauses the player (`VideoPlayerObserver.swift`).
    if (!isAndroid) super.pause();
    this.change('error');
  }

  get currentTime() {
    return this.time;
  }

  set currentTime(time: number) {
    this.time = time;
    this.seek();
  }

  override pause() {
    super.pause();
    this.change();
  }

  override play() {
    super.play();
    this.change();
    setImmediate(() => {
      if (!this.muted) takeSound(AudioPlayer);
      else if (this.audioMixingMode === 'doNotMix') fail('A muted video stops the music of other apps');
    });
  }

  replay() {
    this.seek();
    this.play();
  }

  protected tellEnd() {
    this.emit('playToEnd');
    this.change();
  }

  async generateThumbnailsAsync() {
    const { uri } = this.source;
    // The player accepts URLs, but the function that creates thumbnails expects a file name without percent-encoding.
    if (isAndroid && uri.startsWith('file:') && uri !== decodeURI(uri)) throw new Error('setDataSource failed');
    return [{ ...photo, drawn: readFile(photo.uri), release: () => undefined }];
  }

  replace() {}

  async replaceAsync() {
    this.load();
  }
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
    // iPhones without a home button don't support the upside-down orientation, so they reject `OrientationLock.ALL`.
    async lockAsync(lock: number) {
      if (!isAndroid && lock === own.OrientationLock.ALL) fail('The phone rejects OrientationLock.ALL');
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

/** Simulates an alarm. It pauses videos that have sound, and they stay paused (`AudioFocusManager.kt`). */
export const ring = () =>
  playing().forEach((player) => player instanceof VideoPlayer && !player.muted && player.pause());

/** Simulates that the user switches to another app and returns. Afterwards sounds continue, and videos are paused. */
export function leaveAndReturn() {
  const sounds = playing().filter((player) => player instanceof AudioPlayer);
  playing().forEach((player) => player.pause());
  tell('background');
  sounds.forEach((player) => players.has(player) && player.play());
  tell('active');
}
