import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { AmountSheet } from './AmountSheet';

declare module '@/services/navigation/routes' {
  interface Routes {
    donateIndex: { isScene?: boolean };
  }
}

/** What to give to the app. */
export default function DonateIndex({ isScene }: { isScene?: boolean }) {
  return (
    <AmountSheet
      heading="成为Quillet捐赠人"
      reward="获取永久捐赠勋章"
      presets={[8, 18, 38, 58, 88, 188]}
      least={8}
      isScene={isScene}
      onChoose={(amount) => new Navigator().push('donateOrder', { amount })}
    />
  );
}

/** Over the screen that is open. */
export function showDonation() {
  if (User.isLogin) Siblings.show(<DonateIndex />);
  else new Navigator().push('preLogin');
}
