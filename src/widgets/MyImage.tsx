import { useEffect, useState } from 'react';
import {
  ActivityIndicator,
  type ImageErrorEvent,
  type ImageProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { network } from '@/platform/network';
import { PlainImage } from '@/platform/PlainImage';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';

interface Props extends Pick<ImageProps, 'resizeMode' | 'resizeMethod'> {
  source: { uri?: string };
  /** The address of a smaller copy that is visible until the picture has loaded. */
  placeholder?: string;
  /** The style of the box that contains the picture. */
  style?: StyleProp<ViewStyle>;
  onError?: (failure: ImageErrorEvent) => void;
  /** Shows an error message when the picture fails to load. A tap on the message retries. */
  showReloadOnError?: boolean;
}

/** A picture with a loading indicator. */
export function MyImage(props: Props) {
  // The key resets the loading state when the address changes.
  return <LoadingImage key={props.source.uri} {...props} />;
}

type Status = 'loading' | 'loaded' | 'failed' | 'offline';

/**
 * After this many failed retries, the message says that the picture may have been deleted, because the network is
 * unlikely to be the cause.
 */
const ENOUGH_RELOADS = 3;

function LoadingImage({ source, placeholder, style, resizeMode, resizeMethod, onError, showReloadOnError }: Props) {
  const firstStatus = source.uri ? 'loading' : 'failed';
  const [status, setStatus] = useState<Status>(firstStatus);
  const [reloads, setReloads] = useState(0);

  async function reload() {
    if (!(await network.isConnected().catch(() => false))) {
      setStatus('offline');
      return;
    }
    setReloads(reloads + 1);
    setStatus(firstStatus);
  }

  const hasFailed = status === 'failed' || status === 'offline';
  return (
    <View style={[styles.box, style]}>
      {placeholder && <Placeholder uri={placeholder} hasFailed={hasFailed} isCovered={status === 'loaded'} />}
      {source.uri && (
        <RetriedImage
          // A new image requests the picture immediately, and not only after the delay of `RetriedImage`.
          key={reloads}
          source={{ uri: source.uri }}
          resizeMode={resizeMode}
          resizeMethod={resizeMethod}
          fadeDuration={60}
          style={StyleSheet.absoluteFill}
          onLoad={() => setStatus('loaded')}
          onError={(failure) => {
            setStatus('failed');
            onError?.(failure);
          }}
        />
      )}
      {status === 'loading' && (
        <View style={styles.layer} pointerEvents="none">
          <ActivityIndicator size="small" color={Colors.grey} />
        </View>
      )}
      {hasFailed && showReloadOnError && (
        <Touchable style={styles.layer} onPress={() => void reload()}>
          <Text style={styles.text}>{failureText(status, reloads)}</Text>
          <Icons.Ionicons name="ios-refresh-outline" size={30} color="#ccc" style={styles.icon} />
        </Touchable>
      )}
    </View>
  );
}

interface PlaceholderProps {
  uri: string;
  hasFailed: boolean;
  isCovered: boolean;
}

/** The copy behind a picture. It is removed later, because it would show through a transparent picture. */
function Placeholder({ uri, hasFailed, isCovered }: PlaceholderProps) {
  const [isNeeded, setNeeded] = useState(true);
  useEffect(() => {
    if (!isCovered) return undefined;
    // Phones fade the picture in, and browsers draw it only a moment after it has loaded.
    const timer = setTimeout(() => setNeeded(false), 500);
    return () => clearTimeout(timer);
  }, [isCovered]);
  if (!isNeeded) return null;
  return (
    <PlainImage
      source={{ uri }}
      // The error message in front of the copy must be readable.
      style={[StyleSheet.absoluteFill, hasFailed && styles.faint]}
    />
  );
}

function failureText(status: Status, reloads: number): string {
  if (status === 'offline') return '图片加载错误\n请检查网络连接';
  return reloads < ENOUGH_RELOADS ? '图片加载错误' : '图片加载错误\n该图片可能已被删除';
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  faint: { opacity: 0.3 },
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 14, lineHeight: 22, textAlign: 'center', color: '#ccc' },
  icon: { marginTop: 20 },
});
