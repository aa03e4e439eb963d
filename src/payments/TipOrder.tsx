import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';

import { OrderPage } from './OrderPage';
import { showTipResult } from './TipResult';
import type { OpenOrder } from './unfinished';

interface Props {
  /** The amount of the tip in yuan. */
  amount: number;
  /** The author of the work, who receives the tip. */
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
  const close = useClose();
  /** If another screen covers the form, the result appears there in an alert. */
  const end = (order: OpenOrder) => (navigator.isVisible() ? showTipResult(order, close) : close());
  return (
    <OrderPage
      title="打赏"
      label="支付金额"
      gain={<Text style={styles.gain}>打赏作者</Text>}
      amount={amount}
      receiver={{ toUserId: user?.user_id, worksId: works?.id }}
      onPaid={end}
    />
  );
}

const styles = StyleSheet.create({ gain: { fontSize: 14, color: Colors.grey } });
