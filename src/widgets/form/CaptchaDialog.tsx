/*
 * Lets the user solve a picture captcha and hands the solution to the caller. On opening it loads
 * a picture for the mobile number; the confirm button or the keyboard's done key then has the
 * server check the typed text. A correct answer yields a token, which goes to `onEnd` together
 * with the phrase before the dialog closes. Loading and checking share one `useSend` lock, so a
 * tap that would start either of them while the other is running is dropped.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { ask, reasonOf } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { AuthFormStyles } from './AuthFormStyles';
import { formToast } from './notices';
import { useSend } from './useSend';

/** The solution of a captcha, sent with the request for an SMS code. */
export interface CaptchaProof {
  phrase: string;
  token: string;
}

interface Props {
  mobile: string;
  /** Called with the solution, and without arguments when the dialog closes. Only the first call counts. */
  onEnd: (proof?: CaptchaProof) => void;
}

/** A dialog with a captcha: the user types the characters in a picture. */
export function CaptchaDialog({ mobile, onEnd }: Props) {
  // Empty until the first picture has loaded. If that load fails, the row shows just the refresh
  // icon, and a tap on it tries again.
  const [picture, setPicture] = useState('');
  const [typed, setTyped] = useState('');
  const [isLoading, setLoading] = useState(true);
  const { send } = useSend();
  const close = useCloseOverlay();

  /** Loads another captcha. If that fails, the previous picture stays. */
  const reload = () =>
    send(async () => {
      // Set inside `send`, because a tap dropped during a check would otherwise start a spinner
      // that nothing stops.
      setLoading(true);
      // A failure becomes null, so the loading state is still reset below and no error is shown.
      const answer = await ask(API.captcha, { mobile }).catch(() => null);
      if (answer) {
        setPicture(`data:image/jpeg;base64,${answer.data}`);
        // The typed characters belong to the old picture, so they are cleared only when a new one
        // has arrived.
        setTyped('');
      }
      setLoading(false);
    });

  const checkVerify = () =>
    send(async () => {
      // A single space already activates the button, and the done key doesn't look at `isActive`,
      // so blank text has to be refused here.
      const phrase = typed.trim();
      if (!phrase) return formToast('请输入图形验证码');
      try {
        const data = { mobile, code: phrase };
        const { token } = await ask(API.verifyCaptcha, data);
        // Must come before `close`: the cleanup of the effect calls `onEnd` without arguments, and
        // the promise in `requestCode` keeps only the first result.
        onEnd({ phrase, token });
        close();
      } catch (failure) {
        formToast(reasonOf(failure, '验证码校验失败了，请重试'));
      }
    });

  useEffect(() => {
    reload();
    // Without this call, `requestCode` would wait forever after the user closes the dialog
    // unsolved.
    return () => onEnd();
    // Runs once, when the dialog opens.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  const isActive = typed !== '';
  return (
    <View style={styles.layer} pointerEvents="box-none">
      <View role="dialog" aria-label="请输入图形验证码" style={styles.box}>
        <Text style={styles.title}>请输入图形验证码</Text>
        <Touchable style={styles.row} accessibilityLabel="换一张图片" onPress={reload}>
          <View style={styles.picture}>
            {isLoading ? (
              <ActivityIndicator color={Colors.grey} />
            ) : (
              picture !== '' && <Image source={{ uri: picture }} resizeMode="stretch" style={styles.picture} />
            )}
          </View>
          <Icons.Ionicons name="ios-refresh" size={24} color={Colors.grey} />
        </Touchable>
        <TextInput
          autoFocus
          aria-label="图形验证码"
          placeholder="请输入"
          placeholderTextColor="#8a8a8a"
          autoCapitalize="characters"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="done"
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={checkVerify}
          style={styles.field}
        />
        <Touchable
          aria-disabled={!isActive}
          style={[AuthFormStyles.button, styles.button, isActive && AuthFormStyles.buttonActive]}
          onPress={() => isActive && checkVerify()}
        >
          <Text style={[AuthFormStyles.buttonText, isActive && AuthFormStyles.buttonTextActive]}>确定</Text>
        </Touchable>
        <Touchable style={styles.close} accessibilityLabel="关闭" onPress={close}>
          <Icons.Ionicons name="md-close" size={22} color={Colors.grey} />
        </Touchable>
      </View>
    </View>
  );
}

/**
 * The bottom padding leaves 280 of the height for the box: a screen height of 800 gives 280, 500
 * gives 220, and 280 or less gives 0.
 */
const styles = StyleSheet.create({
  layer: {
    width: Screen.width,
    height: Screen.height,
    alignItems: 'center',
    justifyContent: 'center',
    // The space for the keyboard, which opens together with the dialog.
    paddingBottom: Math.max(0, Math.min(280, Screen.height - 280)),
  },
  box: { width: 267, maxWidth: '94%', padding: 20, borderRadius: 4, backgroundColor: Theme.backgroundLight },
  title: { fontSize: 16, textAlign: 'center', color: Theme.common.fontColor },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginVertical: 16 },
  picture: { width: 180, height: 45, justifyContent: 'center' },
  field: {
    height: 44,
    borderWidth: 1,
    borderColor: Theme.searchBox.borderColor,
    borderRadius: 4,
    fontSize: 18,
    textAlign: 'center',
    color: Theme.common.fontColor,
  },
  button: { height: 44, marginTop: 16, marginHorizontal: 0 },
  close: { position: 'absolute', top: 8, right: 10 },
});
