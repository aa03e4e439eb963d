import { StyleSheet, View } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { legalPages } from '@/services/ownPages';
import { Colors } from '@/theme/Colors';
import { CheckBox } from '@/widgets/form/CheckBox';
import { formToast } from '@/widgets/form/notices';

interface Props {
  isAgreed: boolean;
  onChange: (isAgreed: boolean) => void;
}

export const askToAgree = () => formToast('请阅读并勾选同意用户协议和隐私政策');

/** The checkbox with which users accept the terms of use and the privacy policy before they sign in. */
export function Agreement({ isAgreed, onChange }: Props) {
  const navigator = useNavigator();
  const read = (page: keyof typeof legalPages) => navigator.push('webview', { url: legalPages[page] });
  return (
    <>
      <Text style={[styles.text, styles.hint]} onPress={() => onChange(!isAgreed)}>
        请阅读勾选同意
      </Text>
      <View style={styles.line}>
        <CheckBox label="同意用户协议和隐私政策" size={18} checked={isAgreed} onPress={onChange} style={styles.check} />
        <Text role="link" style={[styles.text, styles.link]} onPress={() => read('agreement')}>
          《Quillet用户协议》
        </Text>
        <Text style={styles.text}>和</Text>
        <Text role="link" style={[styles.text, styles.link]} onPress={() => read('privacy')}>
          《隐私政策》
        </Text>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 14, color: Colors.grey },
  hint: { marginTop: 24, marginBottom: 10, textAlign: 'center' },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  check: { marginRight: 4 },
  link: { color: Colors.blue },
});
