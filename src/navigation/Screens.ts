/*
 * Maps screen names to functions that import a screen's file when called, so that listing a screen
 * doesn't load it. AppNavigator turns the three registries into stack screens, and the registry
 * that a name stands in decides its transition and whether a swipe can close it. The merged map
 * supplies the route names to register and the loader of the screen to preload next. The home page
 * is chosen by edition once, when this module is evaluated. Some entries reuse the loader of a
 * tab, so that the same screen can also be opened on the stack.
 */
import { Constants } from '@/services/Constants';

import { type ScreenLoader, type ScreenName } from './registry';
import { TabScreens } from './TabScreens';

/**
 * Partial, because each registry holds only some of the names. The registries use `satisfies`
 * rather than this type as an annotation: unknown names are still rejected, but the exact keys are
 * kept, without which `allScreens` couldn't be checked for completeness. The compiler doesn't
 * notice a name that stands in two registries. In `allScreens` the later one would win, while
 * AppNavigator would declare the route twice.
 */
type Listed = Partial<Record<ScreenName, ScreenLoader>>;

/**
 * The default export of `IndexTabs` is the home screen of the standard edition, so the named
 * export is wrapped in an object with a `default` key, the shape in which a loader has to deliver
 * its screen.
 */
const homePagePro: ScreenLoader = () => import('./IndexTabs').then(({ HomePagePro }) => ({ default: HomePagePro }));

/**
 * The screens that slide in from the right, grouped by feature. The app opens with the first one. To add a screen, add
 * a line with its file: `About: () => import('@/settings/About')`.
 */
