export interface CloseUpProps {
  uri: string;
  /** The width of the picture that the close-up covers, in points. */
  width: number;
}
