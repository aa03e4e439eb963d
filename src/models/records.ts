/**
 * Records as the server sends them and the local store keeps them. Fields that the app doesn't read
 * travel along untouched, so a record may hold more than is named here.
 */

export interface GeoPoint {
  longitude: number;
  latitude: number;
}

/** A person as others see them. */
export interface UserRecord {
  /** The same as `user_id`; lists tell people by it. */
  id?: number;
  user_id: number;
  userid?: number;
  username: string;
  avatar: string;
  chatId?: string;
  cover?: string;
  introduction?: string;
  sex?: string | number | null;
  isV?: boolean;
  isDonor?: boolean;
  isOperationAccount?: boolean;
  hasFollowed?: boolean;
}

export interface AlertConfig {
  alert_conversation: boolean;
  alert_comment: boolean;
  alert_like: boolean;
  alert_system: boolean;
  alert_mention: boolean;
}

export interface PhotoCounts {
  views: number;
  usable: number;
}

/** A code or a logo of somebody's own, to put on pictures. */
export interface OwnPicture {
  /** 0: it comes with the app. */
  id: number;
  url: string;
  /** The name that it was given. */
  subject?: string;
  description?: string;
}

/** The signed-in user as the server returns it to its owner; it stands for the signed-in state. */
export interface LoginRecord extends UserRecord {
  token: string;
  logo?: string | null;
  logos?: OwnPicture[];
  defaultLogo?: OwnPicture;
  qr?: string | null;
  qrs?: OwnPicture[];
  defaultQR?: OwnPicture;
  availablePhotoCounts?: PhotoCounts;
  blacklists?: number[];
  /** Seconds. */
  allowMaxVideoLength?: number;
  alertConfig?: AlertConfig | null;
}

export interface WorksImage {
  image: string;
  width: number;
  height: number;
  mediumThumb?: string;
  video?: string;
  /** Of a picture whose origin is recorded. */
  nftKey?: string;
}

export interface CommentPicture {
  type: 'image';
  uri: string;
  /** The full size. */
  uri_large?: string;
  width: number;
  height: number;
}

export interface CommentRecord {
  id: number;
  content: string;
  /** Unix seconds. */
  create_at: number;
  user: UserRecord;
  reply_id?: number;
  /** What a reply answers. */
  reply?: { user?: UserRecord };
  /** The comment that began the thread of a reply. */
  root_id?: number;
  /** The thread of such a comment, oldest first. */
  replyList?: CommentRecord[];
  /** A long thread goes on with this reply, which is still to be fetched. */
  next_reply?: number;
  hasLiked?: boolean;
  likes?: number;
  attachments?: CommentPicture[];
  [field: string]: unknown;
}

/** A published picture or video. The works cache keeps exactly these fields. */
export interface WorksRecord {
  id: number;
  hash_id?: string;
  /** Set on the inserted items of a feed, which are no works. */
  type?: string;
  thumb?: string;
  mediumThumb?: string;
  image?: string;
  images?: WorksImage[];
  digg?: number;
  views?: number;
  /** Unix seconds. */
  create_at?: number;
  width?: number;
  height?: number;
  user?: UserRecord;
  /** 1: featured. */
  status?: number;
  comments?: { total: number; [field: string]: unknown };
  latestComments?: CommentRecord[];
  tags?: string[];
  public?: boolean;
  description?: string;
  /** 1 picture and text are the author's own, 2 the picture, 3 the text, 4 a repost. */
  original?: number;
  allowShare?: boolean;
  shares?: number;
  favorites?: number;
  templates?: number[] | number;
  allowTip?: boolean;
  isFavorite?: boolean;
  address?: string;
  city?: string;
  district?: string;
  longitude?: number;
  latitude?: number;
  isDigg?: boolean;
  isCommented?: boolean;
  hasFollowed?: boolean;
  shareInfo?: { shareTitle?: string; shareDescription?: string; shareLink?: string };
  /** The work that this one passes on. */
  forwardWorks?: WorksRecord | 'deleted';
  music?: number | string;
  title?: string;
  isNFT?: boolean;
}

export interface SentenceRecord {
  id?: number;
  content?: string;
  author?: string;
  source?: string;
  /** Separated by commas. */
  tags?: string;
  country?: string;
}

