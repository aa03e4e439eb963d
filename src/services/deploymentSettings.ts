/**
 * The settings of a deployment that aren't part of the source code: hosts, accounts and keys. The app reads a value
 * with `deployment.get(name)`. The service sends the listed settings to browsers, and phone builds include them in the
 * app.
 */
export interface DeploymentSetting {
  name: string;
  purpose: string;
  /** If true, the value must never be shown or logged. */
  secret?: true;
}

export const deploymentSettings: readonly DeploymentSetting[] = [
  { name: 'apiHost', purpose: 'main server: scheme and host name, such as "https://api.example.com"' },
  { name: 'eventsHost', purpose: 'server of the weekly picture (一图一句), the mood wall and talks about topics' },
  { name: 'memberHost', purpose: 'server of the members area' },
  { name: 'mediaHost', purpose: 'server of the media library, maps, check-in and push' },
  { name: 'siteHost', purpose: 'web site with the service agreement and the privacy policy' },
  { name: 'worksSite', purpose: 'web site with the public pages of works: scheme and host name' },
  { name: 'socketHost', purpose: 'Socket.IO server of signed messages' },

  { name: 'aesKey', purpose: 'passphrase that requests and replies are encrypted with', secret: true },
  { name: 'signingConstant', purpose: 'text mixed into the signature of every request', secret: true },
  {
    name: 'bundlePublicKey',
    purpose: 'key that downloaded script bundles are verified with: Ed25519, 32 bytes in Base64',
  },

  { name: 'chatHost', purpose: 'server of the chat' },
  { name: 'supportUserId', purpose: 'id of the account that answers questions of users' },
  { name: 'contactEmail', purpose: 'business address that users can write to' },
  { name: 'companyName', purpose: 'name of the company that makes the app, as shown on the about screen' },
  {
    name: 'ownPageHosts',
    purpose:
      'host names of our own web pages, with their ports, separated by commas: they receive the signed-in user, and may call functions of the app',
  },
  {
    name: 'allowedPageRoutes',
    purpose: 'screens that our own web pages and system notices may open, separated by commas',
  },
  { name: 'photoEditorPage', purpose: 'folder on the web with the page that edits photos, "index.html"' },
  { name: 'shopHost', purpose: 'web shop: scheme and host name' },
  { name: 'shopOrders', purpose: 'address of the list of orders in the web shop' },
  { name: 'appStoreId', purpose: 'id of the app in the App Store' },
  { name: 'staffChatId', purpose: 'chat id of the staff account: the user id, "-" and a suffix' },

  { name: 'wechatAppID', purpose: 'app id at the WeChat open platform' },
  { name: 'miniProgramID', purpose: 'original id of the app’s WeChat mini program' },
  { name: 'universalLink', purpose: 'address by which WeChat comes back to the app on iOS' },
  { name: 'qqAppID', purpose: 'app id at the QQ open platform' },
  { name: 'googleAPIKey', purpose: 'key of the geocoding service of the stamps', secret: true },

  { name: 'defaultUserAvatar', purpose: 'address of the picture of a user without one', secret: true },
  {
    name: 'imageHost',
    purpose: 'server of uploads, and of pictures that the app shows by name, such as banners: scheme and host name',
  },
  {
    name: 'nameCardDigits',
    purpose: 'ten letters that stand for the digits of a user id on name cards, as the server reads them',
  },
  { name: 'nameCardFillers', purpose: 'other letters, with which short ids on name cards are padded' },
  { name: 'starIcons', purpose: 'address of the folder with the star pictures of users' },
  {
    name: 'moodWallResources',
    purpose: 'address of the folder with the faces, backgrounds, bubbles and music of the mood wall',
  },
  {
    name: 'templateDeveloper',
    purpose: 'id of the account that makes the templates: it may change them from within the editor',
  },
  { name: 'polaroidPhoto', purpose: 'address of the photo, 3543 x 5330, that polaroid templates show at first' },
  { name: 'shareThumbnail', purpose: 'address of the picture beside a shared page that has none' },
  {
    name: 'wantsVideoStills',
    purpose:
      '"true" when the server can’t read videos, so that the app must upload the first frame of each as a picture',
  },
  { name: 'watermark', purpose: 'address of the watermark that videos carry' },
  {
    name: 'adUnits',
    purpose: 'ids at the advertising network, as JSON: {"android": {"appid": "", "splash": ""}, "ios": {}}',
  },
  { name: 'outsideShops', purpose: 'shops whose item pages open in their own apps, as JSON: a list of `OutsideShop`' },
  { name: 'storePage', purpose: 'address of the app’s page in the App Store, with "?action=write-review"' },
  { name: 'newYearPicture', purpose: 'address of the picture, 280 x 65, below the New Year promotion' },
  { name: 'newYearPage', purpose: 'address of the page that makes New Year avatars' },
  { name: 'newYearThumbnail', purpose: 'address of the picture beside that page when it is shared' },
  { name: 'newYearInvitation', purpose: 'address of the picture, 326 x 55, of the button that shares it' },
  {
    name: 'browserContacts',
    purpose: 'address book of browsers, which have none of their own, as JSON: [{"name": "", "mobiles": [""]}]',
  },
  { name: 'testPosition', purpose: 'debug builds on iOS: "latitude,longitude" to use as the position' },
];
