import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { FontRecord } from '@/api/fonts';
import { Icons } from '@/kit/Icons';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { downloadFont, type FontDownload } from '@/services/fontDownload';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Siblings } from '@/services/Siblings';
import { Theme } from '@/theme/Theme';

/** How long the dialogue stays open after the download is complete, in milliseconds. */
const FAREWELL = 500;

/** Returns the sum of file sizes such as "2.5M". */
function sizeOf(fonts: FontRecord[]): string {
  const sum = fonts.reduce((total, { filesize = '' }) => total + (parseFloat(filesize) || 0), 0);
  return `${Number(sum.toFixed(2))}M`;
}

interface Props {
  /** The fonts to download, without duplicates. */
  fonts: FontRecord[];
  /** The text that explains why the fonts are needed. */
  line?: string;
  /**
   * Whether a finished picture is waiting for the fonts. The download then starts immediately, and the user can choose
   * to continue without them.
   */
  isAwaited?: boolean;
  /**
   * Called when the dialogue closes. `isSettled` is true if the fonts are available or the user has chosen to continue
   * without them.
   */
  onClose?: (isSettled: boolean) => void;
}

/** A dialogue that downloads one or more fonts when the user taps a button. */
export function FontDownloader({ fonts, line = '该模板包含的字体需要下载到本地', isAwaited, onClose }: Props) {
  /** The progress of each font in percent. 100 means that the font is ready to use. */
  const [progress, setProgress] = useState(() => fonts.map(() => 0));
  const [isDownloading, setDownloading] = useState(false);
  const [downloadError, setDownloadError] = useState<string>();
  const running = useRef(new Map<number, FontDownload>());
  const closeDialogue = useCloseOverlay();

  const percent = Math.floor(progress.reduce((total, each) => total + each, 0) / fonts.length);
  const isDone = percent === 100;
  useEffect(() => {
    if (!isDone) return;
    const farewell = setTimeout(closeDialogue, FAREWELL);
    return () => clearTimeout(farewell);
  }, [isDone, closeDialogue]);

  const doesWithout = useRef(false);
  const close = useEffectEvent(() => onClose?.(isDone || doesWithout.current));
  useEffect(() => () => close(), []);
  const begin = useEffectEvent(() => isAwaited && downloadFonts());
  useEffect(() => void begin(), []);

  /** Downloads one font. The download continues if the dialogue closes without being cancelled. */
  async function bring(font: FontRecord, index: number) {
    const report = (reached: number) =>
      setProgress((known) => known.map((each, at) => (at === index ? reached : each)));
    // The last two percent are reserved for verifying and moving the file.
    const download = downloadFont(font, (reached) => report(Math.min(reached, 98)));
    running.current.set(index, download);
    try {
      await download.done;
      report(100);
    } catch (error) {
      setDownloading(false);
      setDownloadError((error as Error).message);
    }
    running.current.delete(index);
  }

  /** Starts the downloads. After a failure, only the missing fonts are downloaded again. */
  function downloadFonts() {
    if (isDownloading || isDone) return;
    setDownloading(true);
    setDownloadError(undefined);
    fonts.forEach((font, index) => {
      if (progress[index] < 100 && !running.current.has(index)) void bring(font, index);
    });
  }

  function cancelDownload() {
    for (const download of running.current.values()) download.cancel();
    closeDialogue();
  }

  /** The user can't skip fonts that come with the app, because finished pictures are drawn with their font files. */
  const canDoWithout = isAwaited === true && !fonts.some(({ isLocal }) => isLocal);

  function decline() {
    doesWithout.current = !isAwaited || canDoWithout;
    cancelDownload();
  }

  function caption() {
    if (isDone) return '下载完成';
    if (isDownloading) return percent > 0 ? `${percent}%` : '正在下载…';
    return `${downloadError ? '重新下载' : '立即下载'}(${sizeOf(fonts)})`;
  }

  return (
    <View style={styles.layer} pointerEvents="box-none">
      <View role="dialog" aria-label="下载字体" style={styles.box}>
        <Text style={styles.title}>下载字体</Text>
        <Text style={styles.message}>{isAwaited ? line : `${line}\n是否现在下载？`}</Text>
        <Touchable style={styles.main} onPress={downloadFonts}>
          {isDownloading && !isDone && <ActivityIndicator size="small" color={button.fontColor} />}
          <Text style={styles.mainText}>{caption()}</Text>
        </Touchable>
        <Touchable style={styles.second} onPress={decline}>
          <Text style={styles.secondText}>
            {canDoWithout ? '不等了，用系统字体' : isDownloading ? '取消下载' : '暂不下载'}
          </Text>
        </Touchable>
        {downloadError && (
          <Text role="alert" style={styles.error}>
            {downloadError}
          </Text>
        )}
        <Touchable aria-label="关闭" style={styles.close} onPress={cancelDownload}>
          <Icons.Ionicons name="md-close" size={20} color={Theme.common.fontColor} />
        </Touchable>
      </View>
    </View>
  );
}

const { button } = Theme.editor;
const { fontColor } = Theme.common;

/**
 * The delay before the dialogue opens, in milliseconds. When an editor opens several pages, each reports its missing
 * fonts separately, and the delay combines them into one dialogue.
 */
const restTime = 500;

/** Offers to download a font that the user has chosen. Resolves when the font is available or the user has declined. */
export const offerFont = (font: FontRecord): Promise<unknown> =>
  new Promise((resolve) =>
    Siblings.show(<FontDownloader fonts={[font]} line="该字体需要下载到本地" onClose={resolve} />),
  );

/**
 * Waits for missing fonts before a picture is finished. Resolves with false if the user cancels, and with true if the
 * fonts are available or the user continues without them.
 */
export const waitForFonts = (fonts: FontRecord[]): Promise<boolean> =>
  new Promise((resolve) =>
    Siblings.show(<FontDownloader isAwaited fonts={fonts} line="图片上的字体还没有下载完" onClose={resolve} />),
  );

const missing = new Map<FontRecord['file'], FontRecord>();
let waiting: ReturnType<typeof setTimeout>;

/** Offers to download fonts that are missing on the device. */
export function showFontDownloader(fonts: FontRecord[]): void {
  for (const font of fonts) missing.set(font.file, font);
  const editor = NavigationStack.navigator;
  clearTimeout(waiting);
  waiting = setTimeout(() => {
    // The dialogue isn't shown if the user has left the editor meanwhile.
    if (editor?.isFocused()) Siblings.show(<FontDownloader fonts={[...missing.values()]} />);
    missing.clear();
  }, restTime);
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  box: {
    width: 290,
    maxWidth: '94%',
    padding: 20,
    paddingBottom: 12,
    borderRadius: 12,
    backgroundColor: Theme.backgroundLight,
  },
  title: { fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: fontColor },
  message: { marginVertical: 16, fontSize: 14, lineHeight: 22, textAlign: 'center', color: fontColor },
  main: {
    flexDirection: 'row',
    gap: 8,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: button.background,
  },
  mainText: { fontSize: 15, fontWeight: 'bold', color: button.fontColor },
  second: { height: 44, alignItems: 'center', justifyContent: 'center' },
  secondText: { fontSize: 14, opacity: 0.7, color: fontColor },
  error: { marginBottom: 8, fontSize: 12, textAlign: 'center', color: '#ff8a80' },
  close: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
