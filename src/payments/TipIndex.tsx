import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { AmountSheet } from './AmountSheet';

interface Props {
  /** The author of the work, who receives the tip. */
  user: UserRecord;
  works: WorksRecord;
  isScene?: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    tipIndex: Props;
  }
}

/** Lets the user choose an amount to tip the author of a work. */
export default function TipIndex({ user, works, isScene }: Props) {
  return (
    <AmountSheet
      heading={`打赏${user?.username ?? ''}`}
      presets={[1, 8, 18, 38, 58, 88]}
      least={1}
      isScene={isScene}
      onChoose={(amount) => new Navigator().push('tipOrder', { amount, user, works })}
    />
  );
}

/** Opens the choice of amounts as an overlay on the current screen. */
export function showTip(props: Pick<Props, 'user' | 'works'>) {
  if (User.isLogin) Siblings.show(<TipIndex {...props} />);
  else new Navigator().push('preLogin');
}
