/*
 * Signs the user in with an account at another company. That company first provides a profile, and
 * the app's server then looks up the user to whom it belongs. A known user is signed in, and an
 * unknown one goes on to the screen that binds an account. The parent's `send` runs the whole
 * sequence, while an overlay covers the lookup and lets the user cancel it.
 */
import { useEffect } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import type { ThirdPartyProfile, ThirdPartySignIn } from '@/api/account';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask, reasonOf } from '@/models/ask';
import { outsideSignIn } from '@/platform/outsideSignIn';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { formToast } from '@/widgets/form/notices';
import type { useSend } from '@/widgets/form/useSend';
import { useMissingApps } from '@/widgets/share/useMissingApps';
import qq from '~assets/images/share_qq.png';
import weibo from '~assets/images/share_weibo.png';
import apple from '~assets/images/sign_in_apple.png';

import { askToAgree } from './Agreement';
import { awaitSignIn, handleResponse } from './signIn';

/**
 * Taken from the profile's own type, so that the two can't diverge.
 */
type Company = ThirdPartyProfile['openid_type'];

interface Props {
  isAgreed: boolean;
  from?: string;
  /** The function that `useSend` returns to the screen, which shows a loading indicator during requests. */
  send: ReturnType<typeof useSend>['send'];
}

function Spinner({ onClose }: { onClose: () => void }) {
  // The effect does nothing but return `onClose` as its cleanup, so `onClose` runs when the
  // spinner is removed, in whatever way.
  useEffect(() => onClose, [onClose]);
  return <ActivityIndicator size="large" color={Colors.grey} style={{ flex: 1 }} />;
}

/**
 * Requests the user to whom an account at another company belongs. An overlay blocks taps until the response arrives.
 * Resolves with undefined if the user closes it.
 */
const findUser = (profile: ThirdPartyProfile) =>
  new Promise<ThirdPartySignIn | undefined>((resolve, reject) => {
    // Also runs when the spinner is closed after the response. That has no effect, because a
    // promise settles only once and `resolve` or `reject` has been called by then.
    const cancel = () => resolve(undefined);
    const spinner = Siblings.show(<Spinner onClose={cancel} />, { backgroundColor: 'transparent' });
    // Closing the overlay doesn't stop the request. A late response is ignored, since the promise
    // has already resolved with undefined. The order matters: if the spinner were closed before
    // `resolve`, every answer would look like a cancellation.
    ask(API.loginThirdParty, profile)
      .then(resolve, reject)
      .finally(() => Siblings.close(spinner));
  });

/** The buttons to sign in with an account at another company, such as WeChat, QQ or Apple. */
export function ShareLogin({ isAgreed, from, send }: Props) {
  const navigator = useNavigator();
  const missing = useMissingApps();

  function signIn(company: Company) {
    if (!isAgreed) return askToAgree();
    const request = async () => {
      const profile = await outsideSignIn(company);
      // Recorded before the server is asked, so it also counts sign-ins that are cancelled or fail
      // afterwards.
      Tools.UMeng.ProfileLogin(profile.openid, company);
      const answer = await awaitSignIn(findUser(profile), company);
      // The user closed the overlay, so there is no message.
      if (!answer) return;
      // Without a user, the server's profile is laid over the company's. Where both have a field,
      // the server's value wins.
      if (answer.user) handleResponse(answer, from);
      else navigator.push('loginBindAccount', { profile: { ...profile, ...answer.profile }, from });
    };
    send(request, (failure) => {
      const text = reasonOf(failure, '登录失败了，请重试');
      if (company === 'apple') formToast(text);
      else Tools.alert('提示信息', text);
    });
  }

  // On iOS this flag hides all the buttons, not just the one for WeChat. The check has to stay
  // below the hooks, which must run in every render.
  if (Constants.isIOS && !User.enableWechat) return null;
  // `as const` keeps each `company` as a literal, which `signIn` requires. WeChat isn't in the
  // list because it has a wide button of its own.
  const marks = [
    { company: 'apple', label: 'Apple登录', picture: apple, isShown: Constants.isIOS },
    { company: 'qq', label: 'QQ登录', picture: qq, isShown: !missing.includes('qq') },
    { company: 'weibo', label: '微博登录', picture: weibo, isShown: true },
  ] as const;
  return (
    <View style={styles.block}>
      {!missing.includes('wechat') && (
        <Touchable style={styles.wechat} onPress={() => signIn('wechat')}>
          <Text style={styles.wechatText}>微信登录</Text>
        </Touchable>
      )}
      <View style={styles.row}>
        {marks.map(
          ({ company, label, picture, isShown }) =>
            isShown && (
              <Touchable key={company} accessibilityLabel={label} onPress={() => signIn(company)}>
                <Image source={picture} style={styles.mark} />
              </Touchable>
            ),
        )}
      </View>
    </View>
  );
}

/**
 * The WeChat button leaves 80 free on both sides but is at least 160 wide: 230 on a screen of 390,
 * and 160 on one of 300.
 */
const styles = StyleSheet.create({
  block: { alignItems: 'center' },
  wechat: {
    alignItems: 'center',
    justifyContent: 'center',
    width: Math.max(160, Screen.width - 160),
    height: 54,
    marginTop: 24,
    borderRadius: 4,
    backgroundColor: '#4f7f66',
  },
  wechatText: { fontSize: 18, color: '#fff' },
  row: { flexDirection: 'row', gap: 24, marginTop: 24 },
  mark: { width: 46, height: 46 },
});
