/*
 * Loads the stored signature settings, lets the user edit them and writes them back on request.
 * Edits are collected in `changes`, apart from the stored record, and both are merged into
 * `settings`, which feeds the form, the style cards and the preview. Nothing is stored before
 * `save`, which writes the settings, announces them and then leaves the page. The form appears
 * once the stored settings are loaded.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, Switch, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { Config, type WaterMarkSettings } from '@/services/Config';
import type { NoParams } from '@/services/navigation/routes';
import { toastUnkept } from '@/services/storageFull';
import { isSame } from '@/templates/plainRecords';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import { useUnsaved } from '@/widgets/form/useUnsaved';
import photo from '~assets/images/watermark_sample.jpg';

import { SignatureMark } from './SignatureMark';

/**
 * Merges this page's route into the `Routes` interface of that module, for the type checker only.
 * The route takes no parameters.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    waterMark: NoParams;
  }
}

/** The styles in menu order. Style 4 is no longer offered, but it is still rendered for users who have chosen it. */
const types = [1, 5, 2, 3, 6, 7, 8];

/** The settings of the user's signature on pictures, with a preview. */
export default function SignatureSettings() {
  const navigator = useNavigator();
  const { value: stored } = useLoad(() => Config.getWaterMark());
  // Holds just the edited fields, so the form needs no copying of `stored` into state once it has
  // loaded.
  const [changes, setChanges] = useState<Partial<WaterMarkSettings>>({});
  const { send, isSending } = useSend();
  // Edited fields win over stored ones: with a stored `type` of 1 and a change to 5, the result
  // has 5. It is undefined while loading.
  const settings = stored && { ...stored, ...changes };
  // Compares the merged settings instead of checking whether `changes` is empty, since a field
  // that is edited and then set back remains in `changes`. `save` leaves the page while sending is
  // still under way and `stored` still has the old values; `!isSending` keeps that from counting
  // as unsaved.
  const onPop = useUnsaved(!isSending && !isSame(settings, stored));
  // Builds on the `changes` of the current render, so fields that change together belong in one
  // call.
  const change = (next: Partial<WaterMarkSettings>) => setChanges({ ...changes, ...next });

  // The order matters: if writing fails, the exception skips both the event and `pop`, so the page
  // stays open with the edits. Listeners are told only after the new settings are stored. Before
  // the settings are loaded, saving does nothing.
  async function save() {
    if (!settings) return;
    await Config.setWaterMark(settings);
    EventEmitter.emit('watermark-update');
    navigator.pop();
  }
  const onRight = () => void send(save, (failure) => toastUnkept(failure, '没有保存成功，请重试'));

  // A card stores its number from `types`, but its label counts positions: style 5 is the second
  // card and is read out as number 2. With a stored style 4 no card is marked, while the preview
  // still shows it. Cards pass no `signature`, so they show at most the sample name; the preview
  // uses the real settings and disappears when the signature is switched off.
  return (
    <BasePage
      navItems={{
        title: { text: '水印' },
        rightItem: { text: '保存', style: { color: Colors.goldenYellow } },
        onRight,
        onPop,
      }}
    >
      {settings && (
        <ScrollView keyboardShouldPersistTaps="handled">
          <View style={styles.form}>
            <View style={styles.row}>
              <Text style={styles.label}>添加水印</Text>
              <Switch
                aria-label="添加水印"
                value={Boolean(settings.enabled)}
                onValueChange={(enabled) => change({ enabled })}
                trackColor={{ true: Colors.goldenYellow, false: '#3c3e44' }}
                thumbColor="#fff"
                {...({ activeThumbColor: '#fff' } as object)}
                style={styles.switch}
              />
            </View>
            <Line placeholder="你的名字" value={settings.username} onChangeText={(username) => change({ username })} />
            <Line
              placeholder="附加签名"
              value={settings.signature}
              onChangeText={(signature) => change({ signature })}
            />
          </View>
          <Strip style={styles.strip} contentContainerStyle={styles.cards}>
            {types.map((type, index) => (
              <Touchable
                key={type}
                role="radio"
                aria-label={`水印样式${index + 1}`}
                aria-checked={type === settings.type}
                style={[styles.card, type === settings.type && styles.chosen]}
                onPress={() => change({ type })}
              >
                <SignatureMark type={type} username={type === 1 ? '' : '你的名字'} color="#b8babf" scale={0.8} />
              </Touchable>
            ))}
          </Strip>
          <View style={styles.preview}>
            <Image source={photo} resizeMode="cover" style={styles.photo} />
            {settings.enabled && (
              <View style={styles.mark}>
                <SignatureMark {...settings} color="#fff" />
              </View>
            )}
          </View>
        </ScrollView>
      )}
    </BasePage>
  );
}

interface LineProps {
  placeholder: string;
  value?: string;
  onChangeText: (text: string) => void;
}

/**
 * A text field that keeps only its focus, for the colour of the underline; the text itself belongs
 * to the caller. The default for `value` keeps the input controlled if the setting is missing. The
 * placeholder is also the accessible label, as it is no longer visible once there is text.
 */
function Line({ placeholder, value = '', onChangeText }: LineProps) {
  const [isFocused, setFocused] = useState(false);
  return (
    <TextInput
      aria-label={placeholder}
      placeholder={placeholder}
      placeholderTextColor={Theme.commentForm.placeholderColor}
      value={value}
      style={[styles.input, isFocused && styles.focused]}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      onChangeText={onChangeText}
    />
  );
}

/**
 * The width of the preview: 20 free on each side, but at most 335. The height follows at 224 to
 * 335, so a screen 320 wide gives 280 × 187.
 */
const width = Math.min(Screen.width - 40, 335);

/**
 * `chosen` and `focused` change only a border's colour, not its width, so selecting a card or a
 * field doesn't move the layout.
 */
const styles = StyleSheet.create({
  form: { paddingHorizontal: 20, backgroundColor: Theme.backgroundLight },
  row: { flexDirection: 'row', height: 56, alignItems: 'center', justifyContent: 'space-between' },
  label: { fontSize: 15, color: Theme.common.fontColor },
  // Without `alignSelf`, iOS aligns the switch to the top of its row.
  switch: { alignSelf: 'center' },
  input: {
    height: 48,
    fontSize: 15,
    borderBottomWidth: 1,
    borderBottomColor: '#3c3e44',
    color: Theme.common.fontColor,
  },
  focused: { borderBottomColor: '#fff' },
  strip: { flexGrow: 0, backgroundColor: Theme.backgroundLight },
  cards: { gap: 10, paddingHorizontal: 20, paddingVertical: 20 },
  card: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: '#5c5f67',
  },
  chosen: { borderColor: Colors.goldenYellow },
  preview: { alignSelf: 'center', width, height: (width * 224) / 335, marginVertical: 30, overflow: 'hidden' },
  photo: { width: '100%', height: '100%' },
  mark: { position: 'absolute', right: 15, bottom: 15 },
});
