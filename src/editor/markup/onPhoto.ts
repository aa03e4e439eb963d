/**
 * Colours text that a template places directly on the photo: black or white, whichever contrasts with the photo there.
 */
import { lightestGround, shadeUnder } from '../layout/shades';
import type { MarkupDocument, PlacedComponent } from './document';
import { isSignature } from './elements';
import type { Moment } from './moment';
import { isDefaultTemplate, isWhole, scaleOf } from './size';

/**
 * Returns the area of the photo that a component's text covers. The default template shows only a photo, with the verse
 * in the lower left corner and the signature in the lower right one.
 */
function placeOnPhoto(component: PlacedComponent, document: MarkupDocument) {
  const { definition, name } = component;
  const { width, height } = document.template.viewbox!;
  const units = (points: number) => points / scaleOf(document);
  if (isDefaultTemplate(document) && definition.isDefault)
    return { x: units(10), y: height - units(65), width: units(150), height: units(55) };
  if (isDefaultTemplate(document) && isSignature(name))
    return { x: width - units(75), y: height - units(35), width: units(55), height: units(20) };
  return definition.data?.color?.onPhoto;
}

/**
 * Whether a colour is black or white. Any other colour must have been chosen by the user. Drafts from other versions of
 * the app don't mark chosen colours, so there is no other way to recognise them.
 */
const isPlain = (color: unknown) => /^#(fff|000|f{6}|0{6})(..)?$/i.test(String(color));

/** Returns undefined for text that isn't on the photo, and until the photo's brightness is known. */
export function colorOnPhoto(
  component: PlacedComponent,
  document: MarkupDocument,
  { shades }: Moment,
): string | undefined {
  const { template, picture } = document;
  const { viewbox, originViewbox: photo = viewbox } = template;
  if (!isWhole(viewbox) || !picture || shades?.uri !== picture.uri) return undefined;
  const box = isPlain(component.definition.data?.color?.default) && placeOnPhoto(component, document);
  if (!box) return undefined;
  const { x, y } = component.offset;
  // If the user has enlarged the canvas, the photo is in its centre.
  const ground = { x: (viewbox.width - photo!.width) / 2, y: (viewbox.height - photo!.height) / 2, ...photo! };
  const { width = photo!.width, height = photo!.height } = picture;
  const under = shadeUnder({ ...box, x: box.x + x, y: box.y + y }, shades.grid, ground, { width, height });
  return under > lightestGround ? '#000000' : '#ffffff';
}
