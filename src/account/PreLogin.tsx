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
  /** Identifies the screen that required the sign-in. All screens of the sign-in pass this value on. */
  from?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    preLogin: Props;
  }
}

/**
 * The first screen of the sign-in. It opens when a user who isn't signed in does something that requires an account.
 */
export default function PreLogin({ from }: Props) {
  const navigator = useNavigator();
  const { send, isSending } = useSend();
  const [isAgreed, setAgreed] = useState(false);
  const isEntrance = from === 'index-pro';

  /** In the professional edition, this screen replaces the home page until a user has signed in. */
  useAppEvent('user-login', () => {
    if (!isEntrance) return;
    navigator.replace('homePagePro');
    navigator.popTop(true);
  });

  function register() {
    if (isAgreed) navigator.push('register', { from });
    else askToAgree();
  }

  return (
    <BasePage navBarHidden isLoading={isSending}>
      <View style={styles.page}>
        {/* If the user has zoomed in the browser, the sign-in buttons need all the space. */}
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
  /** The close button is at the position where other screens have their back button. */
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
