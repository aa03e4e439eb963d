/** Endpoints for verses and quotations, and for recognising the subject of a photo. */
import { at, type Bases, type Page } from './endpoint';

export interface SentenceRecord {
  /** The id of the sentence in the library, or among the user's own sentences. */
  id?: number;
  content?: string;
  author?: string;
  source?: string;
  /** The tags of the sentence, as an array or as a string with commas. */
  tags?: string | string[];
  country?: string;
  isFavorite?: boolean;
  /** The time at which the user saved the sentence, in Unix seconds. Only the user's own sentences have this field. */
  create_at?: number;
  /** The heading above a featured sentence. */
  subject?: string;
  /** The author's name to write on pictures, if `author` of a featured sentence has a longer text. */
  rawAuthor?: string;
  /** "empty" marks a blank row in a list of sentences. */
  type?: string;
}

export type ListedSentence = SentenceRecord & { id: number };

/**
 * A subject that was recognised in a photo, or that a sentence is about, and the confidence in percent. Sentences about
 * a subject with a confidence of 0 come last.
 */
export interface SentenceTag {
  tag_name: string;
  tag_confidence: number;
}

export interface SentenceCategory {
  /**
   * The id of the category. 0 is the category of the most popular sentences; the server's own categories start at 1.
   */
  id: number;
  display_name: string;
  /** The tags of the category's sentences, separated by commas. */
  name?: string;
}

interface SentenceSearch extends Page {
  tags?: SentenceTag[];
  keyword?: string;
  /** Whether the response contains only verses and no prose. */
  poemMode?: boolean;
}

export interface SentencePage {
  sentences?: ListedSentence[];
  /** The sentence of the day. Only returned with the list of all sentences. */
  headlines?: ListedSentence[];
  /** All categories of sentences. */
  hotTags?: SentenceCategory[];
}

interface OwnSentence {
  content: string;
  source: string;
}

export const sentencesEndpoints = ({ host }: Bases) => ({
  identify: at<{ imageData: string }, { tags?: SentenceTag[] }>(`${host}identify`),
  sentences: at<SentenceSearch, SentencePage>(`${host}sentences`),
  featureSentences: at<object, { list?: SentenceRecord[]; taboos?: unknown[] }>(`${host}sentences/features`),
  favoriteSentences: at<SentenceSearch, SentencePage>(`${host}sentences/favorites`),
  addFavoriteSentence: at<{ word_id: number }, object>(`${host}sentences/favorites/add`),
  removeFavoriteSentence: at<{ word_id: number }, object>(`${host}sentences/favorites/remove`),
  users: {
    words: at<SentenceSearch, SentencePage>(`${host}users/words`),
    /** Created by `sendOnce`. If a sentence with the same id arrives again, the service doesn't add another one. */
    createWords: at<OwnSentence & { sendId: string }, object>(`${host}users/words/create`),
    editWords: at<OwnSentence & { words_id: number }, object>(`${host}users/words/edit`),
    deleteWords: at<{ words_id: number }, object>(`${host}users/words/delete`),
  },
});
