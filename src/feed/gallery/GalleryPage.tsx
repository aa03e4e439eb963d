import { useState } from 'react';

import { RefreshableView } from '@/widgets/RefreshableView';

import { PictureStrip } from './PictureStrip';
import { type GalleryPicture, sections } from './sections';

const rows = sections.map((section) => ({ key: section.title, section }));

/** Pictures to use and to enjoy, a strip for each kind. A strip loads when it comes near, and once. */
export default function GalleryPage({ isFocused }: { isFocused: boolean }) {
  const [loaded] = useState(() => new Map<string, GalleryPicture[]>());
  const [isOpen, setOpen] = useState(isFocused);
  if (isFocused && !isOpen) setOpen(true);
  if (!isOpen) return null;
  return (
    <RefreshableView
      data={rows}
      renderItem={({ item }) => <PictureStrip section={item.section} loaded={loaded} />}
      footerHeight={30}
    />
  );
}
