/**
 * Every address of the company's servers that the app calls, by area. The local service answers the
 * same addresses and takes them from here, so this file imports nothing.
 */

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
    identify: `${host}identify`,
    sentences: `${host}sentences`,
    featureSentences: `${host}sentences/features`,
    favoriteSentences: `${host}sentences/favorites`,
    addFavoriteSentence: `${host}sentences/favorites/add`,
    removeFavoriteSentence: `${host}sentences/favorites/remove`,

    // Sign-in and registration
    sendVerify: `${host}register/verify`,
    checkVerify: `${host}register/checkVerify`,
    register: `${host}register`,
    login: `${host}login`,
    loginThirdParty: `${host}login/third-party`,
    resetpwdSendVerify: `${host}resetpwd/verify`,
    resetpwdCheckVerify: `${host}resetpwd/checkVerify`,
    resetpwd: `${host}resetpwd`,
    captcha: `${host}captcha`,
    verifyCaptcha: `${host}captcha/verify`,

    // Profile
    profile: `${host}profile`,
    profileSave: `${host}profile/save`,
    profileSave2: `${host}profile/save2`,
    changeMobileSendVerify: `${host}profile/change-mobile/verify`,
    changeMobile: `${host}profile/change-mobile`,
    changePassword: `${host}profile/change-password`,
    changeAvatar: `${host}profile/avatar`,
    uploadLogo: `${host}profile/logo`,
    deleteLogo: `${host}profile/logo/delete`,
    uploadQR: `${host}profile/qr`,
    deleteQR: `${host}profile/qr/delete`,
    getUserInfo: `${host}userinfo`,
    userHome: `${host}home`,

    // Works
    saveWorks: `${host}works/save`,
    worksDetail: `${host}works/detail`,
    worksDigg: `${host}works/digg`,
    worksDiggList: `${host}works/digg/list`,
    worksDelete: `${host}works/delete`,
    worksComment: `${host}works/comment`,
    worksCommentPost: `${host}works/comment/post`,
    worksCommentDelete: `${host}works/comment/delete`,
    report: `${host}works/report`,
    followWorks: `${host}works/follows`,

    // Messages
    getNewMessages: `${host}messages`,

    // App and configuration
    checkVersion: `${host}checkVersion`,
    getConfig: `${host}getConfig`,
    userConfigs: `${host}users/configs`,
    setUserConfigs: `${host}users/configs/update`,

    // Blacklist
    addToBlacklist: `${host}users/blacklists/add`,
    getBlacklist: `${host}users/blacklists`,
    removeFromBlacklist: `${host}users/blacklists/delete`,

    // Photo library
    getPhotoLibrary: `${host}photo-library`,
    updateUserAvailablePhotoCounts: `${host}photo-library/update-counts`,
    getPhotoDetail: `${host}photo-library/detail`,

    // Feedback
    feedback: `${host}feedback`,
    getFeedbacks: `${host}feedback/list`,
    deleteFeedbacks: `${host}feedback/delete`,

    // Fonts and tools
    fonts: `${host}fonts`,
    error: `${host}tools/error`,
    qrImage: `${host}tools/qr`,

    search: {
      recommend: `${host}search/recommend`,
      recommendTags: `${host}search/recommend/tags`,
    },

    templates: {
      index: `${host}templates/groups`,
      search: `${host}templates`,
      info: `${host}templates/info`,
      favorites: `${host}templates/favorites`,
      addFavorite: `${host}templates/favorites/add`,
      removeFavorite: `${host}templates/favorites/remove`,
      updateLatest: `${host}templates/favorites/update-latest`,
      shapes: `${host}templates/shapes`,
    },

    works: {
      works: `${host}works`,
      updateViews: `${host}works/update-views`,
      publish: `${host}works/publish`,
      search: `${host}works/search`,
      searchZhonghua: `${host}works/zhonghua/search`,
      category: `${host}works/category`,
      commentLikes: `${host}works/comment/likes`,
      templates: `${host}works/templates`,
      tipUsers: `${host}works/tip-users`,
      favorites: `${host}works/favorites`,
      addFavorite: `${host}works/favorites/add`,
      removeFavorite: `${host}works/favorites/remove`,
      forward: `${host}works/forward`,
      setPublic: `${host}works/set-public`,
      nftCheck: `${host}works/nft/check`,
    },

    users: {
      // Follows and finding people
      follow: `${host}users/follow`,
      unFollow: `${host}users/un-follow`,
      info: `${host}users/info`,
      getFollows: `${host}users/get-follows`,
      getFolloweds: `${host}users/get-followeds`,
      getFriends: `${host}users/get-friends`,
      search: `${host}users/search`,
      searchByMobiles: `${host}users/search/mobiles`,
      recommend: `${host}users/search/recommend`,
      checkBlacklist: `${host}users/blacklists/check`,
      rank: `${host}users/likes/statistics`,
      // Profile
      changeCover: `${host}profile/cover`,
      applyVCheck: `${host}profile/check-apply-v`,
      applyV: `${host}proifle/apply-v`,
      configs: `${host}users/configs/update`,
      tags: `${host}profile/tags`,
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
      cancelAccount: `${host}users/cancel-account`,
      // Push
      bindPushDeviceId: `${msHost}push-notification/bind-device`,
    },

    topics: {
      search: `${host}topics/search`,
      detail: `${host}topics/detail`,
    },

    messages: {
      getNotifications: `${host}messages/notifications`,
      setReadNotifications: `${host}messages/notifications/read`,
      getUnReadCount: `${host}messages/unread/count`,
      list: `${host}messages`,
      groups: `${host}messages/groups`,
      setStatus: `${host}messages/status`,
      setAllRead: `${host}messages/set-all-read`,
      delete: `${host}messages/delete`,
      deleteAll: `${host}messages/delete-all`,
    },

    elements: {
      list: `${host}elements`,
      listByTag: `${host}elements/tag`,
      detail: `${host}elements/detail`,
      queryByIds: `${host}elements/query/ids`,
      categories: `${host}elements/categories`,
      search: `${host}elements/search`,
    },

    events: {
      quit: `${host}events/read2019/quit`,
      shareLog: `${host}events/share-log`,
      topics: {
        index: `${msHost}events/talk_subject/list`,
      },
    },

    photos: {
      favorites: `${host}photo-library/favorites`,
      addFavorite: `${host}photo-library/favorites/add`,
      removeFavorite: `${host}photo-library/favorites/remove`,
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
      search: `${msHost}medias/list`,
      myFavorite: `${msHost}medias/my_collection_list`,
      favorite: `${msHost}medias/collection`,
      categories: `${msHost}medias/get_medias_category_list`,
      detail: `${msHost}medias/info`,
    },

    commonData: {
      socialContactInfo: `${host}common-data/users/get_social_contactInfo`,
      tagSetting: `${host}common-data/users/settings/is-show`,
      universities: `${host}common-data/universities`,
      editUniversity: `${host}common-data/users/settings/universities/edit`,
      editLocation: `${host}common-data/users/settings/location/edit`,
      editSocialAccount: `${host}common-data/users/settings/social-account/edit`,
      deleteSocialAccount: `${host}common-data/users/settings/social-account/delete`,
      allLocation: `${host}common-data/location`,
      locationById: `${host}common-data/location-by-pid`,
      editBirthday: `${host}common-data/users/settings/birthday/edit`,
      editGender: `${host}common-data/users/settings/gender/edit`,
    },
  };
}

