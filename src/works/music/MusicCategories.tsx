import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

export interface MusicCategory {
  id: number;
  category_name: string;
  category_icon: string;
  /** The tags that are searched for when the user selects the category. */
  category_tags: string;
}

interface Props {
  selected?: MusicCategory;
  onSelect: (category: MusicCategory) => void;
}

/**
 * The delay before the categories are requested, in milliseconds. The opening animation of the music library has ended
 * by then.
 */
const START = 200;

function useCategories() {
  const [categories, setCategories] = useState<MusicCategory[]>([]);
  useEffect(() => {
    const timer = setTimeout(() => {
      post({ url: API.medias.categories, data: { type: 'audio' } }).then(
        ({ data }) => setCategories(data ?? []),
        // The request has already shown the error. The library stays usable without the categories.
        () => undefined,
      );
    }, START);
    return () => clearTimeout(timer);
  }, []);
  return categories;
}

export function MusicCategories({ selected, onSelect }: Props) {
  const categories = useCategories();
  if (categories.length === 0) return null;
  return (
    <Strip keyboardShouldPersistTaps="always" style={styles.row}>
      {categories.map((category) => {
        const isSelected = category.id === selected?.id;
        return (
          <Touchable
            key={category.id}
            aria-selected={isSelected}
            style={styles.category}
            onPress={() => onSelect(category)}
          >
            <RetriedImage source={{ uri: category.category_icon }} style={styles.icon} />
            <Text numberOfLines={1} style={[styles.name, isSelected && styles.selectedName]}>
              {category.category_name}
            </Text>
          </Touchable>
        );
      })}
    </Strip>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  category: { width: 80, alignItems: 'center', paddingVertical: 10 },
  icon: { width: 32, height: 32 },
  name: { marginTop: 6, fontSize: 12, color: Colors.grey },
  selectedName: { fontWeight: 'bold', color: Theme.common.fontColor },
});
