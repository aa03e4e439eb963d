import { type ReactNode, useEffect, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useClose, useLatest, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { TypingScroll } from '@/kit/TypingScroll';
import type { PickedLocation, SelectorOption, SelectorResult } from '@/models/selector';
import { keyboard } from '@/platform/keyboard';
import { permissionService } from '@/platform/permissionService';
import { PlainImage } from '@/platform/PlainImage';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Geolocation } from '@/services/Geolocation';
import type { NoParams } from '@/services/navigation/routes';
import { isAllowed, Permissions } from '@/services/Permissions';
import { sendOnce } from '@/services/sendOnce';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';
import { useSend } from '@/widgets/form/useSend';
import { useUnsentText } from '@/widgets/form/useUnsentText';
import feeling from '~assets/images/chat_small.png';
import hidden from '~assets/images/eye_off.png';
import place from '~assets/images/location.png';
import template from '~assets/images/publish_template.png';

import { bubblePicture, bubbles, moodIcon } from './look';
import { MoodChoice } from './MoodChoice';

declare module '@/services/navigation/routes' {
  interface Routes {
    moodWallPublish: NoParams;
  }
}

interface Place {
  option: SelectorOption;
  position: PickedLocation;
}

/**
 * Determines the device's position in advance if the user has already allowed it. This takes a while, and the list of
 * places would open with a delay.
 */
function usePositionAhead() {
  useEffect(() => {
    const timer = setTimeout(async () => {
      const status = await permissionService.check('location').catch(() => undefined);
      if (status === 'granted') await Geolocation.getLocation({ showAlert: false }).catch(() => undefined);
    }, 1000);
    return () => clearTimeout(timer);
  }, []);
}

/** What is stored until the mood has been sent. An anonymous text that is restored is still anonymous. */
interface Words {
  content: string;
  isAnonymous: boolean;
}

const noWords: Words = { content: '', isAnonymous: false };

/**
 * Earlier versions of the app stored only the text. Its author may have chosen to stay anonymous, so it is anonymous if
 * the user may publish anonymously.
 */
const readWords = (stored: Words | string): Words =>
  typeof stored === 'string' ? { content: stored, isAnonymous: User.isV === true } : stored;

