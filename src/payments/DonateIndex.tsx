import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { AmountSheet } from './AmountSheet';

declare module '@/services/navigation/routes' {
  interface Routes {
    donateIndex: { isScene?: boolean };
  }
}

/** Lets the user choose an amount to donate to the app. */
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

/** Opens the choice of amounts as an overlay on the current screen. */
export function showDonation() {
  if (User.isLogin) Siblings.show(<DonateIndex />);
  else new Navigator().push('preLogin');
}
