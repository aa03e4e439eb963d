import { Image, type ImageProps } from 'react-native';

/**
 * An `Image` whose tint colour can change. Safari keeps showing the first tint, so the view is replaced for each tint.
 */
export function TintedImage(props: ImageProps) {
  return <Image key={String(props.tintColor)} {...props} />;
}
