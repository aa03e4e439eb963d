import type { ComponentDefinition } from '@/api/catalogue';
import type { OwnPicture } from '@/api/ownPictures';

/** A copy that shows something else; entries that the element doesn't have are left out. */
export function fillElement(element: ComponentDefinition, values: Record<string, unknown>): ComponentDefinition {
  const data = Object.entries(element.data ?? {}).map(([name, field]) => [
    name,
    name in values ? { ...field, default: values[name] } : field,
  ]);
  return { ...element, data: Object.fromEntries(data) };
}

/** By data entry, what elements for a code, a logo or a sticker show of one. */
export const ownPictureValues = ({ url, subject }: OwnPicture) => ({
  userQR: url,
  qrText: subject ?? '',
  userLogo: url,
  userSticker: url,
});