/** Addresses that one screen or service each calls, outside the areas above. */
export function makeExtraEndpoints({ host, eventsHost, msHost, wsHost }: Bases) {
  return {
    /** Works, users and photos in one search. */
    searchAll: `${host}search`,
    topicWorksRank: `${host}events/works/likes/rank`,
    topicWorksTop: `${host}events/works/likes/top`,
    /** A QR code as a picture; takes the query `url`. */
    qrPicture: `${host}tools/qr/gen`,
    /** What a name card's code holds, with the scrambled user id behind it. */
    nameCard: `${host}users/qr/`,
    uploadDevTemplate: `${host}templates/dev/upload`,
    getDevTemplate: `${host}templates/dev/get`,
    talkInfo: `${eventsHost}talk_subject/info`,
    reverseGeocoding: `${msHost}map/geocoding/reverse`,
    weather: `${msHost}map/weather`,
    searchPlaces: `${msHost}map/search`,
    informationFlow: `${msHost}events/information_flow/list`,
    artPhotos: {
      search: `${msHost}photos/search`,
      category: `${msHost}photos/get_category_photo`,
      byPid: `${msHost}photos/get_pid_photo`,
      info: `${msHost}photos/get_photo_info`,
      tagCounts: `${msHost}photos/get_tags_photo_number`,
      collection: `${msHost}photos/collection`,
      hotKeywords: `${msHost}photos/hot_keywords`,
    },
    checkInRecord: `${msHost}members/easy_sign_in/get_sign_in_record`,
    checkIn: `${msHost}members/easy_sign_in/sign_in`,
    userStars: `${msHost}oneyuan/get_user_star_two`,
    /** Answers the address of the push socket. */
    pushSocket: `${wsHost}endpoint`,
    /** Gives the signed-in user a ticket to the chat service. */
    chatTicket: `${wsHost}chat/ticket`,
  };
}
