/*
 * Shows a size slider, and a colour row for stickers whose colour can change. Both report to
 * `onStyleUpdate`; the callbacks for border, shadow and data aren't used here.
 */
import { StyleSheet, View } from 'react-native';

import type { StylePanelProps } from '../../../component';
import { ColorRow } from '../../../controls/ColorRow';
import { SizeSlider } from '../../../controls/sizeSliders';
import { PanelFooter } from '../../../workbench/PanelFooter';
import { SheetHeader } from '../../../workbench/SheetHeader';
import type { ImageRecord } from './record';

interface Props extends StylePanelProps<ImageRecord> {
  /**
   * This is both the text for the footer and the switch for the colour row: a logo never gets that
   * row, even if `canChangeColor` is set.
   */
  subject: '贴纸编辑' | 'LOGO编辑';
}

/** The settings for the size and colour of a sticker, or the size of a logo. */
export function StickerEditPanel({ component, page, subject, onStyleUpdate }: Props) {
  const { style, viewbox, canChangeColor } = component;
  return (
    <View style={styles.panel}>
      <SheetHeader hideRightIcon />
      <SizeSlider minValue={20} maxWidth={page.width} value={style} viewbox={viewbox} onChange={onStyleUpdate} />
      {subject === '贴纸编辑' && canChangeColor && (
        <ColorRow
          name="tintColor"
          subject="颜色"
          value={style.tintColor}
          includeOpacity={false}
          onChange={onStyleUpdate}
        />
      )}
      <PanelFooter subject={subject} />
    </View>
  );
}

const styles = StyleSheet.create({ panel: { height: 200 } });
