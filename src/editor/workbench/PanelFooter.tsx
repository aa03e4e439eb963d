import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

import { useBench } from './bench';

interface Props {
  subject?: string;
  /**
   * The distance between the lower edges of the footer and of its parent, in points. By default the footer lies 100
   * points below its parent.
   */
  bottom?: number;
  /** Called by both buttons. By default they close the panel that is open on the workbench. */
  onHide?: () => void;
}

/** The footer of a panel. Changes are applied immediately, so both buttons only close the panel. */
export function PanelFooter({ subject, bottom, onHide }: Props) {
  const bench = useBench();
  const hide = onHide ?? bench.closePanel;
  return (
    <View style={[styles.footer, { bottom: bottom || -100 }]}>
      <Touchable aria-label="关闭" style={styles.button} onPress={hide}>
        <Icons.Ionicons name="md-close" size={20} color={Theme.common.fontColor} />
      </Touchable>
      <Text maxScale={1} style={styles.subject}>
        {subject}
      </Text>
      <Touchable aria-label="完成" style={styles.button} onPress={hide}>
        <Icons.Ionicons name="md-checkmark" size={20} color={Theme.common.fontColor} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  button: { width: 60, height: 50, alignItems: 'center', justifyContent: 'center' },
  subject: { fontSize: 14, color: Theme.common.fontColor },
});
