/** The rows of a feed: works by their ids, and between them what the service wants to be seen. */
import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';
import { worksRow } from '@/works/card/tileLayout';
import type { WorksRow } from '@/works/card/WorksGridItem';

/** Where a banner or a promotion leads. */
export interface Target {
  type: string;
  url?: string;
  subject?: string;
  /** Header pictures of the opened page, for plain screens and for those with a notch. */
  image1?: string;
  image2?: string;
  hide_nav_bar?: boolean | 0 | 1 | '0' | '1';
  /** JSON, for the screens of the app. */
  params?: string;
}

export interface BannerEntry extends Target {
  image: string;
}

export interface EventTag {
  id?: number;
  name: string;
  display_name: string;
}

interface InsertedRow {
  id: number | string;
  key?: string;
  height?: number;
  itemFullSpan?: boolean;
}

interface BannerRow extends InsertedRow {
  type: 'banner';
  banners?: BannerEntry[];
}

interface EventTagsRow extends InsertedRow {
  type: 'event-tags';
  eventTags?: EventTag[];
}

/** A post about an event, with pictures and echoes as a work has them. */
export interface EventRow extends Omit<WorksRecord, 'id' | 'type' | 'user'>, InsertedRow {
  id: number;
  type: 'event';
  /** Stands above the post: a heading, and a line in place of the author's introduction. */
  user?: Partial<UserRecord> & { avatar: string; subject: string };
  'open-type'?: string;
  url?: string;
}

interface Cover {
  source: string;
  width: number;
  height: number;
}

/** A group of ways on, shown over a cover. */
export interface FlowChip {
  tag_type: string;
  title: string;
  tags: string;
  parameter?: string;
}

/** A cover that leads somewhere in the app. */
export interface FlowRow extends InsertedRow {
  type: 'works' | 'templates' | 'works-features' | 'topics' | 'webview' | 'app-page' | 'photos';
  images?: { row?: Cover; grid?: Cover };
  title?: string;
  tags?: string;
  parameter?: string;
  url?: string;
  showNavBar?: boolean;
  describe?: string;
  headImage?: string;
  headImageNotch?: string;
  tagsGroup?: FlowChip[];
}

export interface AdRow extends InsertedRow {
  type: 'ad';
}

export type FeedItem = BannerRow | EventTagsRow | EventRow | FlowRow | AdRow;
export type FeedRow = WorksRow | FeedItem;

export const isItem = (row: FeedRow): row is FeedItem => 'type' in row;

/** What a feed's page holds: works, which have no type, and other rows. */
export type SentRow = WorksRecord | FeedItem;

/** Keeps the works where every view reads them, and answers the rows that name them. */
export function takeRows(sent: SentRow[], withFollow = false): FeedRow[] {
  return sent.map((row) => {
    if (!row.type) return worksRow(row as WorksRecord, withFollow);
    const item = row as FeedItem;
    if (item.type === 'event') Works.setWorksList(worksOf(item));
    return { ...item, itemFullSpan: true };
  });
}

/** A post is liked, shared and commented on as the work that it is. */
function worksOf({ type: _type, user, images = [], ...row }: EventRow): WorksRecord {
  const { subject = '', introduction: _line, ...person } = user ?? {};
  const author = { avatar: '', user_id: 0, username: subject, ...person };
  const pictures = images.map((picture) => ({ ...picture, image: picture.image ?? picture.mediumThumb }));
  return { ...row, user: author, images: pictures, public: true };
}
