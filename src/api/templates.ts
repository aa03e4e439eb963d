/** Templates that pictures are made from. */
import type { TemplateBody } from './catalogue';
import { at, type Bases, type Page } from './endpoint';
import type { SentenceRecord } from './sentences';

/** A template in a list. */
export interface TemplateRecord {
  id: number;
  name: string;
  image: string;
  /** Lists pass over a template without one. */
  imageThumb: string;
  width: number;
  height: number;
  tags?: string[];
  isFavorite?: boolean;
}

export interface WholeTemplate extends TemplateRecord {
  /** A document of the photo editor, or a template of the markup editor: that one has `html`. */
  content: any;
  /** Offered first when the template opens. */
  defaultSentence?: SentenceRecord;
}

/** A section of the catalogue. */
export interface TemplateGroup {
  id: number;
  /** Its title, and the tag under which all of it is found. */
  category: string;
  total?: number;
  /** The first of them. */
  templates?: TemplateRecord[];
  /** Absent for templates; "empty" and "empty-bottom" are a little space, "design" is nothing. */
  type?: string;
}

interface TemplatePage {
  templates?: TemplateRecord[];
  category?: { display_name: string }[];
}

/** `poemMode`: only those of the markup editor; false: only those of the photo editor. */
type Search = Page & { tag?: string; poemMode?: boolean };

type OfTemplate = { templateId: number | string };

export const templatesEndpoints = ({ host }: Bases) => ({
  templates: {
    index: at<Pick<Search, 'poemMode'>, { templates?: TemplateGroup[] }>(`${host}templates/groups`),
    /** May refuse a page after the last one with `noMoreData`. */
    search: at<Search & { template_ids?: number[] }, TemplatePage>(`${host}templates`),
    info: at<OfTemplate, { template: WholeTemplate }>(`${host}templates/info`),
    favorites: at<Search, TemplatePage>(`${host}templates/favorites`),
    addFavorite: at<OfTemplate, { message: string }>(`${host}templates/favorites/add`),
    removeFavorite: at<OfTemplate, { message: string }>(`${host}templates/favorites/remove`),
    updateLatest: `${host}templates/favorites/update-latest`,
    shapes: at<object, { list?: { id: number; parameter: string; isStretching: number }[] }>(`${host}templates/shapes`),
  },
  uploadDevTemplate: at<{ templateId: number | string; template: string }, object>(`${host}templates/dev/upload`),
  /** The one that the developer is working on at a computer, for the markup editor. */
  getDevTemplate: at<object, { template?: { content?: TemplateBody } }>(`${host}templates/dev/get`),
});
