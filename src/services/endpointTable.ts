/**
 * Every address of the company's servers that the app calls, by area. The local service answers the
 * same addresses and takes them from here, so this file imports nothing but types.
 *
 * `at<Asked, Answered>(address)` says what an endpoint is asked and what it answers; both the app's calls
 * and the service's handler are checked against it.
 */
import type {
  AlertConfig, AppShareRecord, CommentRecord, ElementCategory, ElementTab, FeedbackRecord, FontRecord, GeoPoint, LoginRecord, Media, NoticeGroup, NoticeRecord, NoticeType, PersonalDetails, SentenceRecord, SocialAccount,
  StoredNotice, TopicRecord, UnreadNotices, UserRecord, WorksRecord,
} from '@/models/records';
import type { ElementRecord } from '@/templates/records';

/** An address that knows what is asked there and what is answered. */
export type Endpoint<Asked = any, Answered = any> = string & { readonly shapes: (asked: Asked) => Answered };

export type Asked<Url> = Url extends Endpoint<infer Fields extends object, any> ? Fields : object;
export type Answered<Url> =
  Url extends Endpoint<any, infer Fields> ? Fields & { result?: string } : Record<string, any>;

const at = <Fields, Reply>(address: string) => address as Endpoint<Fields, Reply>;

interface Page {
  /** From 1. */
  page?: number;
}

interface OfWorks {
  works_id: number | string;
}

interface Toggle {
  type?: 'add' | 'remove';
}

interface Mobile {
  mobile: string;
}

/** What a picture shows or a sentence is about, and how sure that is, in percent. */
interface SentenceTag {
  tag_name: string;
  tag_confidence: number;
}

/** A complaint about a person: what they published, or what they write in private. */
interface Report {
  content: string[];
  user_id: number | string;
  works_id?: number;
  conv_id?: string;
}

interface OwnPictureFile {
  /** A PNG. */
  base64Str: string;
  subject?: string;
}

/** The signed-in person's own record, with what only they see. */
export interface ProfileRecord extends LoginRecord {
  id?: number;
  mobile?: string | null;
  birthday?: string | null;
  /** As people read it. */
  location?: string;
}

/** Only the name must be there; what is missing stays as it was. */
export interface ProfileChange {
  username: string;
  sex?: string | number | null;
  birthday?: string | null;
  /** The id of a region. */
  location?: string | number;
  introduction?: string;
  /** Also applies for the "v" beside the name. */
  applyV?: boolean;
}

interface UserConfigs extends AlertConfig {
  /** Whether others see the works on the person's page. */
  public: boolean;
}

interface SignIn {
  user: LoginRecord;
  /** The person has yet to choose a name. */
  requireSetUsername?: boolean;
  /** Something to tell the new person. */
  subject?: string;
  message?: string;
}

interface FeedAsk extends Page {
  filter?: string;
  worksType?: string;
  /** Works that were shown already. */
  ignoreIds?: number[];
}

interface WorksSearch extends FeedAsk {
  /** Words, or the name of a category or tag. */
  tags?: string;
  type?: string;
  systemTags?: string;
  geolocation?: GeoPoint;
}

interface Feed {
  works: WorksRecord[];
  events?: unknown[];
  promotion?: any;
}

/** A cover that stands among the works of the feed. */
export interface FlowEntry {
  id: number;
  /** The place in the list. */
  show_location: number;
  /** For a list of one column, and for one of two. */
  cover_image: string;
  cover_image_w: number;
  cover_image_h: number;
  cover_image_s: string;
  cover_image_s_w: number;
  cover_image_s_h: number;
  type: 'works' | 'templates' | 'works-features' | 'topics' | 'webview' | 'app-page' | 'photos';
  title: string;
  open_url?: string;
  /** 1: the opened web page keeps its navigation bar. */
  is_nav?: 0 | 1;
  parameter?: string;
  key_work?: string;
  describe?: string;
  /** Header pictures of the opened page, for plain screens and for those with a notch. */
  head_image?: string;
  head_images?: string;
  /** Ways on that are shown over the cover. */
  tags?: { tag_type: string; title: string; tags: string; parameter?: string }[];
}

