export interface QrCameraProps {
  /** Called for every look at a code, so often for the same one. */
  onRead: (text: string) => void;
  /** There is no camera, or the user keeps it to themself. */
  onFail: () => void;
}
