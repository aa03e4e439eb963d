import { Image } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Screen } from '@/theme/Screen';

interface Props {
  uri: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    imageTest: Props;
  }
}

/** Shows the picture at a URL, as wide as the screen. */
export default function ImageTest({ uri }: Props) {
  return (
    <BasePage>
      <Image source={{ uri }} style={{ width: Screen.width, height: Screen.width }} />
    </BasePage>
  );
}
