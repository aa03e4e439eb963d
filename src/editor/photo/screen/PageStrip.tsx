import { useEffect, useRef, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Touchable } from '@/kit/Touchable';
import { capture } from '@/platform/capture';
import { allCome } from '@/platform/ComingPicture';
import { files } from '@/platform/files';
import { RetriedImage } from '@/platform/RetriedImage';
import { pictureSource } from '@/templates/pictures';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import addImage from '~assets/images/btn_add_image.png';

import { useStateOf } from '../../workbench/bench';
import { defaultPicture } from '../document/documentEdits';
import { maxPages } from './pages';
import type { OpenPage } from './usePages';

interface Props {
  pages: OpenPage[];
  active: number;
  onSelect: (index: number) => void;
  onAdd: () => void;
}

const side = 28;
const gap = 8;
/** The left edge of the strip, to the right of the undo and redo buttons, in points. */
const left = 90;

/** The thumbnails of all pages, and the button that adds pages. */
export function PageStrip({ pages, active, onSelect, onAdd }: Props) {
  const strip = useRef<ScrollView>(null);
  useEffect(() => {
    const middle = active * (side + gap) - Screen.width / 2 + left;
    strip.current?.scrollTo({ x: Math.max(middle, 0) });
  }, [active]);

  return (
    <Strip ref={strip} style={styles.strip} contentContainerStyle={styles.row}>
      {pages.map((page, index) => (
        <PageTile
          key={index}
          page={page}
          isOne={pages.length === 1}
          index={index}
          active={active}
          onPress={() => onSelect(index)}
        />
      ))}
      {pages.length < maxPages && (
        <Touchable aria-label="添加图片" onPress={onAdd}>
          <Image source={addImage} style={styles.add} />
        </Touchable>
      )}
    </Strip>
  );
}

interface TileProps {
  page: OpenPage;
  /** Whether this page is the only one. */
  isOne: boolean;
  index: number;
  /** The index of the visible page. */
  active: number;
  onPress: () => void;
}

/** The time without changes after which a thumbnail is updated, in milliseconds. */
const restTime = 600;

/**
 * Returns the URI of an up-to-date thumbnail. Returns undefined if the page looks like its original picture. The
 * thumbnail can only be made while the page is rendered, which is the case for the visible page and its neighbours.
 */
function useSmallPicture({ canvas, picture }: OpenPage, isWanted: boolean, active: number): string | undefined {
  const document = useStateOf(canvas, (state) => state.document);
  const isSelected = useStateOf(canvas, (state) => Boolean(state.selectedId));
  /** Whether the page has been rendered yet. */
  const isInitialized = useStateOf(canvas, (state) => state.initialized);
  const [made, setMade] = useState({ document: picture && document, uri: '' });
  const isOld = made.document !== document;

  useEffect(() => {
    if (!isWanted || !isOld || isSelected) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      if (!canvas.documentView) return;
      const width = side * Screen.pixelRatio;
      const size = { width, height: Math.round((width * document.height) / document.width) };
      const taken = await allCome(canvas.picturesToCome)
        .then(() => capture.view(canvas.documentView!, { ...size, format: 'PNG' }))
        .catch(() => undefined);
      if (taken && isCurrent) setMade({ document, uri: taken.uri });
    }, restTime);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [canvas, document, isWanted, isOld, isSelected, isInitialized, active]);

  useEffect(() => () => void (made.uri && files.remove(made.uri).catch(() => undefined)), [made.uri]);
  return made.uri || undefined;
}

function PageTile({ page, isOne, index, active, onPress }: TileProps) {
  const { canvas, picture } = page;
  const isActive = index === active;
  const document = useStateOf(canvas, (state) => state.document);
  const changed = useSmallPicture(page, !isOne, active);
  /** The photo that is on the page now. The user may have replaced or removed the original photo. */
  const shown = defaultPicture(document)?.data.uri;
  const photo = changed ?? (shown === picture?.uri ? (picture?.thumb ?? shown) : shown);
  return (
    <Touchable
      aria-label={`第${index + 1}张`}
      aria-current={isActive}
      style={[styles.page, { backgroundColor: document.backgroundColor }, isActive && styles.active]}
      onPress={onPress}
    >
      {photo && <RetriedImage source={pictureSource(photo)} style={StyleSheet.absoluteFill} />}
      {!isActive && <View style={styles.veil} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  strip: { position: 'absolute', left, right: 0, bottom: 10, height: 40 },
  row: { alignItems: 'center', gap, paddingRight: 20 },
  page: { width: side, height: side, overflow: 'hidden' },
  active: { height: 36, borderWidth: 1, borderColor: Colors.goldenYellow },
  veil: { ...StyleSheet.absoluteFill, backgroundColor: '#33333366' },
  add: { width: side, height: side },
});
