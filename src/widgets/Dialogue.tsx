import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Base } from '@/kit/Base';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { downloadWhole } from './wholeDownload';

interface Props {
  subject: string;
  /** The message of the dialogue, which can contain line breaks. */
  message?: string;
  buttonText: string;
  buttonColor?: string;
  buttonTextColor?: string;
  /** Called when the user taps the dialogue's button. The dialogue stays open until its owner closes it. */
  onConfirm?: () => void;
  /** Called when the user taps the cross to close the dialogue. All overlays are then closed automatically. */
  onCancel?: () => void;
}

interface State {
  /** The number of files that are being downloaded. */
  downloads: number;
  /** The error message below the button, set by the owner of the dialogue. */
  downloadError: string;
}

/**
 * A prompt with one button, shown as an overlay. It can also download the file that it asks about:
 *
 *     Siblings.show(<Dialogue ref={dialogue} subject="下载高清图片" buttonText="立即下载" onConfirm={download} />);
 */
export class Dialogue extends Base<Props, State> {
  constructor(props: Props) {
    super(props, { downloads: 0, downloadError: '' });
  }

  onCancel = () => {
    this.props.onCancel?.();
    Siblings.destroy();
  };

  /**
   * Downloads a file. Until all downloads have ended, the button shows a spinner and ignores taps. Resolves with the
   * path when the file is complete.
   */
  download(url: string, path: string, headers?: Record<string, string>): Promise<string> {
    const download = downloadWhole(url, path, headers);
    const count = (change: number) => this.setState(({ downloads }) => ({ downloads: downloads + change }));
    const end = () => count(-1);
    count(1);
    download.then(end, end);
    return download;
  }

  override getView() {
    const { subject, message, buttonText, buttonColor, buttonTextColor, onConfirm } = this.props;
    const { downloads, downloadError } = this.state;
    const isDownloading = downloads > 0;
    return (
      <View style={[styles.mask, { width: Screen.width, height: Screen.getHeight() }]}>
        <View style={styles.card}>
          <Text style={styles.subject}>{subject}</Text>
          {message?.split('\n').map((line, index) => (
            <Text key={index} style={styles.message}>
              {line || ' '}
            </Text>
          ))}
          <Touchable
            style={[styles.button, buttonColor && { backgroundColor: buttonColor }]}
            onPress={() => isDownloading || onConfirm?.()}
          >
            {isDownloading ? (
              <ActivityIndicator color="#fff" />
            ) : (
              <Text style={[styles.buttonText, buttonTextColor && { color: buttonTextColor }]}>{buttonText}</Text>
            )}
          </Touchable>
          {downloadError !== '' && <Text style={[styles.message, styles.error]}>{downloadError}</Text>}
        </View>
        <Touchable aria-label="关闭" style={styles.close} onPress={this.onCancel}>
          <Icons.Ionicons name="md-close" size={20} color={fontColor} />
        </Touchable>
      </View>
    );
  }
}

const { fontColor } = Theme.common;

const styles = StyleSheet.create({
  mask: { alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,.5)' },
  card: {
    width: 250,
    maxWidth: '94%',
    minHeight: 260,
    padding: 20,
    borderRadius: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
    boxShadow: '0 5px 15px rgba(0,0,0,.2)',
  },
  subject: { marginBottom: 20, fontSize: 19, fontWeight: '500', textAlign: 'center', color: fontColor },
  message: { marginTop: 5, fontSize: 13, lineHeight: 18, textAlign: 'center', color: fontColor, opacity: 0.7 },
  button: {
    minWidth: 128,
    maxWidth: 200,
    height: 36,
    marginTop: 36,
    paddingHorizontal: 12,
    borderRadius: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.greyishBrown,
  },
  buttonText: { fontSize: 12, fontWeight: '500', textAlign: 'center', color: fontColor },
  error: { marginTop: 10, fontWeight: 'bold' },
  close: {
    width: 25,
    height: 25,
    marginTop: 25,
    borderRadius: 12.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
  },
});
