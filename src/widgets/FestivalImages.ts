/** The pictures that decorate the app during the Spring Festival. */
import type { ImageSourcePropType } from 'react-native';

import Comment from '~assets/images/festival/comment.png';
import Refreshing_2021 from '~assets/images/festival/refreshing_2021.png';
import SpringCreate from '~assets/images/festival/spring_create.png';
import SpringIndexOff from '~assets/images/festival/spring_index_off.png';
import SpringIndexOn from '~assets/images/festival/spring_index_on.png';
import SpringMessageOff from '~assets/images/festival/spring_message_off.png';
import SpringMessageOn from '~assets/images/festival/spring_message_on.png';
import SpringMyOff from '~assets/images/festival/spring_my_off.png';
import SpringMyOn from '~assets/images/festival/spring_my_on.png';
import SpringTemplateOff from '~assets/images/festival/spring_template_off.png';
import SpringTemplateOn from '~assets/images/festival/spring_template_on.png';
import Vertical_text from '~assets/images/festival/vertical_text.png';

/**
 * The `satisfies` check makes sure that each value is an image source but keeps the exact keys, so
 * a misspelled picture name is a compile error. A plain `Record<string, ImageSourcePropType>`
 * annotation would accept any name. The keys come from the import names through shorthand, so
 * renaming an import also renames the key that callers use.
 */
export const FestivalImages = {
  SpringIndexOn,
  SpringIndexOff,
  SpringTemplateOn,
  SpringTemplateOff,
  SpringMessageOn,
  SpringMessageOff,
  SpringMyOn,
  SpringMyOff,
  SpringCreate,
  Comment,
  Vertical_text,
  Refreshing_2021,
} satisfies Record<string, ImageSourcePropType>;
