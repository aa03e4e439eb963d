/*
 * Works on a draft: ticks change only local state, and the Selection is written once, in finish.
 * Closing the preview in another way therefore leaves the selection as it was.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { PreviewButton, PreviewBar } from '@/widgets/PreviewBar';

import type { Selection } from './Selection';

/**
 * A full-screen preview of the selected pictures. Pictures that the user unticks are deselected only when the user taps
 * 完成.
 */
export function SelectionPreview({ selection }: { selection: Selection }) {
  // Copied once, so that unticked pictures stay in the viewer and can be ticked again.
  const [images] = useState(() => [...selection.images]);
  const [dropped, setDropped] = useState<readonly string[]>([]);
  // The index of the displayed picture, to which the checkbox in the toolbar applies.
  const [page, setPage] = useState(0);
  // Requires at least one selected picture when the preview opens.
  const { id } = images[page];
  const isTicked = !dropped.includes(id);
  const close = useCloseOverlay();

  function finish() {
    // Filtering the copy keeps the order of selection. If the second of three pictures is dropped,
    // the third one gets number 2.
    selection.set(images.filter((image) => !dropped.includes(image.id)));
    close();
  }

  return (
    <ImageLightBoxNew
      images={images}
      enableDownload={false}
      onChange={setPage}
      toolBar={
        <PreviewBar>
          <PreviewButton title="完成" onPress={finish} />
          <Touchable
            role="checkbox"
            aria-checked={isTicked}
            style={styles.tick}
            onPress={() => setDropped(isTicked ? [...dropped, id] : dropped.filter((each) => each !== id))}
          >
            <View style={[styles.box, isTicked && styles.ticked]}>
              {isTicked && <Icons.Ionicons name="md-checkmark" size={12} color="#fff" />}
            </View>
            <Text style={styles.text}>选择</Text>
          </Touchable>
        </PreviewBar>
      }
    />
  );
}

const styles = StyleSheet.create({
  tick: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 50, paddingHorizontal: 20 },
  box: {
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: '#fff',
  },
  ticked: { borderColor: '#00cd66', backgroundColor: '#00cd66' },
  text: { fontSize: 16, color: '#fff' },
});
