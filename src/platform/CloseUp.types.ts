export interface CloseUpProps {
  uri: string;
  /** In points, of the picture that it lies on. */
  width: number;
}
