import type { SocialAccount } from '@/api/people';
import { platforms, platformTypes } from '@/widgets/socialPlatforms';

/** A person's accounts on other apps as pages and cards show them: of each app the last one that has a name. */
export function namedAccounts(list: SocialAccount[] = []) {
  return platformTypes.flatMap((type) => {
    const account = list.findLast((entry) => entry.type === type && entry.account);
    if (!account) return [];
    const { word, icon, hasNumber } = platforms[type];
    return { ...account, icon, line: hasNumber && account.digital_id ? `${word}号: ${account.digital_id}` : '' };
  });
}
