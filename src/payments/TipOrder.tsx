import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';

import { OrderPage } from './OrderPage';
import { showTipResult } from './TipResult';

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
  // Closes the screen, unless the user has already opened another one on top of it.
  const leave = () => navigator.navigator?.isFocused() && navigator.pop();
  return (
    <OrderPage
      title="打赏"
      label="支付金额"
      gain={<Text style={styles.gain}>打赏作者</Text>}
      amount={amount}
      receiver={{ toUserId: user?.user_id, worksId: works?.id }}
      onPaid={(order) => showTipResult(order, leave)}
    />
  );
}

const styles = StyleSheet.create({ gain: { fontSize: 14, color: Colors.grey } });
