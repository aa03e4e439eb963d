/*
 * Draws the question for consent and blocks the back key for as long as it is mounted. It keeps no
 * state and doesn't close itself: the links and buttons only call the callbacks, and
 * `PrivacyConsent`, which shows it through `Siblings`, removes it. The effect returns the result
 * of `addListener` as its cleanup, so unmounting gives the back key back to the app.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { backKey } from '@/platform/backKey';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

/**
 * `PrivacyConsent` looks up the page passed to `onRead` in `legalPages`, so both names must be
 * keys there. Its `onDeny` exits the app.
 */
interface Props {
  onRead: (page: 'agreement' | 'privacy') => void;
  onDeny: () => void;
  onAccept: () => void;
}

export function ConsentDialogue({ onRead, onDeny, onAccept }: Props) {
  // Disables Android's back key, which would close the dialogue like any other overlay and let users continue without
  // accepting.
  useEffect(() => backKey.addListener(() => true), []);
  // The outer view only centres the box and has no press handler, so a tap beside the box doesn't
  // count as an answer.
  return (
    <View style={styles.screen}>
      <View role="dialog" aria-label="服务协议和隐私政策" style={styles.box}>
        <Text style={styles.title}>服务协议和隐私政策</Text>
        <Text style={styles.text}>
          请您务必认真阅读QuilletApp的“服务协议和隐私政策”的各个条款，包括但不限于：为了更好的提供内容分享等服务，我们需要获得您的设备信息，相册，位置等信息。您可以在设置里修改删除个人信息等内容。您可以阅读
          <Text role="link" style={styles.link} onPress={() => onRead('agreement')}>
            《服务协议》
          </Text>
          和
          <Text role="link" style={styles.link} onPress={() => onRead('privacy')}>
            《隐私政策》
          </Text>
          了解详细信息。如您同意，请点击“同意”开始接受我们的服务。
        </Text>
        <View style={styles.buttons}>
          <Touchable onPress={onDeny} style={styles.button}>
            <Text style={styles.deny}>暂不使用</Text>
          </Touchable>
          <Touchable onPress={onAccept} style={styles.button}>
            <Text style={styles.accept}>同意</Text>
          </Touchable>
        </View>
      </View>
    </View>
  );
}

/**
 * `maxWidth` matters only on very narrow screens: at a width of 270, 94% is about 254, which is
 * less than 260.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  box: { width: 260, maxWidth: '94%', borderRadius: 4, backgroundColor: Theme.backgroundLight },
  title: { marginTop: 20, fontSize: 16, textAlign: 'center', color: Theme.common.fontColor },
  text: { margin: 16, fontSize: 12, lineHeight: 18, color: Theme.common.fontColor },
  link: { fontSize: 12, lineHeight: 18, color: Colors.goldenYellow },
  buttons: { flexDirection: 'row', borderTopWidth: 1, borderColor: Colors.border },
  button: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center' },
  deny: { fontSize: 16, color: Colors.grey },
  accept: { fontSize: 16, color: Colors.goldenYellow },
});
