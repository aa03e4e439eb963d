import type { SentenceRecord } from '@/api/sentences';

/** A line of a poem or another text, to be written on a picture. */
export class Sentence {
  readonly content?: string;
  readonly author?: string;
  readonly source?: string;
  /** The tags of the sentence, separated by commas. */
  readonly tags?: string;
  readonly country?: string;

  constructor(readonly sentence?: SentenceRecord) {
    this.content = sentence?.content;
    this.author = sentence?.author;
    this.source = sentence?.source;
    this.tags = sentence?.tags?.toString();
    this.country = sentence?.country;
  }

  getContent() {
    return this.content;
  }

  getAuthorSource() {
    return this.author && this.source ? `${this.author} - ${this.source}` : this.author || this.source;
  }

  /** Returns the tags as an array, or undefined if the sentence has none. */
  getTags(): string[] | undefined {
    if (!this.tags) return undefined;
    return this.tags
      .split(',')
      .map((tag) => tag.trim())
      .filter(Boolean);
  }
}
