import { useState } from 'react';
import { Image, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { legalPages } from '@/services/legalPages';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { CheckBox } from '@/widgets/form/CheckBox';
import { formToast } from '@/widgets/form/notices';
import logo from '~assets/images/logo2.png';
import slogan from '~assets/images/slogan.png';

interface Props {
  /** Where the app asked for the sign-in; every screen of the way hands it on. */
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    preLogin: Props;
  }
}

/** Where everybody who has to sign in first arrives. */
export default function PreLogin({ from }: Props) {
  const navigator = useNavigator();
  const [isAgreed, setAgreed] = useState(false);
  const isEntrance = from === 'index-pro';

  /** In the pro edition this screen stands in the place of the home page until somebody has signed in. */
  useAppEvent('user-login', () => {
    if (!isEntrance) return;
    navigator.replace('homePagePro');
    setTimeout(() => navigator.popTop(true), 100);
  });

  function register() {
    if (isAgreed) navigator.push('register', { from });
    else formToast('请阅读并勾选同意用户协议和隐私政策');
  }
  const read = (page: keyof typeof legalPages) => navigator.push('webview', { url: legalPages[page] });

  return (
    <BasePage navBarHidden>
      <View style={styles.page}>
        <Image source={logo} style={styles.logo} />
        <Image source={slogan} accessibilityLabel="为眼前风景，题一句诗" style={styles.slogan} />
        <View style={styles.bottom}>
          <Touchable style={styles.button} onPress={register}>
            <Text style={styles.buttonText}>手机号快速登录注册</Text>
          </Touchable>
          <Text style={[styles.text, styles.hint]}>请阅读勾选同意</Text>
          <View style={styles.agreement}>
            <CheckBox label="同意用户协议和隐私政策" size={18} checked={isAgreed} onPress={setAgreed} style={styles.check} />
            <Text role="link" style={[styles.text, styles.link]} onPress={() => read('agreement')}>
              《Quillet用户协议》
            </Text>
            <Text style={styles.text}>和</Text>
            <Text role="link" style={[styles.text, styles.link]} onPress={() => read('privacy')}>
              《隐私政策》
            </Text>
          </View>
        </View>
        {!isEntrance && (
          <Touchable style={styles.close} accessibilityLabel="关闭" onPress={() => navigator.pop()}>
            <Icons.Ionicons name="md-close" size={32} color={Theme.common.fontColor} />
          </Touchable>
        )}
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingTop: 141, backgroundColor: Colors.white },
  logo: { width: 72, height: 72 },
  slogan: { width: 210, height: 24, marginTop: 40 },
  bottom: { position: 'absolute', left: 0, right: 0, bottom: Screen.isIPhoneX ? 80 : 50 },
  button: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    height: 54,
    minWidth: Screen.width - 160,
    paddingHorizontal: 20,
    borderRadius: 4,
    backgroundColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 18, color: Colors.lightBlack },
  text: { fontSize: 14, color: Colors.grey },
  hint: { marginTop: 40, marginBottom: 10, textAlign: 'center' },
  agreement: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  check: { marginRight: 4 },
  link: { color: Colors.blue },
  /** Where other screens have their way back. */
  close: { position: 'absolute', left: 2, top: Screen.navBarHeight - 45, width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
