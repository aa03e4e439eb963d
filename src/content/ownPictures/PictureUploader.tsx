/*
 * Lets the user pick a picture or, for QR codes, generate one from text, then name and save it.
 * While `picture` is unset, the screen offers the ways to get one; once it is set, the form with
 * the name and the submit button appears. Submitting turns the picture into Base64 text, sends it
 * through `sendOnce`, then tells the opener to reload before the screen closes. After a failure
 * the form stays, so the user can try again.
 */
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import type { PictureReference } from '@/models/pickedPictures';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/tools/feedback';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FormButton } from '@/widgets/form/FormButton';
import { FormPage } from '@/widgets/form/FormPage';

import { kinds, pickPicture } from './kinds';

interface Props {
  /** The picture that is selected when the screen opens. */
  image?: PictureReference;
  /** Called when the picture has been saved. */
  onReload?: () => void;
}

/**
 * Adds the three routes to the shared `Routes` interface. They all open this screen, which tells
 * them apart by `routeName`.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    qrUploader: Props;
    logoUploader: Props;
    stickerUploader: Props;
  }
}

/**
 * The picture to upload. `base64` is its file content, if the picture is a QR code that was generated on this screen.
 */
interface NewPicture {
  uri: string;
  base64?: string;
}

const kindOf = { qrUploader: 'qr', logoUploader: 'logo', stickerUploader: 'sticker' } as const;

/**
 * Passed as `resizeSize` when a picture is read from its file. Generated QR codes aren't resized.
 */
const largestSide = 500;

/** A screen on which the user selects and names a picture, and saves it as a QR code, logo or sticker. */
export default function PictureUploader({ routeName, image, onReload }: Props & { routeName: keyof typeof kindOf }) {
  const kind = kindOf[routeName];
  const { subject, add } = kinds[kind];
  const navigator = useNavigator();
  const close = useClose();
  // `image` only sets the initial state. The list screen passes a cropped logo or sticker here,
  // whereas the grid passes none, so the user starts with the buttons.
  const [picture, setPicture] = useState<NewPicture | undefined>(image);
  const [name, setName] = useState('');
  const [isSaving, setSaving] = useState(false);

  function pick() {
    // Stores only the `uri`. This drops the `base64` of a QR code generated before, which
    // `contentOf` would otherwise upload instead of the newly picked file.
    const take = ({ uri }: PictureReference, last: Navigator) => {
      if (last.pop()) setPicture({ uri });
    };
    // QR codes aren't cropped, because scanners need the whole code.
    if (kind === 'qr') navigator.push('imagePicker', { _parent: { onPicture: take } });
    else pickPicture(navigator, take);
  }

  // Returns the Base64 text to upload. A generated QR code already has it and is sent exactly as
  // the service returned it; other pictures are converted to PNG first.
  async function contentOf({ uri, base64 }: NewPicture): Promise<string> {
    if (base64) return base64;
    const copy = await Images.resizeImage({ uri, resizeSize: largestSide, picType: 'PNG', quality: 100 });
    return copy.base64!;
  }

  async function submit(chosen: NewPicture) {
    if (isSaving) return;
    setSaving(true);
    try {
      // A picture that can't be read gets its own message here, because the outer `catch` shows
      // none. The new error then skips the request and ends the loading state.
      const base64Str = await contentOf(chosen).catch(() => {
        toast('这张图片无法读取，请换一张');
        throw new Error('unreadable');
      });
      // The name is optional: an empty field is sent as an empty subject. Spaces around it are
      // removed first, so "A " and "A" describe the same submission.
      const asked = { kind, subject: name.trim() };
      // The digest represents the picture by a short text of 32 characters. It is computed from
      // the Base64 text, not from the decoded bytes, so the same picture must be encoded
      // identically to count as the same one.
      const digest = bytesToHex(md5(utf8ToBytes(base64Str)));
      // The description with the digest lets `sendOnce` recognise a repeated submission and give
      // it the same `sendId`. The picture itself is only passed to `add`. Anything that makes two
      // submissions different must therefore be part of the description.
      await sendOnce({ ...asked, digest }, (sendId) => add({ base64Str, subject: asked.subject, sendId }), {
        title: `${subject}可能已经保存了`,
        text: '上次没有收到答复。可以先看看是不是已经在那里了，以免重复',
        repeat: '再次提交',
      });
      toast(`${subject}已经保存`);
      // The opener reloads its list before this screen closes. `isSaving` stays true after a
      // success, because the form isn't needed again.
      onReload?.();
      close();
    } catch {
      // The user has already seen the error. The form keeps its content.
      setSaving(false);
    }
  }

  return (
    <BasePage navItems={{ title: { text: `添加${subject}` } }} isLoading={isSaving}>
      <FormPage>
        {picture ? (
          <>
            <Touchable aria-label="换一张图片" style={styles.picture} onPress={pick}>
              <Image source={{ uri: picture.uri }} resizeMode="contain" style={styles.image} />
            </Touchable>
            <Field label="名称" placeholder={`请输入${subject}名称`} value={name} onChangeText={setName} />
            <FormButton title="提交" isActive={!isSaving} onPress={() => void submit(picture)} />
          </>
        ) : (
          <View style={styles.ways}>
            <FormButton title="从相册上传" isActive onPress={pick} />
            {kind === 'qr' && <CodeMaker onMade={(made) => setPicture((chosen) => chosen ?? made)} />}
          </View>
        )}
      </FormPage>
    </BasePage>
  );
}

