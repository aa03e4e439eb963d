/**
 * What published pictures were made of, for those who may use it again. A template leaves the phone with
 * the names "image0", "image1" … in place of the phone's own pictures, which are sent beside it.
 */
import type { PhotoDocument } from '@/editor/photo/document/types';
import { quietLandscape } from '@/models/pickedPictures';
import { files } from '@/platform/files';
import type { UploadItem } from '@/services/uploads';
import { changePictures } from '@/templates/changePictures';
import { isPackaged } from '@/templates/pictures';
import { deepCopy } from '@/templates/plainRecords';
import type { ComponentDefinition, LegacyDraft, WorkingDraft } from '@/templates/records';
import { TemplateData } from '@/templates/TemplateData';

type SentImage = Partial<UploadItem> & Pick<UploadItem, 'uri'>;

/** A picture to publish: one of the album, or one that an editor has made, with what it was made of. */
export interface PublishItem extends SentImage {
  type?: string;
  template?: WorkingDraft;
  description?: string;
}

export interface TemplateInfo {
  /** By the places of their pictures in the work. */
  templates: { imageIdx: number; template: object }[];
  images: SentImage[];
}

/** Pictures of the web and of the app itself stay where they are. */
const isOwnFile = (address?: string): address is string =>
  !!address && !isPackaged(address) && (files.isLocal(address) || /^(\/|(ph|content|assets-library|blob):)/.test(address));

/** Puts a picture aside for sending and answers the name that it goes by. */
type Send = (image: SentImage) => string;

/** What isn't sent leaves no trace: an address on this phone is nobody else's business. */
const withoutOwnFiles = <Template>(template: Template, names = new Map<string, string>()): Template =>
  changePictures(template, (address) => names.get(address) ?? (isOwnFile(address) ? '' : address));

function documentToSend(document: PhotoDocument, send: Send): PhotoDocument {
  const names = new Map<string, string>();
  const components = document.components.map((component) => {
    const { type, data, viewbox } = component;
    if (type !== 'image' || !viewbox || !isOwnFile(data.uri)) return component;
    const { width, height } = viewbox;
    const uri = send({ uri: data.uri, width, height });
    names.set(data.uri, uri);
    return { ...component, data: { ...data, uri } };
  });
  // The photo that the document was made with is one of them.
  return withoutOwnFiles({ ...document, components }, names);
}

/** The markup template editor's. It works with smaller copies of pictures, and these are what is sent. */
function draftToSend(draft: LegacyDraft, send: Send): LegacyDraft {
  const sent = deepCopy(draft);
  const sendCopy = (address: string) => {
    const copy = TemplateData.componentImages[address];
    return copy && send({ uri: copy.uri });
  };
  const change = ({ data }: ComponentDefinition) => {
    const picture = data?.componentImage;
    if (isOwnFile(picture?.default)) picture!.default = sendCopy(picture!.default) ?? quietLandscape.uri;
  };
  Object.values(sent.template.components ?? {}).forEach(change);
  [...sent.elements, ...sent.predefinedElements].forEach(change);
  const { defaultImage } = sent.template;
  if (defaultImage && isOwnFile(defaultImage.uri)) {
    const uri = sendCopy(defaultImage.uri);
    sent.template.defaultImage = uri ? { ...defaultImage, uri } : quietLandscape;
  }
  return withoutOwnFiles(sent);
}

export function getTemplateInfo(items: PublishItem[]): TemplateInfo {
  const info: TemplateInfo = { templates: [], images: [] };
  const send: Send = (image) => `image${info.images.push(image) - 1}`;
  items.forEach(({ type, template }, imageIdx) => {
    if (type !== 'works-photo' || !template) return;
    const sent = template.version === 'v2' ? documentToSend(template, send) : draftToSend(template, send);
    info.templates.push({ imageIdx, template: sent });
  });
  return info;
}
