/**
 * Collects the templates of published pictures, for users who may reuse them. In these templates, the names "image0",
 * "image1", … replace the device's own pictures, which are uploaded separately.
 */
import type { ComponentDefinition } from '@/api/catalogue';
import { files } from '@/platform/files';
import { changePictures } from '@/templates/changePictures';
import type { MarkupDraft, PhotoDraft, PublishItem } from '@/templates/draftRecords';
import { forOthers } from '@/templates/forOthers';
import { isPackaged } from '@/templates/pictures';
import { deepCopy } from '@/templates/plainRecords';

type SentImage = Pick<PublishItem, 'uri' | 'width' | 'height'>;

export interface TemplateInfo {
  /** `imageIdx` is the index of the template's picture in the work. */
  templates: { imageIdx: number; template: object }[];
  images: SentImage[];
}

/**
 * Whether the URI refers to a file on the device. Pictures from the web and those bundled with the app aren't uploaded.
 */
const isOwnFile = (address?: string): address is string =>
  typeof address === 'string' &&
  address !== '' &&
  !isPackaged(address) &&
  (files.isLocal(address) || /^(\/|(ph|content|assets-library|blob):)/.test(address));

/** Adds a picture to the uploads and returns the name that replaces its URI in the template. */
type Send = (image: SentImage) => string;

/** Removes all remaining URIs of files on the device, because paths on the device must not be published. */
const withoutOwnFiles = <Template>(template: Template, names = new Map<string, string>()): Template =>
  changePictures(template, (address) => names.get(address) ?? (isOwnFile(address) ? '' : address));

function documentToSend(document: PhotoDraft, send: Send): PhotoDraft {
  const names = new Map<string, string>();
  const components = document.components.map((component) => {
    const { type, data, viewbox } = component;
    if (type !== 'image' || !viewbox || !isOwnFile(data.uri)) return component;
    const { width, height } = viewbox;
    const uri = send({ uri: data.uri, width, height });
    names.set(data.uri, uri);
    return { ...component, data: { ...data, uri } };
  });
  // `names` also contains the photo that the document was started with.
  return withoutOwnFiles({ ...document, components }, names);
}

function draftToSend(draft: MarkupDraft, send: Send): MarkupDraft {
  const sent = deepCopy(draft);
  const names = new Map<string, string>();
  function sendOnce(address: string): string {
    const name = names.get(address) ?? send({ uri: address });
    names.set(address, name);
    return name;
  }
  const change = ({ data }: ComponentDefinition) => {
    const picture = data?.componentImage;
    if (isOwnFile(picture?.default)) picture!.default = sendOnce(picture!.default);
  };
  Object.values(sent.template.components ?? {}).forEach(change);
  [...sent.elements, ...sent.predefinedElements].forEach(change);
  const { defaultImage } = sent.template;
  if (defaultImage && isOwnFile(defaultImage.uri)) {
    sent.template.defaultImage = { ...defaultImage, uri: sendOnce(defaultImage.uri) };
  }
  return withoutOwnFiles(sent);
}

export function getTemplateInfo(items: PublishItem[]): TemplateInfo {
  const info: TemplateInfo = { templates: [], images: [] };
  const send: Send = (image) => `image${info.images.push(image) - 1}`;
  items.forEach(({ type, template: draft }, imageIdx) => {
    if (type !== 'works-photo' || !draft) return;
    const template = forOthers(draft);
    const sent = template.version === 'v2' ? documentToSend(template, send) : draftToSend(template, send);
    info.templates.push({ imageIdx, template: sent });
  });
  return info;
}
