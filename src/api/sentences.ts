/** Verses and quotes, and what a picture shows. */
import { at, type Bases, type Page } from './endpoint';

export interface SentenceRecord {
  id?: number;
  content?: string;
  author?: string;
  source?: string;
  /** Separated by commas. */
  tags?: string;
  country?: string;
}

/** What a picture shows or a sentence is about, and how sure that is, in percent. */
export interface SentenceTag {
  tag_name: string;
  tag_confidence: number;
}

export const sentencesEndpoints = ({ host }: Bases) => ({
  identify: at<{ imageData: string }, { tags: SentenceTag[] }>(`${host}identify`),
  sentences: at<Page & { tags?: SentenceTag[]; keyword?: string }, { sentences: SentenceRecord[] }>(`${host}sentences`),
  featureSentences: at<object, { list: SentenceRecord[]; taboos: unknown[] }>(`${host}sentences/features`),
  favoriteSentences: `${host}sentences/favorites`,
  addFavoriteSentence: `${host}sentences/favorites/add`,
  removeFavoriteSentence: `${host}sentences/favorites/remove`,
  users: {
    createWords: `${host}users/words/create`,
    deleteWords: `${host}users/words/delete`,
    editWords: `${host}users/words/edit`,
    words: `${host}users/words`,
  },
});
