import { useState } from 'react';

import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';

import { OrderPage } from './OrderPage';
import { showTipResult } from './TipResult';
import type { OpenOrder } from './unfinished';

interface Props {
  /** In yuan. */
  amount: number;
  /** The author. */
  user: Pick<UserRecord, 'user_id'>;
  works: Pick<WorksRecord, 'id'>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    tipOrder: Props;
  }
}

export default function TipOrder({ amount, user, works }: Props) {
  const navigator = useNavigator();
  const [unsure, setUnsure] = useState<OpenOrder>();

  function showResult(order: OpenOrder) {
    setUnsure(order);
    showTipResult(order, {
      // Whoever has gone on to another screen stays there.
      onPaid: () => navigator.navigator?.isFocused() && navigator.pop(),
      onClosed: () => setUnsure(undefined),
    });
  }
  return (
    <OrderPage
      title="打赏"
      label="支付金额"
      gain={<Text style={styles.gain}>打赏作者</Text>}
      amount={amount}
      receiver={{ toUserId: user?.user_id, worksId: works?.id }}
      unsure={unsure}
      onPaid={showResult}
    />
  );
}

const styles = StyleSheet.create({ gain: { fontSize: 14, color: Colors.grey } });
