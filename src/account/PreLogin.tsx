import { Image, View } from 'react-native';

import { Base } from '@/kit/Base';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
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
export default class PreLogin extends Base<Props, { agreeChecked: boolean }> {
  override navBarHidden = true;

  constructor(props: Props) {
    super(props, { agreeChecked: false });
  }

  override componentDidMount() {
    super.componentDidMount();
    EventEmitter.addListener('user-login', this.onUserLogin);
  }

  override componentWillUnmount() {
    super.componentWillUnmount();
    EventEmitter.removeListener('user-login', this.onUserLogin);
  }

  /** In the pro edition this screen stands in the place of the home page until somebody has signed in. */
  onUserLogin = () => {
    if (this.props.from !== 'index-pro') return;
    this.navigator.replace('homePagePro');
    setTimeout(() => this.navigator.popTop(true), 100);
  };

  pushRegister = () => {
    if (this.state.agreeChecked) this.navigator.push('register', { from: this.props.from });
    else formToast('请阅读并勾选同意用户协议和隐私政策');
  };

  showAgreement = () => this.navigator.push('webview', { url: legalPages.agreement });
  showPrivacy = () => this.navigator.push('webview', { url: legalPages.privacy });
  agreePrivacy = (agreeChecked: boolean) => this.setState({ agreeChecked });

  override getView() {
    return (
      <View style={styles.page}>
        <Image source={logo} style={styles.logo} />
        <Image source={slogan} accessibilityLabel="为眼前风景，题一句诗" style={styles.slogan} />
        <View style={styles.bottom}>
          <Touchable style={styles.button} onPress={this.pushRegister}>
            <Text style={styles.buttonText}>手机号快速登录注册</Text>
          </Touchable>
          <Text style={[styles.text, styles.hint]}>请阅读勾选同意</Text>
          <View style={styles.agreement}>
            <CheckBox
              label="同意用户协议和隐私政策"
              size={18}
              checked={this.state.agreeChecked}
              onPress={this.agreePrivacy}
              style={styles.check}
            />
            <Text role="link" style={[styles.text, styles.link]} onPress={this.showAgreement}>
              《Quillet用户协议》
            </Text>
            <Text style={styles.text}>和</Text>
            <Text role="link" style={[styles.text, styles.link]} onPress={this.showPrivacy}>
              《隐私政策》
            </Text>
          </View>
        </View>
        {this.props.from !== 'index-pro' && (
          <Touchable style={styles.close} accessibilityLabel="关闭" onPress={() => this.navigator.pop()}>
            <Icons.Ionicons name="md-close" size={32} color={Theme.common.fontColor} />
          </Touchable>
        )}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingTop: 141, backgroundColor: Colors.white },
  logo: { width: 72, height: 72 },
  slogan: { width: 210, height: 24, marginTop: 40 },
  bottom: { position: 'absolute', left: 0, right: 0, bottom: Screen.isIPhoneX ? 80 : 50 },
  button: {
    height: 54,
    marginHorizontal: 80,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 18, color: Colors.lightBlack },
  text: { fontSize: 14, color: Colors.grey },
  hint: { marginTop: 40, marginBottom: 10, textAlign: 'center' },
  agreement: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  check: { marginRight: 4 },
  link: { color: Colors.blue },
  close: { position: 'absolute', left: 20, top: Screen.isIPhoneX ? 60 : 40 },
});
