/**
 * The edits of the photo editor's document, as pure functions. Records that don't change are reused in the new
 * document: undo steps share them, and their views aren't rendered again.
 */

import { type CanvasRecord, type MaskLayer, newText, type PictureRecord, type Size } from '../../component';
import { withOwnIds } from '../../workbench/componentEdits';
import type { ImageRecord } from '../kinds/image/record';
import { isAlike } from './boxes';
import { changeProportions } from './canvasResize';
import { resizeComposition } from './composition';
import { canvasFor } from './photoDocument';
import { fitPhoto } from './photoLayouts';
import { readDocument } from './readDocument';
import { readValues } from './readValues';
import type { DocumentComponent, DraftDocument, PhotoDocument } from './types';

/** The component that shows the user's photo. */
export const defaultPicture = ({ components }: PhotoDocument) => components.find(isPhotoSlot);

/**
 * Converts the document to the form in which drafts and works store it. `defaultImage` is the photo that it was made
 * with.
 */
export function withDefaultImage(document: PhotoDocument): DraftDocument {
  const photo = defaultPicture(document);
  return { ...document, defaultImage: photo ? { uri: photo.data.uri, ...photo.viewbox } : {}, version: 'v2' };
}

type PhotoSlot = ImageRecord & { isDefault: true };

const isPhotoSlot = (component: DocumentComponent | null): component is PhotoSlot =>
  component?.type === 'image' && component.isDefault === true;

const changeComponents = (
  document: PhotoDocument,
  change: (component: DocumentComponent) => DocumentComponent,
): PhotoDocument => ({ ...document, components: document.components.map((each) => each && change(each)) });

/** Removes texts and bubbles that still show their placeholder. */
export function withoutUnwritten(document: PhotoDocument): PhotoDocument {
  const written = document.components.filter((component) => component?.data?.text !== newText);
  return written.length === document.components.length ? document : { ...document, components: written };
}

export interface CanvasChange {
  /** The new width of the canvas. Must be given together with `height`. */
  width?: number;
  height?: number;
  canvasId?: number;
  backgroundColor?: string;
}

/**
 * The canvas size from which other proportions are calculated. Small templates are doubled when they are opened, but
 * their `originWidth` isn't.
 */
export function firstSize({ width, height, originWidth = width, originHeight = height }: CanvasRecord): Size {
  const [size, first] = [
    { width, height },
    { width: originWidth, height: originHeight },
  ];
  return width > originWidth && isAlike(size, first) ? size : first;
}

export function changeCanvas(document: PhotoDocument, change: CanvasChange): PhotoDocument {
  const given = Object.fromEntries(Object.entries(change).filter(([, value]) => value));
  const { width, height } = { ...document, ...given };
  if (width === document.width && height === document.height) return { ...document, ...given };
  const resize = document.isDefaultTemplate ? changeProportions : resizeComposition;
  const first = firstSize(document);
  const known = { ...document, originWidth: first.width, originHeight: first.height };
  return { ...resize(known, { width, height }), ...given };
}

/** Sets the mask as the server lists it. Some servers return its numbers as strings. */
export const changeMask = (document: PhotoDocument, maskLayer: MaskLayer): PhotoDocument => ({
  ...document,
  maskLayer: readValues(maskLayer),
});

/**
 * Replaces the user's photo. A document without a template takes the size of the new photo, and everything on it is
 * scaled.
 */
export function changePhoto(document: PhotoDocument, picture: PictureRecord): PhotoDocument {
  const size = canvasFor(picture);
  const { viewbox } = defaultPicture(document) ?? {};
  const isResized = document.isDefaultTemplate && (size.width !== viewbox?.width || size.height !== viewbox.height);
  const changed = changeComponents(isResized ? fitPhoto(document, size) : document, (component) =>
    isPhotoSlot(component) ? { ...component, data: { ...component.data, uri: picture.uri }, viewbox: size } : component,
  );
  return isResized ? { ...changed, ...size, originWidth: size.width, originHeight: size.height, canvasId: 1 } : changed;
}

const withPicture = (component: ImageRecord, picture?: string): ImageRecord =>
  picture ? { ...component, data: { ...component.data, uri: picture } } : component;

/** Shows the avatar of the current user in another user's template. */
export const withAvatar = (document: PhotoDocument, avatar?: string): PhotoDocument =>
  changeComponents(document, (component) =>
    component.type === 'image' && component.subType === 'avatar' ? withPicture(component, avatar) : component,
  );

export interface TemplateChoice {
  /** Shows the template's own picture in place of the user's photo. */
  withItsPicture?: boolean;
  /** The avatar of the signed-in user. */
  avatar?: string;
}

/** Replaces the template and keeps the user's photo. */
export function applyTemplate(
  document: PhotoDocument,
  template: PhotoDocument,
  { withItsPicture, avatar }: TemplateChoice,
): PhotoDocument {
  const { pages: _, ...checked } = readDocument(template, document);
  const { uri, width, height } = checked.defaultImage ?? {};
  const photo = defaultPicture(document);

  const filled = changeComponents(checked, (component) => {
    if (!isPhotoSlot(component)) return component;
    if (withItsPicture)
      return width && height ? { ...withPicture(component, uri), viewbox: { width, height } } : component;
    return photo?.data.uri ? { ...withPicture(component, photo.data.uri), viewbox: photo.viewbox } : component;
  });
  const own = withItsPicture ? filled : withAvatar(filled, avatar);
  return { ...own, components: withOwnIds(own.components) };
}