export const Screens = {
  // Has to stay the first key. AppNavigator puts this registry before the others and sets no
  // `initialRouteName`, so React Navigation opens whichever screen is declared first.
  Splash: () => import('@/home/Splash'),
  HomePage: Constants.isPro ? homePagePro : () => import('./IndexTabs'),
  // Shows the standard tabs in both editions, unlike `HomePage`. AppNavigator restores the screens
  // kept over a browser reload only above the routes `homePage` and `homePagePro`, so that doesn't
  // happen when this screen is the first one.
  IndexTabs: () => import('./IndexTabs'),

  // Screens for choosing pictures from the album, the photo library and the gallery of historical paintings
  AvatarEditor: () => import('@/pickers/crop/AvatarEditor'),
  ImageTest: () => import('@/pickers/crop/ImageTest'),
  ImageEditor: () => import('@/pickers/crop/ImageEditor'),
  PhotoDetail: () => import('@/pickers/library/PhotoDetail'),
  PhotoLibrary: () => import('@/pickers/library/PhotoLibrary'),
  PhotoTags: () => import('@/pickers/library/PhotoTags'),
  Photos: () => import('@/pickers/library/Photos'),
  // AppNavigator finds this screen by its name in a list of plain strings, to give it the whole
  // width on Android. If the key is renamed, that list has to change too, and the compiler won't
  // point it out.
  ImagePicker: () => import('@/pickers/album/ImagePicker'),
  // Preloaded once the viewer for single works has arrived, which AppNavigator requests 4 seconds
  // after it mounts. While this screen is in front, `PhotoEditorIndex` is preloaded in turn.
  ImagePickerNft: () => import('@/pickers/album/ImagePickerNft'),
  ImagePickerLocal: () => import('@/pickers/album/ImagePickerLocal'),
  CalligraphyIndex: () => import('@/pickers/gallery/CalligraphyIndex'),
  CalligraphyDetail: () => import('@/pickers/gallery/CalligraphyDetail'),
  CalligraphyCategory: () => import('@/pickers/gallery/CalligraphyCategory'),
  CalligraphySearch: () => import('@/pickers/gallery/CalligraphySearch'),

  // Screens for templates, elements, fonts and sentences
  HomePagePro: homePagePro,
  SentenceEdit: () => import('@/content/sentences/SentenceEdit'),
  // The three uploaders open the same component. What differs is the key, which becomes both the
  // route name and the `component` param of the screen, so a change to the file affects all three.
  LogoUploader: () => import('@/content/ownPictures/PictureUploader'),
  QrUploader: () => import('@/content/ownPictures/PictureUploader'),
  StickerUploader: () => import('@/content/ownPictures/PictureUploader'),
  WaterMark: () => import('@/editor/stamps/SignatureSettings'),
  ElementList: () => import('@/content/elements/ElementList'),
  FontsList: () => import('@/content/fonts/FontsList'),
  TemplateList: TabScreens.Explore,
  TemplateTag: () => import('@/content/templates/TemplateTag'),
  // As with the uploaders, one file serves three routes, told apart by their key.
  QrList: () => import('@/content/ownPictures/OwnPictureList'),
  LogoList: () => import('@/content/ownPictures/OwnPictureList'),
  CustomStickers: () => import('@/content/ownPictures/OwnPictureList'),
  SentenceSearch: () => import('@/content/sentences/SentenceSearch'),
  SentenceSearch2: () => import('@/content/sentences/SentenceSearch2'),
  TemplateDev: () => import('@/editor/markup/developer/TemplateDev'),
  // This screen and `WorkingDev` appear without a transition, because AppNavigator lists their
  // names in `withoutSlide`.
  TemplateDevPC: () => import('@/editor/markup/developer/TemplateDevPC'),
  WorkingDev: () => import('@/editor/markup/developer/WorkingDev'),

  // Screens for signing in and registering
  Login: () => import('@/account/Login'),
  // Also a step of registration: `nextScreens` leads from `Register` through this screen to
  // `Register2`.
  LoginSMS: () => import('@/account/LoginSMS'),
  ForgetPwd: () => import('@/account/ForgetPwd'),
  ForgetPwd2: () => import('@/account/ForgetPwd2'),
  Register: () => import('@/account/Register'),
  Register2: () => import('@/account/Register2'),
  LoginBindAccount: () => import('@/account/LoginBindAccount'),

  // Screens for publishing works and proving who published them
  WorksPublishTags: () => import('@/publish/WorksPublishTags'),
  WorksSearch: () => import('@/feed/WorksSearch'),
  Selector: () => import('@/publish/Selector'),
  SelectLocations: () => import('@/publish/SelectLocations'),
  NftCheck: () => import('@/publish/provenance/NftCheck'),
  NftCheckFail: () => import('@/publish/provenance/NftCheckFail'),
  NftCheckSimilar: () => import('@/publish/provenance/NftCheckSimilar'),
  NftHelp: () => import('@/publish/provenance/NftHelp'),

  PhotoAddSentence: () => import('@/editor/stamps/composer/PhotoAddSentence'),

  // Screens of the feed
  Discover: () => import('@/feed/Discover'),
  CustomWorksCategory: () => import('@/feed/CustomWorksCategory'),
  FlashView: () => import('@/feed/FlashView'),
  WorksFeatures: () => import('@/feed/WorksFeatures'),
  UserRank: () => import('@/feed/UserRank'),
  RecommendUsers: () => import('@/feed/RecommendUsers'),

  // Screens for a single work
  WorksDetail: () => import('@/works/detail/WorksDetail'),
  WorksComment: () => import('@/works/detail/WorksComment'),
  WorksLikes: () => import('@/works/detail/WorksLikes'),
  // AppNavigator preloads this file 4 seconds after it mounts, so that a tap on a work in the feed
  // needn't wait for it.
  FullScreenWorks: () => import('@/viewer/FullScreenWorks'),
  MusicIndex: () => import('@/works/MusicIndex'),

  // Screens about users and friends
  UserHome: TabScreens.UserHome,
  UserIndex: TabScreens.UserHome,
  UserFollows: () => import('@/users/UserFollows'),
  UserSearch: () => import('@/users/UserSearch'),
  SelectAtUsers: () => import('@/users/SelectAtUsers'),
  Search: () => import('@/users/search/Search'),
  SearchZhonghua: () => import('@/users/search/SearchZhonghua'),
  ApplyV: () => import('@/users/home/ApplyV'),
  ContactsIndex: () => import('@/users/friends/ContactsIndex'),
  ContactsList: () => import('@/users/friends/ContactsList'),
  NameCard: () => import('@/users/friends/NameCard'),
  ScanNameCard: () => import('@/users/friends/ScanNameCard'),

  // Screens for notices and private messages
  MessagesIndex: TabScreens.Messages,
  // Can be open once for each `filter` param. The tab bar also uses the name `Messages`, but looks
  // it up in `TabScreens`, whose loader is listed here as `MessagesIndex`.
  Messages: () => import('@/messages/notices/Messages'),
  MessageMentions: () => import('@/messages/notices/MessageMentions'),
  MessageDetail: () => import('@/messages/notices/MessageDetail'),
  // AppNavigator identifies an open chat by `toUser.chatId`, so chats with two people are two
  // screens. Without `toUser` there is no ID, and the route name alone identifies the screen.
  Chat: () => import('@/messages/chat/Chat'),
  SettingsNotification: () => import('@/messages/SettingsNotification'),
  SettingsConversation: () => import('@/messages/chat/SettingsConversation'),
  Report: () => import('@/messages/Report'),

  // Screens for settings and the profile, and web pages
  UserSettings: () => import('@/settings/UserSettings'),
  UserAccount: () => import('@/settings/account/UserAccount'),
  UserCancelAccountMobile: () => import('@/settings/account/UserCancelAccountMobile'),
  UserCancelAccountSMS: () => import('@/settings/account/UserCancelAccountSMS'),
  UserCancelAccountReason: () => import('@/settings/account/UserCancelAccountReason'),
  Profile: () => import('@/settings/profile/Profile'),
  ProfileUsername: () => import('@/settings/profile/ProfileUsername'),
  ProfileIntro: () => import('@/settings/profile/ProfileIntro'),
  ProfileGender: () => import('@/settings/profile/ProfileGender'),
  ProfileBirthday: () => import('@/settings/profile/ProfileBirthday'),
  ProfileLocation: () => import('@/settings/profile/ProfileLocation'),
  // The same file is listed under four names, so that one selection can open above another. Under
  // a single name, `navigate` from an open selection would only change the params of the screen in
  // front, because AppNavigator defines no ID for this route.
  ProfileLocationSelect: () => import('@/settings/profile/ProfileLocationSelect'),
  ProfileLocationSelect2: () => import('@/settings/profile/ProfileLocationSelect'),
  ProfileLocationSelect3: () => import('@/settings/profile/ProfileLocationSelect'),
  ProfileLocationSelect4: () => import('@/settings/profile/ProfileLocationSelect'),
  ProfileCollege: () => import('@/settings/profile/ProfileCollege'),
  ProfileCollegeList: () => import('@/settings/profile/ProfileCollegeList'),
  ProfileSocial: () => import('@/settings/profile/ProfileSocial'),
  ProfileSocialConfig: () => import('@/settings/profile/ProfileSocialConfig'),
  ChangeMobile: () => import('@/settings/account/ChangeMobile'),
  ChangePassword: () => import('@/settings/account/ChangePassword'),
  About: () => import('@/settings/About'),
  Feedback: () => import('@/settings/Feedback'),
  // Its route is `webview`, and each URL gets a screen of its own. Opening pages 1, 2 and 1 again
  // from the splash screen leaves two screens open: the splash screen and page 1.
  MyWebView: () => import('@/webpage/MyWebView'),
  Blacklist: () => import('@/settings/Blacklist'),
  Lab: () => import('@/settings/Lab'),
  FontScale: () => import('@/settings/FontScale'),
  Draft: () => import('@/settings/DraftBox'),
  Favorites: () => import('@/settings/Favorites'),

  // Screens for events and for the weekly picture with comments (一图一句)
  WorksEvents: () => import('@/community/events/WorksEvents'),
  WorksEventLikes: () => import('@/community/events/WorksEventLikes'),
  EventTopicsIndex: () => import('@/community/events/EventTopicsIndex'),
  VellumoraIndex: () => import('@/community/talks/VellumoraIndex'),
  VellumoraDetail: () => import('@/community/talks/VellumoraDetail'),
  VellumoraStory: () => import('@/community/talks/VellumoraStory'),
  VellumoraComments: () => import('@/community/talks/VellumoraComments'),

  // Screens of the mood wall
  MoodWallIndex: () => import('@/community/moods/MoodWallIndex'),
  MoodWallPublish: () => import('@/community/moods/MoodWallPublish'),
  MoodWallMy: () => import('@/community/moods/MoodWallMy'),
  MoodWallStatistics: () => import('@/community/moods/MoodWallStatistics'),
  MoodWallMyLikes: () => import('@/community/moods/MoodWallMyLikes'),
  MoodWallDetail: () => import('@/community/moods/MoodWallDetail'),

  // Screens for donations, tips and the wallet
  DonateIndex: () => import('@/payments/DonateIndex'),
  DonateOrder: () => import('@/payments/DonateOrder'),
  DonateResult: () => import('@/payments/DonateResult'),
  DonateList: () => import('@/payments/DonateList'),
  DonateSettings: () => import('@/payments/DonateSettings'),
  TipIndex: () => import('@/payments/TipIndex'),
  TipOrder: () => import('@/payments/TipOrder'),
  TipResult: () => import('@/payments/TipResult'),
  // Tips share the list and the settings with donations, but have their own index, order and
  // result screens. Changes to `DonateList` or `DonateSettings` therefore show up in both.
  TipList: () => import('@/payments/DonateList'),
  TipSettings: () => import('@/payments/DonateSettings'),
  WalletIndex: () => import('@/payments/WalletIndex'),
  WalletLog: () => import('@/payments/WalletLog'),
  WalletWithdraw: () => import('@/payments/WalletWithdraw'),
  WalletWithdrawDone: () => import('@/payments/WalletWithdrawDone'),
} satisfies Listed;

