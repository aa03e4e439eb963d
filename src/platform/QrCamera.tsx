import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';

import type { QrCameraProps } from './QrCamera.types';

/** What the camera sees, over all of its place. It reads the codes in it. */
export function QrCamera({ onRead, onFail }: QrCameraProps) {
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onRead(data)}
      onMountError={onFail}
    />
  );
}
