/** Endpoints for users, their pages, followers and blocked users. */
import { at, type Bases, type Page } from './endpoint';
import type { OwnPicture } from './ownPictures';
import type { GeoPoint } from './places';
import type { WorksRecord } from './works';

/** A user as others see them. */
export interface UserRecord {
  /** The user's id, the same as `user_id`. Lists use it as the key of their rows. */
  id?: number;
  user_id: number;
  userid?: number;
  username: string;
  avatar?: string;
  chatId?: string;
  cover?: string;
  introduction?: string;
  sex?: string | number | null;
  isV?: boolean;
  isDonor?: boolean;
  isOperationAccount?: boolean;
  hasFollowed?: boolean;
}

export interface PhotoCounts {
  views: number;
  usable: number;
}

/** The signed-in user, with the fields that only they receive. The app is signed in as long as it has this record. */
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
  /** The maximum length of a video that the user may publish, in seconds. */
  allowMaxVideoLength?: number;
  /** The maximum file size of a video that the user may publish, in bytes. */
  allowMaxVideoSize?: number;
  alertConfig?: AlertConfig | null;
  /**
   * Whether the server recognises publications by their id, so that a work that is sent again isn't published twice.
   */
  knowsPublications?: boolean;
  /** Whether the user has donated, and can choose if the donor badge is shown (`isDonor`). */
  hasDonated?: boolean;
}

export interface AlertConfig {
  alert_conversation: boolean;
  alert_comment: boolean;
  alert_like: boolean;
  alert_system: boolean;
  alert_mention: boolean;
}

/** A user's account on another platform. */
export interface SocialAccount {
  id: number;
  type: 'wechat' | 'tiktok' | 'sina' | 'kwai' | 'xiaohongshu';
  account?: string;
  digital_id?: string;
  is_show: boolean;
}

/** Personal details for the user's page. Others receive only those that the user shows, so every field is optional. */
export interface PersonalDetails {
  location_info?: { location?: string; locations_id?: number; locations?: { id: number }[]; is_show?: boolean };
  universitie_info?: { universitie_name?: string; universitie_id?: number; admission_time?: string; is_show?: boolean };
  user_information_info?: {
    gender?: 'male' | 'female';
    /** The date of birth, such as "2001-02-28". */
    birthday?: string;
    gender_is_show?: boolean;
    birthday_is_show?: boolean;
    /**
     * Whether others see the user's place. Only the user receives this field; it can be set before there is a place.
     */
    location_is_show?: boolean;
    universities_is_show?: boolean;
  };
  social_contact_list?: SocialAccount[];
}

/** The number of works in each tab of a user's page, and the numbers of followers and likes. */
export interface HomeCounts {
  total: number;
  nfts: number;
  favorites: number;
  privates: number;
  follows: number;
  followeds: number;
  likes: number;
}

export interface Home extends HomeCounts {
  user: UserRecord;
  hasFollowed?: boolean;
  isBlacklist: boolean;
  works?: WorksRecord[];
  noMoreData?: boolean;
}

/** An entry in the ranking by likes. */
export interface RankEntry {
  user_id: number;
  rank: number;
  username: string;
  avatar: string;
  isV?: boolean;
  likes: number;
}

export interface CheckIns {
  /** The number of consecutive days on which the user has checked in. */
  sign_day: number;
  this_day_sign_in: boolean;
}

