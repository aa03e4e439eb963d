import { ActivityIndicator, View } from 'react-native';

import { Text } from '@/kit/Text';
import { StyleSheet } from '@/theme/StyleSheet';

import { MintingProgress } from './minting/MintingProgress';

interface Props {
  enableNFT: boolean;
  /** How much of the pictures has gone out, from 0 to 1. */
  sent: number;
}

/** Covers the form while its work is on the way. */
export function PostingOverlay({ enableNFT, sent }: Props) {
  return (
    <View style={styles.layer}>
      {enableNFT ? (
        <MintingProgress />
      ) : (
        <View style={styles.box}>
          <ActivityIndicator size="large" color="#fffffe" />
          <Text style={styles.text}>{sent < 1 ? `正在上传 ${Math.floor(sent * 100)}%` : '正在发布'}</Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 0,
    bottom: 0,
    alignItems: 'center',
    backgroundColor: '#00000099',
  },
  box: {
    width: 150,
    height: 150,
    marginTop: 180,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    backgroundColor: '#1c1d20',
  },
  text: { fontSize: 13, color: '#fffffe' },
});
