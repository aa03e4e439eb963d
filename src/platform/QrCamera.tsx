import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';

import type { QrCameraProps } from './QrCamera.types';

/** Fills its container with the camera's live image and reports the QR codes in it. */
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