export const peopleEndpoints = ({ host, msHost }: Bases) => ({
  userHome: at<Page & { user_id?: number; type?: number | string; worksType?: string }, Home>(`${host}home`),
  addToBlacklist: at<{ black_user_id: number | number[] }, { blacklists?: number[] }>(`${host}users/blacklists/add`),
  getBlacklist: at<Page, { blacklists?: (UserRecord & { id: number })[] }>(`${host}users/blacklists`),
  removeFromBlacklist: at<{ black_user_id: number | number[] }, { blacklists?: number[] }>(
    `${host}users/blacklists/delete`,
  ),
  commonData: {
    socialContactInfo: at<{ userId?: number }, { data?: PersonalDetails }>(
      `${host}common-data/users/get_social_contactInfo`,
    ),
    /** Sets whether a personal detail is shown on the user's page. */
    tagSetting: at<
      { type: 'gender' | 'birthday' | 'location' | 'universities' | 'social-contact'; is_show: boolean },
      object
    >(`${host}common-data/users/settings/is-show`),
    universities: at<{ search: string }, { list?: { id: number; school_name: string }[] }>(
      `${host}common-data/universities`,
    ),
    editUniversity: at<{ universitie_name: string; universitie_id: number; admission_time?: string }, object>(
      `${host}common-data/users/settings/universities/edit`,
    ),
    editLocation: at<{ locations_name: string; locations_id: number }, object>(
      `${host}common-data/users/settings/location/edit`,
    ),
    editSocialAccount: at<Pick<SocialAccount, 'type' | 'account' | 'digital_id'>, object>(
      `${host}common-data/users/settings/social-account/edit`,
    ),
    deleteSocialAccount: at<{ id: number }, object>(`${host}common-data/users/settings/social-account/delete`),
    allLocation: `${host}common-data/location`,
    /** Returns the regions within a region; 0 is the root. */
    locationById: at<{ pid: number }, { list?: { id: number; name: string }[] }>(`${host}common-data/location-by-pid`),
    editBirthday: at<{ birthday: string }, object>(`${host}common-data/users/settings/birthday/edit`),
    editGender: at<{ gender: 'male' | 'female' }, object>(`${host}common-data/users/settings/gender/edit`),
  },
  /** The URL in a name card's QR code. The encrypted user id follows it. */
  nameCard: `${host}users/qr/`,
  checkInRecord: at<{ user_id?: number }, { data: CheckIns }>(`${msHost}members/easy_sign_in/get_sign_in_record`),
  checkIn: at<{ user_id?: number }, { data: CheckIns }>(`${msHost}members/easy_sign_in/sign_in`),
  userStars: at<{ user_id: number }, { data: number }>(`${msHost}oneyuan/get_user_star_two`),
  users: {
    follow: at<{ follow_id: number | number[] }, object>(`${host}users/follow`),
    unFollow: at<{ follow_id: number | number[] }, object>(`${host}users/un-follow`),
    info: at<{ user_id?: number | string; encryptId?: string }, { user?: UserRecord }>(`${host}users/info`),
    getFollows: at<Page & { user_id?: number; keywords?: string }, { follows?: UserRecord[] }>(
      `${host}users/get-follows`,
    ),
    getFolloweds: at<Page & { user_id?: number }, { followeds?: UserRecord[] }>(`${host}users/get-followeds`),
    getFriends: at<{ lastId?: number }, { friends?: UserRecord[] }>(`${host}users/get-friends`),
    search: at<
      Page & { keywords?: string; filter?: string; geolocation?: Partial<GeoPoint> },
      { users?: UserRecord[] }
    >(`${host}users/search`),
    searchByMobiles: at<{ mobiles: string[] }, { users?: (UserRecord & { mobile: string })[] }>(
      `${host}users/search/mobiles`,
    ),
    recommend: at<{ nums?: number }, { users?: UserRecord[] }>(`${host}users/search/recommend`),
    checkBlacklist: at<{ toUserId: number; content?: string }, { isBlacklist: boolean }>(
      `${host}users/blacklists/check`,
    ),
    rank: at<
      object,
      {
        daily?: RankEntry[];
        weekly?: RankEntry[];
        monthly?: RankEntry[];
        currentUserLikes?: Partial<Record<'daily' | 'weekly' | 'monthly', number>>;
      }
    >(`${host}users/likes/statistics`),
    tags: at<{ tags: { name: string }[] }, object>(`${host}profile/tags`),
    signCheck: `${host}users/signs/check`,
    sign: `${host}users/signs/sign`,
  },
});
