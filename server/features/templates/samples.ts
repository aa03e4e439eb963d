/** Templates that every installation has. Lengths are pixels of the finished picture. */
import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';
import type { ArtTextStyle } from '@/editor/photo/kinds/artText/record';
import { quietLandscape } from '@/models/pickedPictures';

/** The user's photo takes the landscape's place. */
const photo = (x: number, y: number, width: number, height: number): DocumentComponent => ({
  id: 'image',
  type: 'image',
  name: 'image',
  isDefault: true,
  draggable: false,
  data: { uri: quietLandscape.uri, resizeMode: 'cover' },
  viewbox: { width: quietLandscape.width, height: quietLandscape.height },
  position: { x, y },
  style: { width, height },
  containerStyle: {},
  shadowStyle: {},
  rotate: 0,
});

const words = (id: string, text: string, x: number, y: number, style: ArtTextStyle): DocumentComponent => ({
  id,
  type: 'art-text',
  name: 'art-text',
  data: { text },
  position: { x, y },
  style: { color: '#23262b', textAlign: 'left', ...style },
  containerStyle: {},
  rotate: 0,
});

const page = (name: string, width: number, height: number, components: DocumentComponent[]): PhotoDocument => ({
  name,
  version: 'v2',
  width,
  height,
  originWidth: width,
  originHeight: height,
  backgroundColor: '#f7f3ea',
  defaultImage: quietLandscape,
  components,
});

export const sampleTemplates: PhotoDocument[] = [
  page('留白', 1080, 1440, [
    photo(80, 80, 920, 1040),
    words('words', '山川异域，风月同天', 70, 1180, { fontSize: 60 }),
    words('date', '{moment(YYYY.MM.DD)}', 74, 1290, { fontSize: 30, color: '#8a7f6d' }),
  ]),
  page('明信片', 1440, 1080, [
    photo(60, 60, 1000, 960),
    words('words', '海内存知己\n天涯若比邻', 1130, 150, { fontSize: 64, textAlign: 'vertical-right' }),
  ]),
];
