/**
 * The tasks that run when the app starts. They don't delay the first screen: each starts immediately or by a timer, and
 * the app also works without those that fail.
 */
import { followSignOuts } from '@/feed/signOuts';
import { deviceInfoRead } from '@/home/deviceInfo';
import { followWorksNews } from '@/models/worksNews';
import { tellUnfinished } from '@/payments/tellUnfinished';
import { appState } from '@/platform/appState';
import { files } from '@/platform/files';
import { nativeTools } from '@/platform/nativeTools';
import { pictures } from '@/platform/pictures';
import { statusBar } from '@/platform/statusBar';
import { system } from '@/platform/system';
import { Constants } from '@/services/Constants';
import { Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { VersionUpdate } from '@/services/VersionUpdate';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { announceAppStates } from './appStates';
import { showCamera } from './cameraShortcut';
import { checkDraft, restoreDraft } from './drafts';
import { keepLeftPhoto } from './leftPhoto';
import { fetchConfig, readListType } from './serverConfig';
import { checkSignIn, followOtherTabs, restoreLogin } from './startUpLogin';

let hasStarted = false;

/** Runs the start-up tasks. Returns a function that removes their event listeners. */
export function startUp(): () => void {
  // Android may destroy only the activity, with all screens, while the JavaScript runtime keeps running. Without a
  // restart, the runtime would wait forever for the result of a camera that was open in the old activity.
  if (hasStarted) system.restart();
  hasStarted = true;
  const stopAnnouncing = appState.onChange(announceAppStates(appState.current()));
  const stopNews = followWorksNews();
  const stopSignOuts = followSignOuts();
  setStatusBar();
  restoreLogin();
  fetchConfig();
  readListType();
  files.makeFolder(`${Constants.cachePath}/images`).catch(() => undefined);
  pictures.findLeft();
  setTimeout(checkVersion, 5000);
  setTimeout(() => {
    checkDraft();
    keepLeftPhoto()
      .then(pictures.clearLeft)
      .catch(() => undefined);
    if (Screen.isIOS) Permissions.requestNotification().catch(() => undefined);
  }, 2000);
  Tools.getChannel().then((channel) => (Constants.channel = channel));

  EventEmitter.addListener('startup-user-login', tellUnfinished);
  EventEmitter.addListener('on-app-state', followOtherTabs);
  EventEmitter.addListener('sign-in-refused', checkSignIn);
  EventEmitter.addListener('restore-template-draft', restoreDraft);
  EventEmitter.addListener('explore-show-camera', showCamera);
  return () => {
    stopAnnouncing();
    stopNews();
    stopSignOuts();
    EventEmitter.removeListener('startup-user-login', tellUnfinished);
    EventEmitter.removeListener('on-app-state', followOtherTabs);
    EventEmitter.removeListener('sign-in-refused', checkSignIn);
    EventEmitter.removeListener('restore-template-draft', restoreDraft);
    EventEmitter.removeListener('explore-show-camera', showCamera);
  };
}

function setStatusBar() {
  if (Screen.isIOS) {
    statusBar.setHidden(false);
  } else {
    const isOpaque = Screen.isOldAndroid;
    setTimeout(() => statusBar.setBackground(isOpaque ? Theme.background : 'transparent', !isOpaque), 200);
  }
}

/**
 * The app version is part of the device information, which the app reads only after the user has accepted the privacy
 * policy.
 */
async function checkVersion() {
  nativeTools.setBackground?.();
  nativeTools.turnOnOrientation?.();
  await deviceInfoRead;
  VersionUpdate.checkVersion();
}
