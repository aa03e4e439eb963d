/*
 * Shows a fixed confirmation, without parameters or requests. The withdrawal form opens it with
 * `replace`, so going back doesn't return to the form that was just sent.
 */
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

declare module '@/services/navigation/routes' {
  interface Routes {
    walletWithdrawDone: NoParams;
  }
}

/** Confirms that the user has requested a withdrawal. */
export default function WalletWithdrawDone() {
  // The two halves share the height equally, and each centres its content, which keeps the note
  // well apart from the check mark.
  return (
    <BasePage navItems={{ title: { text: '' } }}>
      <View style={styles.page}>
        <View style={styles.half}>
          <Icons.Ionicons name="ios-checkmark-circle-outline" size={80} color="#17CA5D" />
          <Text style={styles.done}>申请提交成功</Text>
        </View>
        <View style={styles.half}>
          <Text style={styles.note}>我们将在1-2个工作日进行审核，审核通过后即可到账</Text>
        </View>
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  half: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 60 },
  done: { marginTop: 16, fontSize: 18, color: Theme.common.fontColor },
  note: { fontSize: 14, lineHeight: 22, textAlign: 'center', color: Colors.grey },
});
