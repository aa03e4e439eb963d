import { type ReactNode, useState } from 'react';
import { Image, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import type { PictureReference } from '@/models/pickedPictures';
import type { LoginRecord } from '@/api/people';
import { Images } from '@/services/Images';
import { toast } from '@/services/tools/feedback';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { FormButton } from '@/widgets/form/FormButton';
import { FormPage } from '@/widgets/form/FormPage';

export interface UploaderParams {
  /** Told when the picture is kept. */
  onReload?: () => void;
  _parent?: { reload?(): void };
}

/** A picture and, when it was made here, its content as Base64. */
export interface NewPicture {
  uri: string;
  base64?: string;
}

interface Props extends UploaderParams {
  /** "二维码", "LOGO" */
  subject: string;
  save: (picture: { base64Str: string; subject: string }) => Promise<{ user: LoginRecord }>;
  /** Another way to a picture than the album. */
  maker?: (setPicture: (picture: NewPicture) => void) => ReactNode;
}

const largestSide = 500;

/** Takes a picture, gives it a name and keeps it for the user's own pictures. */
export function PictureUploader({ subject, save, maker, onReload, _parent }: Props) {
  const navigator = useNavigator();
  const [picture, setPicture] = useState<NewPicture>();
  const [name, setName] = useState('');
  const [isSaving, setSaving] = useState(false);

  function pick() {
    const selectImage = ({ uri }: PictureReference) => setPicture({ uri });
    navigator.push('imagePicker', { from: 'template', _parent: { selectImage } });
  }

  async function contentOf({ uri, base64 }: NewPicture): Promise<string> {
    if (base64) return base64;
    const copy = await Images.resizeImage({ uri, resizeSize: largestSide, picType: 'PNG', quality: 100 });
    return copy.base64!;
  }

  async function submit(chosen: NewPicture) {
    if (isSaving) return;
    setSaving(true);
    try {
      const base64Str = await contentOf(chosen).catch(() => {
        toast('这张图片无法读取，请换一张');
        throw new Error('unreadable');
      });
      const { user } = await save({ base64Str, subject: name.trim() });
      User.saveToken(user);
      toast(`${subject}已经保存`);
      if (onReload) onReload();
      else _parent?.reload?.();
      navigator.pop();
    } catch {
      // The user has been told; the form stays as it is.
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
            {maker?.(setPicture)}
          </View>
        )}
      </FormPage>
    </BasePage>
  );
}

interface FieldProps {
  label: string;
  placeholder: string;
  value: string;
  onChangeText: (text: string) => void;
}

export function Field({ label, ...input }: FieldProps) {
  return (
    <View style={styles.field}>
      <Text style={styles.label}>{label}</Text>
      <TextInput {...input} aria-label={label} placeholderTextColor={Theme.commentForm.placeholderColor} style={styles.input} />
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { paddingTop: 60 },
  picture: { alignSelf: 'center', marginTop: 40, padding: 8, borderRadius: 8, backgroundColor: Theme.searchBox.background },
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
