import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import save from '~assets/images/btn_save.png';

interface Props {
  /** Saves the work as a draft. Undefined if there is nothing to save. */
  onSaveDraft?: () => void;
  /** The label of the main button: publish, or only save. */
  title: '发布' | '保存';
  onPublish: () => void;
}

export function ActionRow({ onSaveDraft, title, onPublish }: Props) {
  return (
    <View style={styles.row}>
      {onSaveDraft && (
        <Touchable style={styles.draft} onPress={onSaveDraft}>
          <View style={styles.disc}>
            <Image source={save} style={styles.icon} />
          </View>
          <Text withoutScale style={styles.draftText}>
            存草稿
          </Text>
        </Touchable>
      )}
      <Touchable style={[styles.publish, !onSaveDraft && styles.wide]} onPress={onPublish}>
        <Text style={styles.publishText}>{title}</Text>
      </Touchable>
    </View>
  );
}

const { background, fontColor } = Theme.editor.button;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 24,
    marginHorizontal: 15,
  },
  draft: { alignItems: 'center', width: 50 },
  disc: {
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#27262B',
  },
  icon: { width: 16, height: 16 },
  draftText: { marginTop: 4, fontSize: 11, color: Theme.common.fontColor },
  publish: {
    width: Math.min(270, Screen.width - 105),
    height: 45,
    borderRadius: 22.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: background,
  },
  wide: { width: Screen.width - 30 },
  publishText: { fontSize: 17, fontWeight: '500', color: fontColor },
});
