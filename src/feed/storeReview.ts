/**
 * Asks users who have had the app for more than a day whether they like it, and opens the app store for a rating. Each
 * user is asked only once.
 */
import { OptionSheet } from '@/kit/OptionSheet';
import { deployment } from '@/platform/deployment';
import { links } from '@/platform/links';
import { Config } from '@/services/Config';
import { Constants } from '@/services/Constants';
import { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';

const keys = { rated: 'rate-app-stars', shown: 'last-shown-rate-app', opened: 'first-open-app-time' };
const between = 120_000;
const day = 24 * 60 * 60 * 1000;

let lastCheck = Date.now();

/** Called whenever the recommended works become visible. If the stored times can't be read, the user isn't asked. */
export async function offerReview(): Promise<void> {
  const now = Date.now();
  if (!User.isLogin || now - lastCheck < between) return;
  lastCheck = now;
  const hasRated = await Config.getItem(keys.rated).catch(() => null);
  if (hasRated || (await Config.getItem(keys.shown))) return;
  const opened = await Config.getItem<string>(keys.opened);
  if (!opened) await Config.setItem(keys.opened, String(now));
  if (!opened || Number(opened) > now - day) return;

  await Config.setItem(keys.shown, String(now));
  Tools.UMeng.Event('ShowRateApp');
  OptionSheet.show(
    [
      { subject: '当然，赏你五星', onPress: () => void rate() },
      { subject: '不，我要提点意见', onPress: openFeedback },
    ],
    { subject: '亲爱哒，您喜欢QuilletApp吗？' },
  );
}

/** Opens the feedback form when the sheet has slid out. */
function openFeedback() {
  const navigator = new Navigator();
  setTimeout(() => navigator.push('feedback'), 500);
}

async function rate() {
  await Config.setItem(keys.rated, 'true').catch(() => undefined);
  Tools.UMeng.Event('ClickRateApp');
  const { bundleId } = Constants.deviceInfo;
  const page = Constants.isAndroid ? `market://details?id=${bundleId}` : deployment.get('storePage');
  // If the app store doesn't open, the user sees no error message.
  await links.open(page).catch(() => undefined);
}