/** A place in the ranking by likes. */
export interface RankEntry {
  user_id: number;
  rank: number;
  username: string;
  avatar: string;
  isV?: boolean;
  likes: number;
}

export interface Category {
  id: number;
  name: string;
  display_name: string;
}

export interface Categories extends Record<'presetCategories' | 'defaultCategories' | 'categories', Category[]> {
  publishCategories: Category[];
  /** Topics that people are invited to. */
  eventTags: Omit<Category, 'name'>[];
}

interface NewComment extends OfWorks {
  content: string;
  /** The comment that this one answers. */
  reply_id?: number;
  imageFiles?: string[];
  mentions?: { id: number }[];
  /** Made by the app (`sendOnce`): a comment that comes again with the same one is there already. */
  sendId?: string;
}

/** How many works of each kind a person has, and people and likes. */
export interface HomeCounts {
  total: number;
  nfts: number;
  favorites: number;
  privates: number;
  follows: number;
  followeds: number;
  likes: number;
}

interface Home extends HomeCounts {
  user: UserRecord;
  hasFollowed?: boolean;
  isBlacklist: boolean;
  works: WorksRecord[];
  noMoreData: boolean;
}

/** A photo that people may make their pictures from. */
export interface LibraryPhoto {
  id: string | number;
  image: string;
  imageMedium: string;
  imageThumb: string;
  /** In full size, where `image` is smaller. */
  original?: string;
  width: number;
  height: number;
  /** Of the full picture, in bytes. */
  filesize?: number;
  isFavorite?: boolean;
}

export interface LibraryCategory {
  id: number;
  name: string;
  display_name: string;
}

/** A painting or a piece of calligraphy in a list, by its first picture. */
export interface ArtPhoto {
  id: string | number;
  img_path: string;
  width: number;
  height: number;
  /** Bytes. */
  size: number;
}

export interface ArtCategory {
  cid: string | number;
  cname: string;
  /** Addresses of its banner; the second is for screens with a notch. */
  bann: string;
  banns: string;
}

export type ArtPicture = Omit<ArtPhoto, 'id'>;

export interface ArtWork {
  img_path: ArtPicture[];
  name: string;
  author: string;
  years: string;
  material_quality: string;
  producing_area: string;
  source: string;
  explain: string;
  tags: string[];
  /** Whether the person who asks has kept it. */
  collection: boolean;
}

interface ArtPage {
  category?: ArtCategory;
  photo_count: number;
  photo: ArtPhoto[];
}

interface CheckIns {
  /** Days in a row. */
  sign_day: number;
  this_day_sign_in: boolean;
}

/** A new work. */
export interface WorksPublishRequest {
  /** Made by the app: what comes again under the same name takes the place of the first. */
  publicationId?: string;
  /** With `hasVideo`: the video, and a still picture of it. */
  imageFiles: string[];
  hasVideo?: boolean;
  imageDescriptions?: string[];
  title?: string;
  description?: string;
  mentions?: { id: number }[];
  /** Separated by commas. */
  tags?: string;
  categories?: [];
  isPublic?: boolean;
  originalOption?: number;
  allowShare?: 0 | 1;
  enableNFT?: boolean;
  templateId?: number | string;
  /** Who may use the templates: 0 nobody, 1 everybody, 2 the author. */
  templateOption?: number;
  templates?: { imageIdx: number; template: object }[] | null;
  /** Pictures that the templates name "image0", "image1" … */
  templateImages?: string[] | null;
  geolocation?: object | null;
  music?: { id: number } | null;
}

