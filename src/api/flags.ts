/**
 * The names of all boolean and all numeric fields in responses. Some servers send 1 and 0 for booleans and strings for
 * numbers, and `tidyAnswer` converts the fields that are listed here. The compiler reports fields that are missing.
 */
import type { Endpoint, Refused } from './endpoint';
import type { makeEndpoints } from './endpoints';

type AnswersOf<Table> =
  Table extends Endpoint<any, infer Answer> ? Answer : Table extends string ? never : AnswersOf<Table[keyof Table]>;

type Answers = AnswersOf<ReturnType<typeof makeEndpoints>> | Refused;

/**
 * The names of all fields of a given type, including lists of that type, in a record and in the records within it.
 * Works contain works, and threads contain comments, so the search stops at the seventh level, below which there are no
 * new names. `content` of templates is skipped, because the editors define it.
 */
type NamesOf<Type, Value, Depth extends 1[] = []> = unknown extends Value
  ? never
  : Depth['length'] extends 7
    ? never
    : Value extends readonly (infer One)[]
      ? NamesOf<Type, One, [...Depth, 1]>
      : Value extends object
        ? { [Name in Named<Value>]-?: NameIn<Type, Value, Name, Depth> }[Named<Value>]
        : never;

/** The declared names of a record, without its index signature. */
type Named<Value> = keyof { [Name in keyof Value as string extends Name ? never : Name]: 1 };

type NameIn<Type, Value, Name extends keyof Value, Depth extends 1[]> = unknown extends Value[Name]
  ? never
  : Extract<Value[Name], Type | readonly Type[]> extends never
    ? Name extends 'content'
      ? never
      : NamesOf<Type, Value[Name], [...Depth, 1]>
    : Name;

type Flag = NamesOf<boolean, Answers>;
type Count = NamesOf<number, Answers>;

// prettier-ignore
/**
 * A name can't be both a flag and a count, because the conversion would be ambiguous. The compiler rejects such names.
 */
export const flags: Record<Flag, 1> & Record<Flag & Count, never> = {
  alert_comment: 1, alert_conversation: 1, alert_like: 1, alert_mention: 1, alert_system: 1, allowShare: 1, allowTip: 1,
  banned: 1, birthday_is_show: 1, collection: 1, enableDonate: 1, enableTips: 1, enableWechat: 1, forceLogout: 1,
  gender_is_show: 1, hasDonated: 1, hasFollowed: 1, hasLiked: 1, hasSimilar: 1, isBlacklist: 1, isClosed: 1,
  isCommented: 1, isDigg: 1, isDonor: 1, isFavorite: 1, isLocal: 1, isNFT: 1, isOperationAccount: 1, isOwn: 1,
  isReturned: 1, isSignedOut: 1, isThere: 1, isV: 1, is_anonymous: 1, is_favorite: 1, is_like: 1, is_show: 1,
  knowsPublications: 1, location_is_show: 1, newUser: 1, noMoreData: 1, public: 1, requireSetUsername: 1,
  this_day_sign_in: 1, traditionalChinese: 1, universities_is_show: 1,
};

// prettier-ignore
/** The numeric fields, including ids. Strings that aren't numbers stay unchanged. */
export const counts: Record<Count, 1> = {
  allowMaxVideoLength: 1, allowMaxVideoSize: 1, amount: 1, balance: 1, blacklists: 1, bubble: 1, cid: 1, comments: 1,
  count: 1, cover_image_h: 1, cover_image_s_h: 1, cover_image_s_w: 1, cover_image_w: 1, cover_uid: 1, create_at: 1,
  current_mood: 1, daily: 1, data: 1, digg: 1, duration: 1, endAt: 1, ends_at: 1, favorites: 1, filesize: 1,
  followeds: 1, follows: 1, height: 1, id: 1, isStretching: 1, is_nav: 1, is_top: 1, lastMessageAt: 1, latitude: 1,
  likes: 1, lineHeightScale: 1, locations_id: 1, longitude: 1, mentions: 1, mid: 1, monthly: 1, mood_count: 1, music: 1,
  next_reply: 1, nfts: 1, not_read_comments_count: 1, not_read_count: 1, not_read_likes_count: 1, number_periods: 1,
  objId: 1, order_id: 1, original: 1, participants: 1, participation_number: 1, photo_count: 1, price: 1, privates: 1,
  rank: 1, reply_id: 1, root_id: 1, scores: 1, sex: 1, shares: 1, show_location: 1, sign_day: 1, size: 1, status: 1,
  systems: 1, tag_confidence: 1, templates: 1, textId: 1, timeCheck: 1, timestamp: 1, total: 1, uid: 1,
  universitie_id: 1, usable: 1, user_id: 1, userid: 1, views: 1, weekly: 1, weight: 1, width: 1, worksId: 1,
  works_count: 1, works_id: 1,
};
