import { StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { CheckMark } from '@/widgets/form/CheckBox';

import { withSaveOption } from './choices';
import type { PublishForm } from './usePublishForm';

/** A checkbox to save the picture to the device's photo album, too. */
export function AlbumCheck({ choices: { saveOption, templateOption }, decide }: PublishForm) {
  const checked = saveOption === 1;
  const toggle = () => decide(withSaveOption(saveOption === 0 ? 1 : 0, templateOption));
  return (
    <Touchable role="checkbox" aria-checked={checked} aria-label="保存到相册" style={styles.row} onPress={toggle}>
      <CheckMark size={16} checked={checked} activeColor="#191A1D" activeBackgroundColor={Colors.goldenYellow} />
      <Text style={styles.text}>保存到相册</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 8,
    marginTop: 12,
    marginHorizontal: 17,
  },
  text: { fontSize: 14, color: Theme.common.fontColor },
});