/**
 * Generates a QR code from text. If the user picks a picture from the album while the request is
 * running, the parent keeps that picture and ignores the generated code.
 */
function CodeMaker({ onMade }: { onMade: (picture: NewPicture) => void }) {
  const [content, setContent] = useState('');
  const [isMaking, setMaking] = useState(false);

  async function make() {
    setMaking(true);
    try {
      const { image } = await post({ url: API.qrImage, data: { url: content.trim() } });
      // The data URI serves the preview, and the bare Base64 text is what gets uploaded. After
      // this call the form replaces this component, so `isMaking` is reset only after a failure.
      onMade({ uri: `data:image/png;base64,${image}`, base64: image });
    } catch {
      // The request has already shown the error. The text stays in the field.
      setMaking(false);
    }
  }

  return (
    <>
      <Field
        label="在线生成"
        placeholder="请输入二维码内容（如网址、微信号等）"
        value={content}
        onChangeText={setContent}
      />
      <FormButton title="生成" isActive={visibleText(content) !== '' && !isMaking} onPress={() => void make()} />
    </>
  );
}

interface FieldProps {
  label: string;
  placeholder: string;
  value: string;
  onChangeText: (text: string) => void;
}

/**
 * The label is both shown above the input and used as its accessible name. The remaining props go
 * to the input unchanged, and the caller holds the value.
 */
function Field({ label, ...input }: FieldProps) {
  return (
    <View style={styles.field}>
      <Text style={styles.label}>{label}</Text>
      <TextInput
        {...input}
        aria-label={label}
        placeholderTextColor={Theme.commentForm.placeholderColor}
        style={styles.input}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { paddingTop: 60 },
  picture: {
    alignSelf: 'center',
    marginTop: 40,
    padding: 8,
    borderRadius: 8,
    backgroundColor: Theme.searchBox.background,
  },
  image: { width: 150, height: 150 },
  field: { marginHorizontal: 40, marginVertical: 30 },
  label: { marginBottom: 10, fontSize: 14, color: Colors.grey },
  input: {
    height: 44,
    paddingHorizontal: 12,
    borderRadius: 6,
    fontSize: 16,
    color: Theme.common.fontColor,
    backgroundColor: Theme.searchBox.background,
  },
});
