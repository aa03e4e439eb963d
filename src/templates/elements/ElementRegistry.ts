import type { ComponentDefinition } from '@/api/catalogue';

import { deepFreeze } from '../plainRecords';
import { Image, Rectangle } from './boxes';
import { Date1, Date2, Date3, Date4 } from './dates';
import { Dialogues } from './dialogues';
import { Date5, Date6, Date7, Date8 } from './framedDates';
import { ArtText1, Chunjie1, EnglishSignature1 } from './lettering';
import { Avatar, Location, Logo, QR, Sticker } from './personal';
import { Sentence } from './sentence';
import { Basics, Line, Snows } from './shapes';
import { Text, VerticalText } from './texts';
import { Watermark } from './watermark';
import { Yinzhangs } from './yinzhangs';

/**
 * The definitions of the elements that are bundled with the app. They are shared and frozen: copy a definition before
 * changing it.
 */
export const ElementRegistry: Record<string, ComponentDefinition | undefined> = deepFreeze({
  Date1,
  Date2,
  Date3,
  Date4,
  Date5,
  Date6,
  Date7,
  Date8,
  Location,
  QR,
  Logo,
  Sticker,
  Text,
  VerticalText,
  Image,
  Rectangle,
  Watermark,
  Chunjie1,
  Dialogues,
  Basics,
  Snows,
  Yinzhangs,
  Avatar,
  Line,
  Sentence,
  ArtText1,
  EnglishSignature1,
});
