import { deepFreeze } from '@/templates/plainRecords';

import type { TemplateDocument } from './types';

/** What a bare photo starts from. Its one component is the photo, which also gives the canvas its size. */
export const DefaultTemplate: TemplateDocument = deepFreeze({
  name: 'default-template',
  width: 750,
  height: 1334,
  isDefaultTemplate: true,
  backgroundColor: '#fff',
  components: [
    {
      id: 'image',
      type: 'image',
      name: 'image',
      data: { uri: '{defaultImage.uri}' },
      isDefault: true,
      draggable: true,
      position: { x: 0, y: 0 },
      rotate: 0,
      containerStyle: {},
      shadowStyle: {},
    },
  ],
} as unknown as TemplateDocument);