/** The form to publish a mood on the wall. */
export default function MoodWallPublish() {
  const navigator = useNavigator();
  const close = useClose();
  const { text, sent, write, send: sendText } = useUnsentText<Words | string>('mood', noWords);
  const { content } = readWords(text);
  const { isAnonymous } = readWords(sent ?? text);
  const latestContent = useLatest(content);
  const [kind, setKind] = useState<number>();
  const [bubble, setBubble] = useState(1);
  const [chosenPlace, setPlace] = useState<Place>();
  const { send, isSending } = useSend();
  usePositionAhead();

  async function publish(current_mood: number) {
    const { district: area, ...position } = chosenPlace?.position ?? {};
    const mood = {
      content: content.trim(),
      is_anonymous: isAnonymous,
      bubble,
      current_mood,
      ...(chosenPlace && { ...position, area }),
    };
    // After a restart the text is restored, but the user has to choose the mood and the bubble again. Therefore only
    // the text and the anonymity identify a repeated request.
    const once = { subject: 'mood', content: mood.content, is_anonymous: isAnonymous };
    const isFromWall = navigator.getPrevious() === 'moodWallIndex';
    await sendText(() => sendOnce(once, (sendId) => post({ url: API.moodWall.publish, data: { ...mood, sendId } })));
    if (isFromWall) close();
    else navigator.replace('moodWallIndex');
    EventEmitter.emit('mood-wall-published', current_mood);
    Tools.UMeng.Event('MoodWallPublish');
  }
  function onRight() {
    keyboard.dismiss();
    if (isSending) return;
    if (!visibleText(content)) formToast('请输入心情内容');
    else if (!kind) formToast('请选择当前心情');
    else if (!User.isLogin) navigator.push('preLogin');
    // The request shows its errors itself.
    else
      void send(
        () => publish(kind),
        () => undefined,
      );
  }

  const chooseMood = () =>
    Siblings.show(
      <MoodChoice
        onChoose={(chosen) => {
          setKind(chosen);
          Siblings.destroy();
        }}
      />,
    );
  function chooseAnonymity() {
    if (!User.isV && !isAnonymous) return formToast('需要成为大V后，才能设置匿名发布');
    const options = [
      { subject: '关闭匿名', value: false, selected: !isAnonymous },
      { subject: '开启匿名', value: true, selected: isAnonymous },
    ];
    navigator.push('selector', {
      title: '匿名发布',
      options: [{ section: '是否匿名发布', options }],
      // The text of a mood that couldn't be sent can have come back since this list was opened.
      onSelectOption: ([option]: SelectorResult) =>
        write({ content: latestContent.current, isAnonymous: option?.value === true }),
    });
  }
  function chooseBubble() {
    const options = bubbles.map((value) => ({
      subject: `气泡${value}`,
      value,
      selected: value === bubble,
      component: <PlainImage source={bubblePicture(value)} style={styles.bubbleOption} />,
    }));
    navigator.push('selector', {
      title: '特效气泡',
      options: [{ section: '特效气泡', options }],
      onSelectOption: ([option]: SelectorResult) => setBubble(Number(option?.value)),
    });
  }
  async function choosePlace() {
    if (!(await isAllowed(Permissions.requestLocation()))) return;
    navigator.push('selectLocations', {
      selectedLocation: chosenPlace?.option,
      onSelectOption: ([option]: SelectorResult, position?: PickedLocation) =>
        setPlace(option?.value && position ? { option, position } : undefined),
    });
  }

  return (
    <BasePage
      navItems={{ rightItem: { text: '发布', style: styles.publish }, onRight }}
      statusBarStyle="default"
      isLoading={isSending}
    >
      <TypingScroll style={styles.page} pointerEvents={isSending ? 'none' : 'auto'}>
        <TextInput
          multiline
          placeholder={(sent && readWords(sent).content) || '写点什么'}
          placeholderTextColor={Colors.grey}
          value={content}
          onChangeText={(content) => write({ content, isAnonymous })}
          style={[styles.field, { fontSize: 18 * (globalThis.fontScale || 1) }]}
        />
        <Choice picture={feeling} name="当前心情" onPress={chooseMood}>
          {!!kind && <PlainImage source={moodIcon(kind)} style={styles.mood} />}
        </Choice>
        <Choice picture={hidden} name="匿名发布" onPress={chooseAnonymity}>
          <Text style={styles.value}>{isAnonymous ? '匿名' : '关闭'}</Text>
        </Choice>
        <Choice picture={template} name="特效气泡" onPress={chooseBubble}>
          <PlainImage source={bubblePicture(bubble)} style={styles.bubble} />
        </Choice>
        <Choice picture={place} name="所在位置" onPress={choosePlace}>
          <Text style={styles.value} numberOfLines={1} maxScale={1.15}>
            {chosenPlace?.option.value}
          </Text>
        </Choice>
      </TypingScroll>
    </BasePage>
  );
}

interface ChoiceProps {
  picture: ImageSourcePropType;
  name: string;
  onPress: () => void;
  /** The selected value. */
  children: ReactNode;
}

function Choice({ picture, name, onPress, children }: ChoiceProps) {
  const press = () => {
    keyboard.dismiss();
    onPress();
  };
  return (
    <Touchable style={styles.row} onPress={press}>
      <Image source={picture} resizeMode="contain" style={styles.picture} />
      <Text style={styles.name}>{name}</Text>
      <View style={styles.chosen}>{children}</View>
      <Icons.Ionicons name="ios-arrow-forward" size={16} color={Theme.common.fontColorLight} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  publish: { fontSize: 18, fontWeight: 'bold' },
  page: { flex: 1, backgroundColor: Theme.background },
  field: { height: 200, margin: 15, lineHeight: 25, textAlignVertical: 'top', color: Theme.common.fontColor },
  row: { flexDirection: 'row', alignItems: 'center', height: 56, marginHorizontal: 15, gap: 10 },
  picture: { width: 24, height: 24 },
  name: { fontSize: 18, color: Theme.common.fontColor },
  chosen: { flex: 1, alignItems: 'flex-end' },
  value: { fontSize: 16, color: Colors.grey },
  mood: { width: 32, height: 32 },
  bubble: { width: 60, height: 30 },
  bubbleOption: { width: 100, height: 30 },
});