/** What is on record of a picture, or of pictures like it. */
export interface ProvenanceFinding {
  isNFT: boolean;
  hasSimilar: boolean;
  works: WorksRecord[];
  /** The keys of the pictures that were found. */
  similars: string[];
}

/** Where the servers are: scheme, host name and prefix, each with a slash at its end. */
export interface Bases {
  /** Accounts, profiles, works, templates, elements, fonts, sentences, messages, payments. */
  host: string;
  /** Picture talks, the mood wall, topic talks. */
  eventsHost: string;
  memberHost: string;
  /** Media library, push devices, maps, art pictures, the information flow, the daily check-in. */
  msHost: string;
  /** Says where the push socket is. */
  wsHost: string;
}

/** The bases on these hosts, given as scheme and name without a slash at the end. */
export function makeBases(hosts: Record<'api' | 'events' | 'member' | 'media', string>): Bases {
  return {
    host: `${hosts.api}/api/`,
    eventsHost: `${hosts.events}/api/`,
    memberHost: `${hosts.member}/api/`,
    msHost: `${hosts.media}/api/`,
    wsHost: `${hosts.media}/rtm/`,
  };
}

export function makeEndpoints(bases: Bases) {
  const { host, eventsHost, msHost } = bases;
  return {
    ...bases,

    // Recognition and sentences
    identify: at<{ imageData: string }, { tags: SentenceTag[] }>(`${host}identify`),
    sentences: at<Page & { tags?: SentenceTag[]; keyword?: string }, { sentences: SentenceRecord[] }>(`${host}sentences`),
    featureSentences: at<object, { list: SentenceRecord[]; taboos: unknown[] }>(`${host}sentences/features`),
    favoriteSentences: `${host}sentences/favorites`,
    addFavoriteSentence: `${host}sentences/favorites/add`,
    removeFavoriteSentence: `${host}sentences/favorites/remove`,

    // Sign-in and registration
    sendVerify: at<Mobile & { token?: string }, { timeCheck: number }>(`${host}register/verify`),
    checkVerify: at<Mobile & { code: string; type?: string }, Partial<SignIn>>(`${host}register/checkVerify`),
    register: at<
      Mobile & { code: string; username: string; password: string; avatar?: string | null },
      SignIn
    >(`${host}register`),
    login: at<Mobile & { password: string }, SignIn>(`${host}login`),
    logout: at<object, object>(`${host}logout`),
    loginThirdParty: `${host}login/third-party`,
    resetpwdSendVerify: at<Mobile & { token?: string }, { timeCheck: number }>(`${host}resetpwd/verify`),
    resetpwdCheckVerify: at<Mobile & { code: string }, object>(`${host}resetpwd/checkVerify`),
    resetpwd: at<Mobile & { code: string; password: string }, object>(`${host}resetpwd`),
    captcha: at<Mobile, { data: string }>(`${host}captcha`),
    verifyCaptcha: at<Mobile & { code: string }, { token: string }>(`${host}captcha/verify`),

    // Profile
    profile: at<object, { user: ProfileRecord; tags: string[] }>(`${host}profile`),
    profileSave: at<ProfileChange, { user: LoginRecord }>(`${host}profile/save`),
    profileSave2: at<
      { sex: string | number; birthday: string; inviteCode?: string },
      { user: LoginRecord }
    >(`${host}profile/save2`),
    changeMobileSendVerify: at<Mobile, { timeCheck?: number }>(`${host}profile/change-mobile/verify`),
    changeMobile: at<Mobile & { code: string }, object>(`${host}profile/change-mobile`),
    changePassword: at<{ oldPassword: string; newPassword: string }, SignIn>(`${host}profile/change-password`),
    changeAvatar: at<{ base64Str: string }, { user: LoginRecord }>(`${host}profile/avatar`),
    uploadLogo: at<OwnPictureFile, { user: LoginRecord }>(`${host}profile/logo`),
    deleteLogo: at<{ logo_id: number }, object>(`${host}profile/logo/delete`),
    uploadQR: at<OwnPictureFile, { user: LoginRecord }>(`${host}profile/qr`),
    deleteQR: at<{ qr_id: number }, object>(`${host}profile/qr/delete`),
    getUserInfo: at<object, { user: LoginRecord; shareAppInfo?: AppShareRecord }>(`${host}userinfo`),
    userHome: at<Page & { user_id?: number; type?: number | string; worksType?: string }, Home>(`${host}home`),

    // Works
    saveWorks: `${host}works/save`,
    worksDetail: at<OfWorks, { works: WorksRecord }>(`${host}works/detail`),
    worksDigg: at<OfWorks & Toggle, { isDigg: boolean; digg: number }>(`${host}works/digg`),
    worksDiggList: at<OfWorks & Page, { userlists: UserRecord[] }>(`${host}works/digg/list`),
    worksDelete: at<OfWorks, { message: string }>(`${host}works/delete`),
    worksComment: at<OfWorks & Page, { comments: CommentRecord[] }>(`${host}works/comment`),
    worksCommentPost: at<NewComment, { comment: CommentRecord }>(`${host}works/comment/post`),
    worksCommentDelete: at<OfWorks & { comment_id: number }, object>(`${host}works/comment/delete`),
    report: at<Report, object>(`${host}works/report`),
    followWorks: at<FeedAsk, Feed>(`${host}works/follows`),

    // Messages
    getNewMessages: `${host}messages`,

    // App and configuration
    checkVersion: at<object, Record<string, any>>(`${host}checkVersion`),
    getConfig: at<object, Record<string, any>>(`${host}getConfig`),
    userConfigs: at<object, { config: UserConfigs }>(`${host}users/configs`),
    setUserConfigs: at<Partial<UserConfigs>, object>(`${host}users/configs/update`),

    // Blacklist
    addToBlacklist: at<{ black_user_id: number | number[] }, { blacklists: number[] }>(`${host}users/blacklists/add`),
    getBlacklist: at<Page, { blacklists: (UserRecord & { id: number })[] }>(`${host}users/blacklists`),
    removeFromBlacklist: at<
      { black_user_id: number | number[] },
      { blacklists: number[] }
    >(`${host}users/blacklists/delete`),

    // Photo library
    /** `tag` "category" asks for the categories alone. */
    getPhotoLibrary: at<Page & { sentence?: SentenceRecord | null; tag?: string; from?: string }, {
      photos: LibraryPhoto[];
      category?: LibraryCategory[];
      mainTags?: string[];
      subTags?: string[];
      hotTags?: string[];
    }>(`${host}photo-library`),
    updateUserAvailablePhotoCounts: `${host}photo-library/update-counts`,
    getPhotoDetail: at<{ photo_id: string | number }, {
      /** By name: how many photos have this tag too, and one of them. */
      tags: Record<string, { totalRecords: number; image?: string }>;
      sentences: SentenceRecord[];
      isFavorite: boolean;
    }>(`${host}photo-library/detail`),

    // Feedback
    feedback: at<{ feedback: string; sendId?: string }, object>(`${host}feedback`),
    getFeedbacks: at<Page, { feedbacks: FeedbackRecord[] }>(`${host}feedback/list`),
    deleteFeedbacks: at<{ feedback_id: number }, object>(`${host}feedback/delete`),

    // Fonts and tools
    fonts: at<object, { fonts: FontRecord[] }>(`${host}fonts`),
    error: `${host}tools/error`,
    /** A code of any text, as a PNG in Base64. */
    qrImage: at<{ url: string }, { image: string }>(`${host}tools/qr`),

    search: {
      recommend: `${host}search/recommend`,
      recommendTags: at<object, { tags: { id: number; display_name: string }[] }>(`${host}search/recommend/tags`),
    },

    templates: {
      index: `${host}templates/groups`,
      search: `${host}templates`,
      info: at<{ templateId: number | string }, {
        template: { id: number; content: any; defaultSentence?: SentenceRecord };
      }>(`${host}templates/info`),
      favorites: `${host}templates/favorites`,
      addFavorite: `${host}templates/favorites/add`,
      removeFavorite: `${host}templates/favorites/remove`,
      updateLatest: `${host}templates/favorites/update-latest`,
      shapes: at<
        object,
        { list: { id: number; parameter: string; isStretching: number }[] }
      >(`${host}templates/shapes`),
    },

    works: {
      works: at<FeedAsk, Feed>(`${host}works`),
      updateViews: at<OfWorks & { fullScreenMode?: boolean }, { views: number }>(`${host}works/update-views`),
      publish: at<WorksPublishRequest, { worksId: number; works: WorksRecord }>(`${host}works/publish`),
      search: at<WorksSearch, Feed>(`${host}works/search`),
      searchZhonghua: at<WorksSearch, Feed>(`${host}works/zhonghua/search`),
      category: at<object, Categories>(`${host}works/category`),
      commentReplies: at<
        { comment_id: number; from: number },
        { replyList: CommentRecord[]; next_reply?: number }
      >(`${host}works/comment/replies`),
      commentLikes: at<
        { comment_id: number } & Toggle,
        { hasLiked: boolean; likes: number }
      >(`${host}works/comment/likes`),
      templates: at<OfWorks & { imageIdx: number }, { template: object }>(`${host}works/templates`),
      tipUsers: at<OfWorks, { tipUsers: UserRecord[] }>(`${host}works/tip-users`),
      favorites: at<FeedAsk, Feed>(`${host}works/favorites`),
      addFavorite: at<OfWorks, { message: string }>(`${host}works/favorites/add`),
      removeFavorite: at<OfWorks, { message: string }>(`${host}works/favorites/remove`),
      forward: at<OfWorks & { content?: string; comment: boolean; mentions: { id: number }[]; sendId?: string }, { worksId: number }>(`${host}works/forward`),
      setPublic: at<OfWorks & { public: boolean | 0 | 1 }, { public: boolean }>(`${host}works/set-public`),
      nftCheck: at<{ base64: string }, ProvenanceFinding>(`${host}works/nft/check`),
    },

    users: {
      // Follows and finding people
      follow: at<{ follow_id: number | number[] }, object>(`${host}users/follow`),
      unFollow: at<{ follow_id: number | number[] }, object>(`${host}users/un-follow`),
      info: at<{ user_id?: number | string; encryptId?: string }, { user: UserRecord }>(`${host}users/info`),
      getFollows: at<
        Page & { user_id?: number; keywords?: string },
        { follows: UserRecord[] }
      >(`${host}users/get-follows`),
      getFolloweds: at<Page & { user_id?: number }, { followeds: UserRecord[] }>(`${host}users/get-followeds`),
      getFriends: at<{ lastId?: number }, { friends: UserRecord[] }>(`${host}users/get-friends`),
      search: at<
        Page & { keywords?: string; filter?: string; geolocation?: Partial<GeoPoint> },
        { users: UserRecord[] }
      >(`${host}users/search`),
      searchByMobiles: at<
        { mobiles: string[] },
        { users: (UserRecord & { mobile: string })[] }
      >(`${host}users/search/mobiles`),
      recommend: at<{ nums?: number }, { users: UserRecord[] }>(`${host}users/search/recommend`),
      checkBlacklist: at<
        { toUserId: number; content?: string },
        { isBlacklist: boolean }
      >(`${host}users/blacklists/check`),
      rank: at<object, {
        daily: RankEntry[];
        weekly: RankEntry[];
        monthly: RankEntry[];
        currentUserLikes: Record<'daily' | 'weekly' | 'monthly', number>;
      }>(`${host}users/likes/statistics`),
      // Profile
      changeCover: at<{ base64Str: string }, { user: LoginRecord }>(`${host}profile/cover`),
      applyVCheck: at<object, object>(`${host}profile/check-apply-v`),
      applyV: `${host}proifle/apply-v`,
      configs: `${host}users/configs/update`,
      tags: at<{ tags: { name: string }[] }, object>(`${host}profile/tags`),
      stickers: `${host}profile/stickers`,
      uploadSticker: `${host}profile/stickers/upload`,
      deleteSticker: `${host}profile/stickers/delete`,
      // Uploads
      upload: `${host}users/upload/base64`,
      uploadFile: `${host}users/upload/file`,
      // Donations, tips and wallet
      donateOrder: `${host}donate/order`,
      donateResult: `${host}donate/result`,
      donateList: `${host}donate/list`,
      donateSettings: `${host}donate/settings`,
      tipOrder: `${host}tip/order`,
      tipResult: `${host}tip/result`,
      walletInfo: `${host}users/wallets/info`,
      walletWithdraw: `${host}users/wallets/withdraw`,
      walletLog: `${host}users/wallets/log`,
      // Daily sign-in
      signCheck: `${host}users/signs/check`,
      sign: `${host}users/signs/sign`,
      // Own words
      createWords: `${host}users/words/create`,
      deleteWords: `${host}users/words/delete`,
      editWords: `${host}users/words/edit`,
      words: `${host}users/words`,
      // Account
      switchPro: `${host}users/switch-pro`,
      cancelAccount: at<Mobile & { code: string; reason: string }, object>(`${host}users/cancel-account`),
      // Push
      bindPushDeviceId: at<
        { pushDeviceId: string; userId?: number; username?: string; mobile?: string | null },
        object
      >(`${msHost}push-notification/bind-device`),
    },

    topics: {
      search: at<Page & { tags: string; type?: string }, { topics: TopicRecord[] }>(`${host}topics/search`),
      detail: at<{ topic_id: number }, { topic: TopicRecord }>(`${host}topics/detail`),
    },

    messages: {
      getNotifications: at<object, { notifications: NoticeRecord[] }>(`${host}messages/notifications`),
      setReadNotifications: at<
        { message: { type: string; objId: number }[] },
        { message: string }
      >(`${host}messages/notifications/read`),
      getUnReadCount: at<{ systemOnly?: boolean }, UnreadNotices>(`${host}messages/unread/count`),
      list: at<Page & { type: NoticeType }, { messages: StoredNotice[] }>(`${host}messages`),
      groups: at<{ type: 'index' }, { messages: NoticeGroup[] }>(`${host}messages/groups`),
      /** One is read. */
      setStatus: at<{ message_id: number }, object>(`${host}messages/status`),
      setAllRead: at<{ type: NoticeType }, object>(`${host}messages/set-all-read`),
      delete: at<{ message_id: number }, object>(`${host}messages/delete`),
      /** Also takes "comment" and "like". */
      deleteAll: at<{ type: NoticeType | 'comment' | 'like' }, object>(`${host}messages/delete-all`),
    },

    elements: {
      list: at<object, { category: ElementCategory[] }>(`${host}elements`),
      listByTag: at<Page & { tag: string }, { elements: object[] }>(`${host}elements/tag`),
      detail: `${host}elements/detail`,
      queryByIds: at<{ elementIds: number[] }, { elements: object[] }>(`${host}elements/query/ids`),
      categories: at<object, { categories: ElementTab[] }>(`${host}elements/categories`),
      /** By a category's name or any words. */
      search: at<{ tag: string; pageSize?: number }, { elements: ElementRecord[] }>(`${host}elements/search`),
    },

    events: {
      quit: `${host}events/read2019/quit`,
      /** A work has gone out to another app: "weixin-1" to a chat there, "weixin-2" to the user's circle, "qq", "weibo". */
      shareLog: at<OfWorks & { type: string }, { shares: number }>(`${host}events/share-log`),
      topics: {
        index: `${msHost}events/talk_subject/list`,
      },
    },

    photos: {
      favorites: at<Page & { from?: string }, { photos: LibraryPhoto[] }>(`${host}photo-library/favorites`),
      addFavorite: at<{ photo_id: string | number }, { message?: string }>(`${host}photo-library/favorites/add`),
      removeFavorite: at<{ photo_id: string | number }, { message?: string }>(`${host}photo-library/favorites/remove`),
    },

    vellumora: {
      index: `${eventsHost}poetry_challenge/history_list`,
      info: `${eventsHost}poetry_challenge/info`,
      works: `${eventsHost}poetry_challenge/works_list`,
      postWorks: `${eventsHost}poetry_challenge/add_works`,
      worksLikes: `${eventsHost}poetry_challenge/works_likes`,
      comments: `${eventsHost}poetry_challenge/works_info`,
      postComment: `${eventsHost}poetry_challenge/works_comment`,
      commentLikes: `${eventsHost}poetry_challenge/works_comment_likes`,
      delWorks: `${eventsHost}poetry_challenge/del_works`,
      delComment: `${eventsHost}poetry_challenge/del_works_comment`,
    },

    moodWall: {
      list: `${eventsHost}mood_wall/list`,
      statistics: `${eventsHost}mood_wall/statistics`,
      publish: `${eventsHost}mood_wall/add_mood`,
      likes: `${eventsHost}mood_wall/likes`,
      myList: `${eventsHost}mood_wall/my_list`,
      delete: `${eventsHost}mood_wall/del`,
      info: `${eventsHost}mood_wall/info`,
      myLiked: `${eventsHost}mood_wall/my_like_list`,
      myLikes: `${eventsHost}mood_wall/my_give_like_list`,
      detail: `${eventsHost}mood_wall/info`,
      commentList: `${eventsHost}mood_wall/comment_list`,
      postComment: `${eventsHost}mood_wall/add_comment`,
      deleteComment: `${eventsHost}mood_wall/del_comment`,
      commentLikes: `${eventsHost}mood_wall/comment_likes`,
    },

    medias: {
      search: at<Page & { type?: string; tags?: string; keywords?: string }, { data: Media[] }>(`${msHost}medias/list`),
      myFavorite: at<Page, { data: Media[] }>(`${msHost}medias/my_collection_list`),
      favorite: at<{ medias_id: number; type: number }, object>(`${msHost}medias/collection`),
      categories: at<{ type?: string }, {
        data: { id: number; category_name: string; category_icon: string; category_tags: string }[];
      }>(`${msHost}medias/get_medias_category_list`),
      detail: at<{ medias_id: number }, { data: Media }>(`${msHost}medias/info`),
    },

    commonData: {
      socialContactInfo: at<{ userId?: number }, { data: PersonalDetails }>(`${host}common-data/users/get_social_contactInfo`),
      /** Whether a tag shows on the person's page. */
      tagSetting: at<
        { type: 'gender' | 'birthday' | 'location' | 'universities' | 'social-contact'; is_show: boolean },
        object
      >(`${host}common-data/users/settings/is-show`),
      universities: at<{ search: string }, { list: { id: number; school_name: string }[] }>(`${host}common-data/universities`),
      editUniversity: at<
        { universitie_name: string; universitie_id: number; admission_time?: string },
        object
      >(`${host}common-data/users/settings/universities/edit`),
      editLocation: at<
        { locations_name: string; locations_id: number },
        object
      >(`${host}common-data/users/settings/location/edit`),
      editSocialAccount: at<
        Pick<SocialAccount, 'type' | 'account' | 'digital_id'>,
        object
      >(`${host}common-data/users/settings/social-account/edit`),
      deleteSocialAccount: at<{ id: number }, object>(`${host}common-data/users/settings/social-account/delete`),
      allLocation: `${host}common-data/location`,
      /** What lies in a region; 0 is the top. */
      locationById: at<{ pid: number }, { list: { id: number; name: string }[] }>(`${host}common-data/location-by-pid`),
      editBirthday: at<{ birthday: string }, object>(`${host}common-data/users/settings/birthday/edit`),
      editGender: at<{ gender: 'male' | 'female' }, object>(`${host}common-data/users/settings/gender/edit`),
    },
  };
}

