/** What draws each kind of component. A kind that isn't here is kept in the document and not drawn. */
import { ImageComponent } from './components/ImageComponent';
import { TextComponent } from './components/TextComponent';
import type { ComponentKind, Renderer } from './document/types';
import { ArtTextComponent } from './families/ArtTextComponent';

export const renderers: Partial<Record<ComponentKind, Renderer>> = {
  image: ImageComponent,
  text: TextComponent,
  'art-text': ArtTextComponent,
};
