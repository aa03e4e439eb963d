import { StyleSheet, View } from 'react-native';

import type { TemplateRecord } from '@/api/templates';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { StripTile } from '@/widgets/PhotoTile';

import { withPicture } from './templateGroups';

interface Props {
  title: string;
  /** How many there are in all. */
  total?: number;
  templates?: TemplateRecord[];
  onPress: (template: TemplateRecord) => void;
  /** Shows all of them. */
  onMore?: () => void;
}

/** Some templates in a row to scroll sideways. */
export function TemplateStrip({ title, total, templates, onPress, onMore }: Props) {
  return (
    <View style={styles.section}>
      <Touchable style={styles.head} onPress={onMore}>
        <Text style={styles.title}>
          {title}
          {total !== undefined && <Text style={styles.total}> ({total})</Text>}
        </Text>
        {onMore && <Text style={styles.more}>查看全部</Text>}
      </Touchable>
      <Strip contentContainerStyle={styles.strip}>
        {withPicture(templates).map((template) => (
          <StripTile
            key={template.id}
            label={template.name}
            address={template.imageThumb}
            width={template.width}
            height={template.height}
            onPress={() => onPress(template)}
          />
        ))}
      </Strip>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingBottom: 12, backgroundColor: Theme.background },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    paddingVertical: 12,
  },
  title: { fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  total: { fontSize: 13, fontWeight: 'normal', color: Colors.grey },
  more: { fontSize: 12, color: Colors.grey },
  strip: { gap: 8, paddingHorizontal: 15 },
});
