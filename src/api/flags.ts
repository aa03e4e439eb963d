/**
 * The fields of answers that say yes or no, by their names: servers may write 1 and 0 for it. The compiler asks for each
 * one that an endpoint's answer has.
 */
import type { Endpoint, Refused } from './endpoint';
import type { makeEndpoints } from './endpoints';

type AnswersOf<Table> =
  Table extends Endpoint<any, infer Answer> ? Answer : Table extends string ? never : AnswersOf<Table[keyof Table]>;

type Answers = AnswersOf<ReturnType<typeof makeEndpoints>> | Refused;

/**
 * The names that a record, or one in it, has for values of this type. Works hold works, and threads comments: below the
 * seventh record there is no new name. What the editors make, the `content` of templates, isn't looked into.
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

/** Without those that a record may have besides. */
type Named<Value> = keyof { [Name in keyof Value as string extends Name ? never : Name]: 1 };

type NameIn<Type, Value, Name extends keyof Value, Depth extends 1[]> = unknown extends Value[Name]
  ? never
  : Extract<Value[Name], Type> extends never
    ? Name extends 'content'
      ? never
      : NamesOf<Type, Value[Name], [...Depth, 1]>
    : Name;

type Flag = NamesOf<boolean, Answers>;

// prettier-ignore
/** A name can't say yes or no here and count there: nothing is right for it. */
export const flags: Record<Flag, 1> & Record<Flag & NamesOf<number, Answers>, never> = {
  alert_comment: 1, alert_conversation: 1, alert_like: 1, alert_mention: 1, alert_system: 1, allowShare: 1, allowTip: 1,
  banned: 1, birthday_is_show: 1, collection: 1, enableDonate: 1, enableTips: 1, enableWechat: 1, forceLogout: 1,
  gender_is_show: 1, hasDonated: 1, hasFollowed: 1, hasLiked: 1, hasSimilar: 1, isBlacklist: 1, isClosed: 1,
  isCommented: 1, isDigg: 1, isDonor: 1, isFavorite: 1, isLocal: 1, isNFT: 1, isOperationAccount: 1, isOwn: 1,
  isReturned: 1, isSignedOut: 1, isThere: 1, isV: 1, is_anonymous: 1, is_favorite: 1, is_like: 1, is_show: 1,
  knowsPublications: 1, location_is_show: 1, newUser: 1, noMoreData: 1, public: 1, requireSetUsername: 1,
  this_day_sign_in: 1, traditionalChinese: 1, universities_is_show: 1,
};
