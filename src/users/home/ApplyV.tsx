import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

declare module '@/services/navigation/routes' {
  interface Routes {
    applyV: NoParams;
  }
}

/** The service's response when the user can't apply at the moment. */
interface Refusal {
  applyStatus?: 'pass' | 'new' | 'reject' | 'disable';
  message?: string;
  /** The date from which the user can apply again. */
  nextDate?: string;
}

/** Returns the headline and the smaller text that explain why the user can't apply. */
function wordsOf({ applyStatus, message }: Refusal): [headline?: string, line?: string] {
  if (applyStatus === 'pass' || applyStatus === 'new') return [message];
  if (applyStatus === 'reject') return ['您的申请被拒绝了', message];
  return [applyStatus === 'disable' ? '您目前不能申请加V' : undefined, message];
}

/** Opens the form to apply for a verified account (the "v" beside a name), or explains why the user can't apply. */
export default function ApplyV() {
  const navigator = useNavigator();
  const {
    value: refusal,
    hasFailed,
    reload,
  } = useLoad(async () => {
    try {
      await ask(API.users.applyVCheck);
      navigator.replace('profile', { applyV: true });
      return undefined;
    } catch (failure: any) {
      if (failure?.result === undefined) throw failure;
      return failure as Refusal;
    }
  });

  const [headline, line] = refusal ? wordsOf(refusal) : [];
  return (
    <BasePage navItems={{ title: { text: '申请加V' } }} statusBarStyle="default" isLoading={!refusal && !hasFailed}>
      {hasFailed && <Reload onReload={reload} />}
      <View style={styles.page}>
        {!!headline && <Text style={styles.headline}>{headline}</Text>}
        {!!line && <Text style={styles.line}>{line}</Text>}
        {!!refusal?.nextDate && <Text style={styles.line}>您可以在 {refusal.nextDate} 之后重新申请</Text>}
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', paddingTop: 120, paddingHorizontal: 40 },
  headline: { fontSize: 19, lineHeight: 28, fontWeight: 'bold', textAlign: 'center', color: Theme.common.fontColor },
  line: { marginTop: 12, fontSize: 14, lineHeight: 22, textAlign: 'center', color: Colors.grey },
});
