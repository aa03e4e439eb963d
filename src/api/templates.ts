/** Templates that pictures are made from. */
import { at, type Bases } from './endpoint';
import type { SentenceRecord } from './sentences';

export const templatesEndpoints = ({ host }: Bases) => ({
  templates: {
    index: `${host}templates/groups`,
    search: `${host}templates`,
    info: at<{ templateId: number | string }, {
      template: { id: number; content: any; defaultSentence?: SentenceRecord };
    }>(`${host}templates/info`),
    favorites: `${host}templates/favorites`,
    addFavorite: `${host}templates/favorites/add`,
    removeFavorite: `${host}templates/favorites/remove`,
    updateLatest: `${host}templates/favorites/update-latest`,
    shapes: at<
      object,
      { list: { id: number; parameter: string; isStretching: number }[] }
    >(`${host}templates/shapes`),
  },
  uploadDevTemplate: at<{ templateId: number | string; template: string }, object>(`${host}templates/dev/upload`),
  getDevTemplate: `${host}templates/dev/get`,
});
