import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import logo from '~assets/images/logo2.png';
import slogan from '~assets/images/slogan.png';

import { Agreement, askToAgree } from './Agreement';
import { ShareLogin } from './ShareLogin';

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
  const { send, isSending } = useSend();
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
    else askToAgree();
  }

  return (
    <BasePage navBarHidden isLoading={isSending}>
      <View style={styles.page}>
        {/* In a page that was zoomed, the ways to sign in need all the room. */}
        {Screen.height > 450 && (
          <>
            <Image source={logo} style={styles.logo} />
            <Image source={slogan} accessibilityLabel="为眼前风景，题一句诗" style={styles.slogan} />
          </>
        )}
        <View style={styles.bottom}>
          <Touchable style={styles.button} onPress={register}>
            <Text style={styles.buttonText}>手机号快速登录注册</Text>
          </Touchable>
          <ShareLogin isAgreed={isAgreed} from={from} send={send} />
          <Agreement isAgreed={isAgreed} onChange={setAgreed} />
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
  page: {
    flex: 1,
    alignItems: 'center',
    paddingTop: Screen.height < 650 ? 70 : 141,
    backgroundColor: Theme.backgroundLight,
  },
  logo: { width: 72, height: 72 },
  slogan: { width: 210, height: 24, marginTop: 40 },
  bottom: { position: 'absolute', left: 0, right: 0, bottom: Screen.isIPhoneX ? 80 : 50 },
  button: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    height: 54,
    minWidth: Math.max(160, Screen.width - 160),
    paddingHorizontal: 20,
    borderRadius: 4,
    backgroundColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 18, color: Colors.lightBlack },
  /** Where other screens have their way back. */
  close: {
    position: 'absolute',
    left: 2,
    top: Screen.navBarHeight - 45,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