/** Addresses that one screen or service each calls, outside the areas above. */
export function makeExtraEndpoints({ host, eventsHost, msHost, wsHost }: Bases) {
  return {
    /** Works, users and photos in one search. */
    searchAll: at<Page & { keywords: string; tags?: string; type?: string; worksOnly?: boolean }, {
      /** Each with their newest work. */
      users: (UserRecord & { works: WorksRecord[] })[];
      photos: LibraryPhoto[];
      works: WorksRecord[];
    }>(`${host}search`),
    topicWorksRank: `${host}events/works/likes/rank`,
    topicWorksTop: `${host}events/works/likes/top`,
    /** A QR code as a picture; takes the query `url`. */
    qrPicture: `${host}tools/qr/gen`,
    /** What a name card's code holds, with the scrambled user id behind it. */
    nameCard: `${host}users/qr/`,
    uploadDevTemplate: at<{ templateId: number | string; template: string }, object>(`${host}templates/dev/upload`),
    getDevTemplate: `${host}templates/dev/get`,
    talkInfo: `${eventsHost}talk_subject/info`,
    reverseGeocoding: at<{ lat: number; lng: number }, {
      location: { addressComponent: Record<string, any>; formatted_address: string };
    }>(`${msHost}map/geocoding/reverse`),
    weather: `${msHost}map/weather`,
    searchPlaces: at<
      { lat: number; lng: number },
      { info: { pois: { name: string; addr: string }[] } }
    >(`${msHost}map/search`),
    informationFlow: at<object, { data: FlowEntry[] }>(`${msHost}events/information_flow/list`),
    artPhotos: {
      /** `type` "tag": works with just this tag. */
      search: at<Page & { keywords?: string; type?: 'tag' | '' }, { data: ArtPage }>(`${msHost}photos/search`),
      category: at<object, { data: { category: ArtCategory; photo: ArtPhoto[] }[] }>(`${msHost}photos/get_category_photo`),
      byPid: at<Page & { category_id: string | number }, { data: ArtPage }>(`${msHost}photos/get_pid_photo`),
      info: at<{ id: string | number }, { data: ArtWork }>(`${msHost}photos/get_photo_info`),
      tagCounts: at<
        { id: string | number },
        { data: { tag: string; photo_count: number; photo?: ArtPicture }[] }
      >(`${msHost}photos/get_tags_photo_number`),
      /** `type` 1 keeps a work, 2 gives it up. */
      collection: at<{ id: string | number; type: 1 | 2 }, { message?: string }>(`${msHost}photos/collection`),
      hotKeywords: at<object, { data: { hot_words: string[] } }>(`${msHost}photos/hot_keywords`),
    },
    checkInRecord: at<{ user_id?: number }, { data: CheckIns }>(`${msHost}members/easy_sign_in/get_sign_in_record`),
    checkIn: at<{ user_id?: number }, { data: CheckIns }>(`${msHost}members/easy_sign_in/sign_in`),
    userStars: at<{ user_id: number }, { data: number }>(`${msHost}oneyuan/get_user_star_two`),
    /** Answers the address of the push socket. */
    pushSocket: at<{ userId: number | string }, { endPoint: string }>(`${wsHost}endpoint`),
    /** Gives the signed-in user a ticket to the chat service. */
    chatTicket: at<{ chatId: string }, { ticket: string }>(`${wsHost}chat/ticket`),
  };
}
