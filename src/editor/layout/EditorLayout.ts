/** The room that the photo editor's screens share out, in points. */
import { Screen } from '@/theme/Screen';

export const EditorLayout = {
  get toolbarHeight() {
    return 70 + (Screen.isIPhoneX ? 20 : 0);
  },
  /** The largest picture that fits between the navigation bar and the tools. */
  get mainMaxWidth() {
    return Screen.width - 30;
  },
  get mainMaxHeight() {
    return Screen.height - Screen.navBarHeight - (Screen.isIPhoneX ? 30 : 0) - 110;
  },
};
