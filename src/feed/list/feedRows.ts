/**
 * The rows of a feed: works, identified by their ids, and the entries that the service inserts between them, such as
 * banners.
 */
import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { Works } from '@/models/Works';
import { showsWorkBy } from '@/models/worksCache';
import { worksRow } from '@/works/card/tileLayout';
import type { WorksRow } from '@/works/card/WorksGridItem';

/** The screen or web page that a banner or a promotion opens. */
export interface Target {
  type: string;
  url?: string;
  subject?: string;
  /** Header pictures for the opened page: `image1` for screens without a notch, `image2` for those with one. */
  image1?: string;
  image2?: string;
  hide_nav_bar?: boolean | 0 | 1 | '0' | '1';
  /** The parameters of the opened screen, as JSON. */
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

/** A post about an event. Like a work, it has pictures, likes and comments. */
export interface EventRow extends Omit<WorksRecord, 'id' | 'type' | 'user'>, InsertedRow {
  id: number;
  type: 'event';
  /** The header above the post: `subject` is its heading, and `introduction` the line below the heading. */
  user?: Partial<UserRecord> & { avatar: string; subject: string };
  'open-type'?: string;
  url?: string;
}

interface Cover {
  source: string;
  width: number;
  height: number;
}

/** A link on a cover picture, which can have several. */
export interface FlowChip {
  tag_type: string;
  title: string;
  tags: string;
  parameter?: string;
}

/** A cover picture that opens a screen of the app. */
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

/** An entry of a feed page as the service sends it. Works have no `type`, all other entries do. */
export type SentRow = WorksRecord | FeedItem;

/**
 * Whether the user has blocked the author of the work, or of the reposted work. A page can be older than that, if it was
 * stored for the next start or was already on its way.
 */
const isBlocked = (row: SentRow) => showsWorkBy(User.blacklists ?? [], row as WorksRecord);

/** Stores the works in the cache that all views read, and returns the rows that refer to them by id. */
export function takeRows(sent: SentRow[], withFollow = false): FeedRow[] {
  const shown = sent.filter((row) => !isBlocked(row));
  return shown.map((row) => {
    if (!row.type) return worksRow(row as WorksRecord, withFollow);
    const item = row as FeedItem;
    if (item.type === 'event') Works.setWorksList(worksOf(item));
    return { ...item, itemFullSpan: true };
  });
}

/** Converts an event post to the record of a work, so that users can like, share and comment on it. */
function worksOf({ type: _type, user, images = [], ...row }: EventRow): WorksRecord {
  const { subject = '', introduction: _line, ...person } = user ?? {};
  const author = { avatar: '', user_id: 0, username: subject, ...person };
  const pictures = images.map((picture) => ({ ...picture, image: picture.image ?? picture.mediumThumb }));
  return { ...row, user: author, images: pictures, public: true };
}
