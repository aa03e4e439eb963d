import { Image, type ImageProps } from 'react-native';

/** A picture whose tint may change. Safari goes on showing the first one, so each tint is a view of its own. */
export function TintedImage(props: ImageProps) {
  return <Image key={String(props.tintColor)} {...props} />;
}
