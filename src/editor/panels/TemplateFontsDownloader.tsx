/*
 * Shows a dialogue that downloads the fonts a document lacks. On mounting, it creates one task per
 * font, and the tasks wait for the start and cancel events that the buttons emit. They report back
 * through the three methods of FontDownloadParent, which turn their reports into one percentage,
 * an error message or the announcement of a finished font. Once all fonts have arrived, the
 * dialogue closes itself. A font that arrives after closing is still announced and loaded, but the
 * state is no longer touched.
 */
import { Component } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { FontRecord } from '@/models/records';
import { Fonts } from '@/services/Fonts';
import { Siblings } from '@/services/Siblings';
import { Theme } from '@/theme/Theme';

import { type FontDownloadParent, FontDownloadTask } from './FontDownloadTask';

interface Props {
  /** Each once. */
  fonts: FontRecord[];
}

interface State {
  /**
   * The mean over all fonts in whole percent. At 100 the button no longer starts anything.
   */
  downloadProgress: number;
  isDownloading: boolean;
  downloadError?: string;
}

/** The last "100%" can be read before the dialogue goes. */
const FAREWELL = 500;

/** The sum of sizes such as "2.5M". */
export function caculateSize(fonts: FontRecord[]): string {
  if (fonts.length === 0) return '';
  // A missing or unreadable size counts as 0. Number drops trailing zeros, so 2.5M and 1.5M give
  // 4M and not 4.00M.
  const sum = fonts.reduce((total, { filesize = '' }) => total + (parseFloat(filesize.replace('M', '')) || 0), 0);
  return `${Number(sum.toFixed(2))}M`;
}

/** Offers to download the fonts that a document's texts lack, all of them with one press. */
export class TemplateFontsDownloader extends Component<Props, State> implements FontDownloadParent {
  override state: State = { downloadProgress: 0, isDownloading: false };

  private fontsSize = caculateSize(this.props.fonts);
  private isShown = false;
  /** Tells a second press from the first before the state has changed. */
  private isRunning = false;
  private progress: number[] = [];
  /**
   * Compared with the number of fonts to find the end. A font listed twice would count once here,
   * and the dialogue would stay open.
   */
  private downloadedFonts = new Set<FontRecord['id']>();
  private endTasks: (() => void)[] = [];

  override componentDidMount() {
    this.isShown = true;
    this.endTasks = this.props.fonts.map((font, index) => new FontDownloadTask(font, index, this).listen());
  }

  override componentWillUnmount() {
    this.isShown = false;
    // This only ends the listening. A download that is under way goes on and still reports.
    for (const end of this.endTasks) end();
  }

  private show(change: Partial<State>) {
    if (this.isShown) this.setState(change as State);
  }

  downloadFonts = () => {
    if (this.isRunning || this.state.downloadProgress === 100) return;
    this.isRunning = true;
    this.show({ isDownloading: true, downloadError: undefined });
    EventEmitter.emit('template-fonts-download-start');
  };

  cancelDownload = () => {
    // The tasks must hear this before the dialogue is destroyed, because unmounting removes their
    // listeners.
    EventEmitter.emit('template-fonts-download-cancel');
    Siblings.destroy(true);
  };

  setDownloadProgress(percent: number, index: number) {
    this.progress[index] = percent;
    // Fonts that haven't reported yet count as 0: with two fonts, one at 98 gives 49. Rounding
    // down keeps 100 for the real end, since 100, 100 and 99 give 99.
    const sum = this.progress.reduce((total, each) => total + each, 0);
    this.show({ downloadProgress: Math.floor(sum / this.props.fonts.length) });
  }

  /** Also for fonts that arrive when the dialogue has gone. */
  setDownloadedFonts(font: FontRecord) {
    // Emitted twice: at once, when the file has arrived, and again after the font has been loaded.
    // If loading fails, the second one is left out without a message.
    const tell = () => EventEmitter.emit(`font-downloaded-${font.id}`, font);
    tell();
    this.downloadedFonts.add(font.id);
    if (this.downloadedFonts.size === this.props.fonts.length) {
      // Checked again when the time is up, because the user may have closed the dialogue meanwhile
      // and destroy names no particular one.
      setTimeout(() => this.isShown && Siblings.destroy(true), FAREWELL);
    }
    Fonts.loadFont(font).then(tell, () => undefined);
  }

  setDownloadError(downloadError: string) {
    // Allows another press. The start event then reaches all tasks, but those that have finished
    // or are still downloading ignore it.
    this.isRunning = false;
    this.show({ isDownloading: false, downloadProgress: 0, downloadError });
  }

  private renderAction() {
    const { downloadProgress, isDownloading, downloadError } = this.state;
    // Has to come first, because isDownloading stays true after a successful download.
    if (downloadProgress === 100) return <Text style={styles.mainText}>下载完成</Text>;
    if (!isDownloading) {
      const size = this.fontsSize && `(${this.fontsSize})`;
      return <Text style={styles.mainText}>{`${downloadError ? '重新下载' : '立即下载'}${size}`}</Text>;
    }
    return (
      <>
        <ActivityIndicator size="small" color={button.fontColor} />
        <Text style={styles.mainText}>{`${downloadProgress}%`}</Text>
      </>
    );
  }

  override render() {
    const { isDownloading, downloadError } = this.state;
    return (
      <View style={styles.layer} pointerEvents="box-none">
        <View role="dialog" aria-label="下载字体" style={styles.box}>
          <Text style={styles.title}>下载字体</Text>
          <Text style={styles.message}>{'该模板包含的字体需要下载到本地\n是否现在下载？'}</Text>
          <Touchable style={styles.main} onPress={this.downloadFonts}>
            {this.renderAction()}
          </Touchable>
          <Touchable style={styles.second} onPress={this.cancelDownload}>
            <Text style={styles.secondText}>{isDownloading ? '取消下载' : '暂不下载'}</Text>
          </Touchable>
          {downloadError && (
            <Text role="alert" style={styles.error}>
              {downloadError}
            </Text>
          )}
          <Touchable aria-label="关闭" style={styles.close} onPress={this.cancelDownload}>
            <Icons.Ionicons name="md-close" size={20} color={Theme.common.fontColor} />
          </Touchable>
        </View>
      </View>
    );
  }
}

/**
 * Declared below the class, which works because the methods read these constants only when
 * rendering.
 */
const { button } = Theme.editor;
const { fontColor } = Theme.common;

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  box: { width: 290, padding: 20, paddingBottom: 12, borderRadius: 12, backgroundColor: Theme.backgroundLight },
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
  close: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
