/** Endpoints for the templates that pictures are made from. */
import type { TemplateBody } from './catalogue';
import { at, type Bases, type Page } from './endpoint';
import type { SentenceRecord } from './sentences';

/** A template in a list. */
export interface TemplateRecord {
  id: number;
  name: string;
  image: string;
  /** The URL of the template's thumbnail. Lists skip templates without one. */
  imageThumb: string;
  width: number;
  height: number;
  tags?: string[];
  isFavorite?: boolean;
}

export interface WholeTemplate extends TemplateRecord {
  /** A document of the photo editor, or a template of the markup editor, which has `html`. */
  content: any;
  /** The sentence that the template initially contains. */
  defaultSentence?: SentenceRecord;
}

/** A section of the catalogue. */
export interface TemplateGroup {
  id: number;
  /** The title of the section, and the tag by which all its templates are found. */
  category: string;
  total?: number;
  /** The first templates of the section. */
  templates?: TemplateRecord[];
  /**
   * The type of a section without templates: "empty" and "empty-bottom" are rendered as a small gap, "design" isn't
   * rendered. Undefined for sections with templates.
   */
  type?: string;
}

interface TemplatePage {
  templates?: TemplateRecord[];
  category?: { display_name: string }[];
}

/** `poemMode`: true returns only templates of the markup editor, false only those of the photo editor. */
type Search = Page & { tag?: string; poemMode?: boolean };

type OfTemplate = { templateId: number | string };

export const templatesEndpoints = ({ host }: Bases) => ({
  templates: {
    index: at<Pick<Search, 'poemMode'>, { templates?: TemplateGroup[] }>(`${host}templates/groups`),
    /** Searches templates. For a page after the last one, servers may return an error with `noMoreData`. */
    search: at<Search & { template_ids?: number[] }, TemplatePage>(`${host}templates`),
    info: at<OfTemplate, { template: WholeTemplate }>(`${host}templates/info`),
    favorites: at<Search, TemplatePage>(`${host}templates/favorites`),
    addFavorite: at<OfTemplate, { message: string }>(`${host}templates/favorites/add`),
    removeFavorite: at<OfTemplate, { message: string }>(`${host}templates/favorites/remove`),
    updateLatest: `${host}templates/favorites/update-latest`,
    shapes: at<object, { list?: { id: number; parameter: string; isStretching: number }[] }>(`${host}templates/shapes`),
  },
  uploadDevTemplate: at<{ templateId: number | string; template: string }, object>(`${host}templates/dev/upload`),
  /** Returns the template that a developer is editing on a computer, for a preview in the markup editor. */
  getDevTemplate: at<object, { template?: { content?: TemplateBody } }>(`${host}templates/dev/get`),
});