/** The screens that slide in from the bottom. */
export const VerticalScreens = {
  // The home tabs open this screen when a guest presses a tab that needs a login. The per-screen
  // options in AppNavigator, such as `wholeWidth`, apply only to `Screens`, so adding a name from
  // this registry to those lists has no effect.
  PreLogin: () => import('@/account/PreLogin'),
  CreateWorks: () => import('@/publish/CreateWorks'),
} satisfies Listed;

/** The screens that can't be closed with a swipe, because unsaved work would be lost. */
export const GestureDisabledScreens = {
  // Only the swipe is switched off. The back key still reaches `goBack` in AppNavigator, which
  // pops the screen on top whatever its registry, unless a visible component handles the key
  // first.
  PhotoIdentify: () => import('@/editor/identify/PhotoIdentify'),
  PhotoEditorIndex: () => import('@/editor/photo/PhotoEditorIndex'),
  PhotoEditor: () => import('@/editor/webPage/PhotoEditor'),
  RetouchPicture: () => import('@/editor/retouch/RetouchPicture'),
  // Registration crosses all three registries: it starts at `PreLogin`, continues in `Screens` and
  // ends here. Moving a step to another registry changes its transition or gesture, but not the
  // order of preloading, which goes by name.
  Register3: () => import('@/account/Register3'),
  Register4: () => import('@/account/Register4'),
  WorksPublish: () => import('@/publish/WorksPublish'),
  WorksPublishImages: () => import('@/publish/WorksPublishImages'),
  // Has no entry in `nextScreens`, so nothing is preloaded from here and the chain of the editor
  // ends.
  WorksPublishDone: () => import('@/publish/WorksPublishDone'),
  WorksPublishDoneNft: () => import('@/publish/WorksPublishDoneNft'),
  WorksForward: () => import('@/publish/WorksForward'),
  PhotoWorking: () => import('@/editor/markup/PhotoWorking'),
  // Slides in from the right like the others here, because this registry overrides the gesture and
  // keeps the default transition.
  ProfileModal: () => import('@/account/ProfileModal'),
} satisfies Listed;

/** The screen that users usually open next from each screen. Its file is preloaded, so that no blank page slides in. */
export const nextScreens: Partial<Record<ScreenName, ScreenName>> = {
  ImagePickerNft: 'PhotoEditorIndex',
  PhotoEditorIndex: 'WorksPublishImages',
  PhotoIdentify: 'WorksPublishImages',
  WorksPublishImages: 'WorksPublishDone',
  PreLogin: 'Register',
  Register: 'LoginSMS',
  LoginSMS: 'Register2',
  Register2: 'Register3',
  Register3: 'Register4',
};

/** All screens by name. The compiler checks that every declared route has a screen. */
export const allScreens: Readonly<Record<ScreenName, ScreenLoader>> = {
  ...Screens,
  ...VerticalScreens,
  ...GestureDisabledScreens,
};
