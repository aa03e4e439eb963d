/**
 * The parameters with which the phone tests open each screen. Records come from the service, as the signed-in user
 * receives them.
 */
import { Works } from '@/models/Works';
import { API } from '@/services/endpoints';
import type { NoParams, ParamsOf, RouteName, Routes } from '@/services/navigation/routes';

import { photo as image, readFile } from './packages';

/** The screens that have required parameters. The compiler reports an error if one of them is missing here. */
type Needing = { [Name in RouteName]: NoParams extends Routes[Name] ? never : Name }[RouteName];

/**
 * A screen in `Needing` must have an entry here, while any other screen may have one or be left
 * out.
 */
type Given = { [Name in Needing]: ParamsOf<Name> } & { [Name in RouteName]?: ParamsOf<Name> };

const ignore = () => undefined;
/**
 * Every screen that is opened by a parent gets this same object, so calls back to the parent
 * succeed and change nothing.
 */
const _parent = { reload: ignore, setImage: ignore, setTags: ignore, setUniversity: ignore };
const account = { mobile: '13800000001', code: '1234' };

/**
 * Sends its requests anew on each call and rejects as a whole if one of them fails, so no screen
 * gets parameters then. `post` and `IMClient` are globals here, not imports, and must exist before
 * the call.
 */
export async function screenParams(): Promise<Given> {
  // The names on the left match the requests by position only, so a new request must be inserted
  // at the same place in both lists. All requests start together, so none can use the result of
  // another.
  const [works, { user: person }, { photos }, art, talks, moods, events, profile, details, own] = await Promise.all([
    Works.getWorks(1),
    post({ url: API.users.info, data: { user_id: 2 } }),
    post({ url: API.getPhotoLibrary, data: {} }),
    post({ url: API.artPhotos.category }),
    post({ url: API.vellumora.index, data: {} }),
    post({ url: API.moodWall.list, data: { mode: 'latest' } }),
    post({ url: API.events.topics.index, data: {} }),
    post({ url: API.profile }),
    post({ url: API.commonData.socialContactInfo, data: {} }),
    post({ url: API.getUserInfo }),
  ]);
  // The assertion only satisfies the compiler. Without a person, `user.chatId` below throws.
  const user = person!;
  // `profile.user` comes from a different request than `own.user`, which only `profileModal`
  // receives.
  const ofProfile = { _parent, user: profile.user, userInformationInfo: details.data!.user_information_info };
  // The four location screens differ only in `level`. Levels 2 to 4 also start from parent 0, not
  // from a choice made one level above.
  const ofPlace = { _parent, locationInfo: undefined, parentId: 0 };
  // The spread makes a copy, so the shared `image` that other screens receive stays without
  // `base64`.
  const asset = { ...image, base64: readFile(image.uri).toString('base64') };
  // An empty list leaves `item` undefined without an error here, whereas reading a property of a
  // missing first record below, such as `moods.result![0].id`, throws.
  const [item] = talks.result!;
  // The conversation is created while this object is being built, after all requests have been
  // answered, because it needs the user's `chatId`. If that fails, the whole function rejects.
  return {
    avatarEditor: { image },
    calligraphyCategory: { selectCategory: art.data![0].category },
    calligraphyDetail: { item: art.data![0].photo![0] },
    chat: { toUser: user },
    donateOrder: { amount: 1 },
    donateResult: { orderid: 1 },
    elementList: { onChoose: ignore },
    flashView: { item: { image: image.uri, type: 'works', display: 'flash' } },
    fontsList: { onChoose: ignore },
    forgetPwd2: account,
    fullScreenWorks: { item: works },
    imageEditor: { image, _parent },
    imageTest: image,
    loginBindAccount: { profile: { openid_type: 'wechat', openid: '1', avatar: '', username: '林知夏' } },
    loginSMS: account,
    messageDetail: { item: { subject: '通知', content: '欢迎来到这里', create_at: 1_700_000_000 } },
    moodWallDetail: { moodId: moods.result![0].id },
    musicIndex: { onSelected: ignore },
    nftCheck: { asset },
    nftCheckFail: { asset },
    nftCheckSimilar: { works: [works], similars: ['90'] },
    photoAddSentence: { image },
    photoDetail: { image: photos![0] },
    photoEditor: { currentImage: image },
    photoEditorIndex: { image },
    photoIdentify: { orgImage: image, preImage: image, finalImage: image },
    photoTags: { tags: '花草', subject: '花草' },
    photoWorking: { image },
    profileBirthday: ofProfile,
    profileCollege: ofProfile,
    profileCollegeList: { _parent },
    profileGender: ofProfile,
    profileIntro: ofProfile,
    profileLocation: ofProfile,
    profileLocationSelect: { ...ofPlace, level: 1 },
    profileLocationSelect2: { ...ofPlace, level: 2 },
    profileLocationSelect3: { ...ofPlace, level: 3 },
    profileLocationSelect4: { ...ofPlace, level: 4 },
    profileModal: { user: own.user },
    profileSocial: { _parent, socialContactList: [] },
    profileSocialConfig: { _parent, type: 'wechat' },
    profileUsername: ofProfile,
    register2: account,
    retouchPicture: image,
    selectLocations: { onSelectOption: ignore },
    selector: { options: [{ section: '谁可以看', options: [] }], onSelectOption: ignore },
    settingsConversation: { conversation: await IMClient.createConversation(user.chatId!) },
    tipIndex: { user, works },
    tipOrder: { amount: 1, user, works },
    tipResult: { orderid: 1 },
    userCancelAccountMobile: account,
    userCancelAccountReason: account,
    userCancelAccountSMS: account,
    userFollows: { followType: 'follows' },
    vellumoraComments: { worksId: 1 },
    vellumoraDetail: { item },
    vellumoraStory: { item },
    webview: { url: 'http://127.0.0.1/pages/help.html' },
    worksComment: { item: works },
    worksDetail: { worksId: works.id },
    worksEvents: { topicId: events.data![0].id },
    worksForward: { item: works },
    worksLikes: { item: works },
    worksPublish: { image },
    worksPublishDone: { saveOption: 0 },
    worksPublishDoneNft: { works },
    worksPublishImages: { image, hasWorksPhoto: true },
    worksPublishTags: { _parent },
  };
}
