import type { ComponentDefinition } from '@/api/catalogue';
import type { OwnPicture } from '@/api/ownPictures';

/**
 * Returns a copy of an element with other default values, such as another picture. Values that the element has no field
 * for are ignored.
 */
export function fillElement(element: ComponentDefinition, values: Record<string, unknown>): ComponentDefinition {
  const data = Object.entries(element.data ?? {}).map(([name, field]) => [
    name,
    name in values ? { ...field, default: values[name] } : field,
  ]);
  return { ...element, data: Object.fromEntries(data) };
}

/**
 * Returns the values with which an element shows one of the user's own pictures. The keys are the field names of QR
 * code, logo and sticker elements.
 */
export const ownPictureValues = ({ url, subject }: OwnPicture) => ({
  userQR: url,
  qrText: subject ?? '',
  userLogo: url,
  userSticker: url,
});
