/** What draws each kind of component. A kind that isn't here is kept in the document and not drawn. */
import { ImageComponent } from './image/ImageComponent';
import { TextComponent } from './text/TextComponent';
import type { ComponentKind, Renderer } from '../document/types';
import { ArtTextComponent } from './artText/ArtTextComponent';

export const renderers: Partial<Record<ComponentKind, Renderer>> = {
  image: ImageComponent,
  text: TextComponent,
  'art-text': ArtTextComponent,
};
