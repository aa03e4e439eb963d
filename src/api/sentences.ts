/** Verses and quotes, and what a picture shows. */
import { at, type Bases, type Page } from './endpoint';

export interface SentenceRecord {
  /** Of the library, or among the person's own. */
  id?: number;
  content?: string;
  author?: string;
  source?: string;
  /** A list, or words separated by commas. */
  tags?: string | string[];
  country?: string;
  isFavorite?: boolean;
  /** Of one's own, in Unix seconds. */
  create_at?: number;
  /** What stands over a headline. */
  subject?: string;
  /** A headline's author as it is written on pictures, where the shown one says more. */
  rawAuthor?: string;
  /** "empty": room between rows. */
  type?: string;
}

export type ListedSentence = SentenceRecord & { id: number };

/** What a picture shows or a sentence is about, and how sure that is, in percent. */
export interface SentenceTag {
  tag_name: string;
  tag_confidence: number;
}

export interface SentenceCategory {
  /** 0 is what most people like; the others are the server's, from 1. */
  id: number;
  display_name: string;
  /** The tags of its sentences, separated by commas. */
  name?: string;
}

interface SentenceSearch extends Page {
  tags?: SentenceTag[];
  keyword?: string;
  /** Verses alone, without prose. */
  poemMode?: boolean;
}

export interface SentencePage {
  sentences?: ListedSentence[];
  /** One for the day, where everything is listed. */
  headlines?: ListedSentence[];
  /** The categories. */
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
    /** `sendId` names the request: sent again it doesn't make a second one. */
    createWords: at<OwnSentence & { sendId: string }, object>(`${host}users/words/create`),
    editWords: at<OwnSentence & { words_id: number }, object>(`${host}users/words/edit`),
    deleteWords: at<{ words_id: number }, object>(`${host}users/words/delete`),
  },
});