/** A font as the server's list and the built-in table give it. */
export interface FontRecord {
  /** A number, or the family's name for built-in fonts in documents. */
  id: number | string;
  name: string;
  fontName?: string;
  family?: string;
  file?: string;
  url?: string;
  md5?: string;
  /** As shown to the user: "9M". */
  filesize?: string;
  type?: 'ttf' | 'otf';
  locale?: string;
  lineHeightScale?: number;
  fontWeight?: string;
  preview?: string;
  previewV2?: string;
  requireVersion?: string;
  isLocal?: boolean;
  weight?: number;
  traditionalChinese?: boolean;
}

/** A piece of music that works are shown with. */
export interface Media {
  id: number;
  title: string;
  /** Address of the sound. */
  file_path: string;
  /** Address of the cover. */
  icon?: string;
  tags?: string;
  /** Seconds. */
  duration?: number;
  is_favorite?: boolean;
}

/** Where the phone is, with its address. */
export interface LocationRecord extends GeoPoint {
  country: string;
  province: string;
  city: string;
  district: string;
  adcode?: string | number;
  street?: string;
  address?: string;
}

export interface TopicRecord {
  id: number;
  /** The name, which works carry between two "#" signs. */
  subject: string;
  works: WorksRecord[];
  /** Unix seconds. */
  create_at: number;
}

export interface NoticeRecord {
  /** What happened, such as a like or a comment, and to which work. */
  message: { type: string; text?: string; works?: { id: number } };
  /** The notice's own id. */
  objId: number;
  from: UserRecord;
}

/** The kinds of notices. "followed" is a part of "system" that can be listed by itself. */
export type NoticeType = 'works-comment' | 'works-like' | 'system' | 'mention' | 'followed';

/** A notice as the service keeps it. */
export interface StoredNotice {
  id: number;
  type: NoticeType;
  /** Of a system notice "followed", or the kind of event; of a mention where it stands. */
  relate_type?: string;
  /** Unix seconds. */
  create_at: number;
  status: 'new' | 'read';
  from_user?: UserRecord;

  // of an event
  subject?: string;
  /** Text, or HTML. */
  content?: string;
  url?: string;
  works_id?: number;

  /** The work that it is about. */
  works?: WorksRecord;
  /** The work that `works` passes on. */
  forwardWorks?: WorksRecord;
  comment?: Pick<CommentRecord, 'id' | 'content'>;
}

/** The newest notice of a kind. */
export interface NoticeGroup extends Pick<StoredNotice, 'type' | 'relate_type' | 'subject' | 'from_user'> {
  /** Unix seconds. */
  lastMessageAt: number;
}

export interface UnreadNotices {
  /** All of them. */
  count: number;
  systems: number;
  likes: number;
  comments: number;
  followeds: number;
  mentions: number;
}

/** A category as the photo editor lists it: its elements are searched for by `name`. */
export interface ElementTab {
  id: number;
  name: string;
  displayName: string;
}

export interface ElementCategory {
  name: string;
  display_name: string;
  total: number;
  elements: object[];
}

/** A person's account at another platform. */
export interface SocialAccount {
  id: number;
  type: 'wechat' | 'tiktok' | 'sina' | 'kwai' | 'xiaohongshu';
  account: string;
  digital_id: string;
  is_show: boolean;
}

/** What people tell of themselves. Others get only what its owner shows, so anything may be missing. */
export interface PersonalDetails {
  location_info?: { location: string; locations_id: number; locations: { id: number }[]; is_show: boolean };
  universitie_info?: { universitie_name: string; universitie_id: number; admission_time: string; is_show: boolean };
  user_information_info?: {
    gender?: 'male' | 'female';
    /** "2001-02-28" */
    birthday?: string;
    gender_is_show: boolean;
    birthday_is_show: boolean;
  };
  social_contact_list?: SocialAccount[];
}

/** A line of a person's talk with the makers of the app. */
export interface FeedbackRecord {
  id: number;
  user_id: number;
  user: Pick<UserRecord, 'user_id' | 'username' | 'avatar'>;
  content: string;
  /** Unix seconds. */
  create_at: number;
  /** What it answers. */
  reply_id?: number;
  reply?: { user: Pick<UserRecord, 'username'> };
}

/** How the app is recommended to others. */
export interface AppShareRecord {
  subject: string;
  description: string;
  url: string;
  image: string;
  /** The line over the apps to choose from. */
  shareTips?: string;
}
