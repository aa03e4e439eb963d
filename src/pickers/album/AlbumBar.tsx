import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { type Selection, useSelectedImages } from './Selection';
import { SelectionPreview } from './SelectionPreview';

interface Props {
  selection: Selection;
  /** The name of the selected album. */
  name: string;
  groupsShown: boolean;
  /** Whether there is a button to preview the selected pictures. Videos have no preview. */
  hasPreview: boolean;
  onToggleGroups: () => void;
}

/**
 * The bar below the album's pictures, with a button to choose another album, a preview of the selected pictures, and
 * their number.
 */
export function AlbumBar({ selection, name, groupsShown, hasPreview, onToggleGroups }: Props) {
  const { length } = useSelectedImages(selection);

  function showImageViewer() {
    if (selection.take()) Siblings.show(<SelectionPreview selection={selection} />);
  }

  return (
    <View style={styles.bar}>
      <Touchable aria-expanded={groupsShown} style={styles.album} onPress={onToggleGroups}>
        <Text numberOfLines={1} style={[styles.text, styles.name]}>
          {name}
        </Text>
        <Icons.Ionicons
          name={groupsShown ? 'ios-arrow-up' : 'ios-arrow-down'}
          size={16}
          color={Theme.common.fontColor}
        />
      </Touchable>
      {hasPreview && (
        <Touchable style={styles.preview} onPress={showImageViewer}>
          <Text style={styles.text}>预览</Text>
        </Touchable>
      )}
      <Text style={styles.text}>{`${length}/${selection.allowMax}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: Screen.isIPhoneX ? 80 : 60,
    paddingHorizontal: 15,
    paddingBottom: Screen.isIPhoneX ? 20 : 0,
    backgroundColor: Theme.backgroundLight,
  },
  album: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, height: 60 },
  preview: { height: 60, justifyContent: 'center', paddingHorizontal: 10 },
  name: { flexShrink: 1 },
  text: { fontSize: 16, color: Theme.common.fontColor },
});
