import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { picker } from '@/platform/picker';
import { QrCamera } from '@/platform/QrCamera';
import { qrCode } from '@/platform/qrCode';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

interface Props {
  /** Called with the text of the first QR code that is read. */
  setScanResult?: (text: string) => void;
  showNameCard?: () => void;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    scanNameCard: Props;
  }
}

/** Milliseconds until the screen has slid in. The camera starts only after that. */
const ARRIVAL = 300;

const tell = (text: string) => Tools.toast(text, { position: 'center' });

/** Scans the QR code of a name card with the camera, or reads it from a picture. */
export default function ScanNameCard({ setScanResult, showNameCard }: Props) {
  const navigator = useNavigator();
  const [hasArrived, setArrived] = useState(false);
  const [hasCamera, setCamera] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setArrived(true), ARRIVAL);
    return () => clearTimeout(timer);
  }, []);

  const isOver = useRef(false);
  function leave(last?: () => void) {
    // The user may have closed the scanner while it was still reading a picture.
    if (isOver.current || !navigator.pop()) return;
    isOver.current = true;
    last?.();
  }
  const handOver = (text: string) => leave(() => setScanResult?.(text));

  async function readPicture() {
    // A failure of the photo picker is treated as if the user had cancelled it.
    const picture = await picker.library().catch(() => null);
    if (!picture) return;
    const text = await qrCode.read(picture.uri).catch(() => null);
    if (text) handOver(text);
    else tell('没有识别到二维码内容，请重试');
  }

  return (
    <BasePage
      navBarHidden={false}
      navItems={{
        title: { text: '扫描名片' },
        rightItem: { text: '相册' },
        onRight: () => void readPicture(),
        style: styles.bar,
        fontColor: '#fff',
      }}
      statusBarStyle="default"
    >
      <View style={styles.page}>
        {hasArrived && hasCamera && <QrCamera onRead={handOver} onFail={() => setCamera(false)} />}
        <View style={styles.above} />
        <View style={styles.middle}>
          <View style={styles.side} />
          <View style={styles.window}>
            {corners.map((corner, index) => (
              <View key={index} style={[styles.corner, corner]} />
            ))}
            {!hasCamera && <Text style={styles.noCamera}>没有可用的相机{'\n'}可以从相册选取名片图片</Text>}
          </View>
          <View style={styles.side} />
        </View>
        <View style={styles.below}>
          <Text style={styles.hint}>请将二维码置于上方框中</Text>
          <Touchable style={styles.button} onPress={() => leave(showNameCard)}>
            <Text style={styles.buttonText}>我的名片</Text>
          </Touchable>
        </View>
      </View>
    </BasePage>
  );
}

const WINDOW = 250;
const shade = '#00000199';
const line = { borderColor: '#fff' };

const styles = StyleSheet.create({
  bar: { backgroundColor: 'transparent' },
  page: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: '#101113' },
  above: { height: Screen.navBarHeight + Screen.height / 6, backgroundColor: shade },
  middle: { flexDirection: 'row', height: WINDOW },
  side: { flex: 1, backgroundColor: shade },
  window: { width: WINDOW, alignItems: 'center', justifyContent: 'center' },
  corner: { position: 'absolute', width: 30, height: 30 },
  noCamera: { textAlign: 'center', fontSize: 14, lineHeight: 24, color: '#ffffffb0' },
  below: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: 20,
    paddingBottom: 60,
    backgroundColor: shade,
  },
  hint: { fontSize: 14, color: '#fff' },
  button: {
    width: Screen.width - 160,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: '#fff',
    borderRadius: 24,
  },
  buttonText: { fontSize: 16, color: '#fff' },
});

const corners = [
  { ...line, top: 0, left: 0, borderTopWidth: 3, borderLeftWidth: 3, borderTopLeftRadius: 6 },
  { ...line, top: 0, right: 0, borderTopWidth: 3, borderRightWidth: 3, borderTopRightRadius: 6 },
  { ...line, bottom: 0, left: 0, borderBottomWidth: 3, borderLeftWidth: 3, borderBottomLeftRadius: 6 },
  { ...line, bottom: 0, right: 0, borderBottomWidth: 3, borderRightWidth: 3, borderBottomRightRadius: 6 },
];
