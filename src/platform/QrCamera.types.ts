export interface QrCameraProps {
  /** Called for every frame in which a code is recognised, so repeatedly for the same code. */
  onRead: (text: string) => void;
  /** Called if there is no camera or the user has denied access to it. */
  onFail: () => void;
}
