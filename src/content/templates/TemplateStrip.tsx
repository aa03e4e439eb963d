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
  /** The total number of templates in the section, of which only some are shown. */
  total?: number;
  templates?: TemplateRecord[];
  /** Called with the template and the address of the smaller copy that its tile shows. */
  onPress: (template: TemplateRecord, shownCopy: string) => void;
  /** Opens the list of all templates in the section. */
  onMore?: () => void;
}

/** A section of the template catalogue: a heading and a horizontal row of templates. */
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
            onPress={(shownCopy) => onPress(template, shownCopy)}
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
