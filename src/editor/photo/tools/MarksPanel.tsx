/*
 * Draws a sheet with four segments, in which a choice becomes a new component on the canvas or,
 * for the styles of the signature, a change of the stored settings. Only the selected segment is
 * mounted, and none before the first opening. After adding a code or a logo the sheet closes,
 * while the signatures leave it open. Logos are the only choice that may have to wait, as their
 * size is measured first.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import type { ElementRecord } from '@/api/catalogue';
import type { OwnPicture } from '@/api/ownPictures';
import { getElements } from '@/content/elements/elementLists';
import { OwnPictureGrid } from '@/content/ownPictures/OwnPictureGrid';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { pictures } from '@/platform/pictures';
import { RetriedImage } from '@/platform/RetriedImage';
import { isPackaged } from '@/templates/pictures';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

import { SegmentTabs } from '../../controls/SegmentTabs';
import { EditorSheet } from '../../workbench/EditorSheet';
import type { DocumentComponent } from '../document/types';
import { createImage } from '../kinds/image/record';
import { createQr } from '../kinds/qr/record';
import { useWatermarkChange, useWatermarkSettings } from '../kinds/watermark/settings';
import { type SignatureStyle, SignatureStyles } from '../kinds/watermark/SignatureStyles';
import { createYinzhang } from '../kinds/yinzhang/record';
import { SealShapePicker } from '../kinds/yinzhang/SealShapePicker';
import { componentOf } from './elements/elementComponent';
import type { SheetProps } from './tool';
import { coveredBelow, useToolSheet } from './useToolSheet';

/**
 * The distance by which the panel slides up, in points. `useToolSheet` and `coveredBelow` have to
 * get the same value.
 */
const rise = 450;

/**
 * The size assumed for a logo that comes with the app, or that can't be measured.
 */
const unmeasured = { width: 200, height: 200 };

/**
 * `SIGNATURE` is 0 and so counts as false. Tests for a missing segment have to use `??` or a
 * comparison, not `||`.
 */
const [SIGNATURE, SEAL, LOGO, CODE] = [0, 1, 2, 3];
const segments = [
  { value: SIGNATURE, label: '签名' },
  { value: SEAL, label: '印章' },
  { value: LOGO, label: 'LOGO' },
  { value: CODE, label: '二维码' },
];

/** The tool 水印: adds signatures, seals, logos and QR codes. */
export function MarksPanel(props: SheetProps) {
  const { canvas } = props;
  /** Undefined until the panel has been opened, so that its content is loaded only then. */
  const [segment, setSegment] = useState<number>();
  // The default value applies only while the state is undefined: the first opening shows the
  // signatures, and a later one shows the segment that was left.
  const { sheet, hide } = useToolSheet(props, rise, () => setSegment((shown = SIGNATURE) => shown));
  const changeSettings = useWatermarkChange();
  const add = (component: DocumentComponent) => canvas().onAddComponent(component);

  function addCode(code: OwnPicture) {
    add(createQr(code));
    hide();
  }
  // For a logo that comes with the app nothing is awaited, so it is added at once. For another
  // one, a failed measurement falls back to `unmeasured`, so the logo is still added, with a
  // square `viewbox`.
  async function addLogo({ url: uri }: OwnPicture) {
    // Remembers the open tool before the wait, to be compared afterwards. After a double tap, the
    // first call adds the logo and closes the panel; the second then finds another value in
    // `state.tool` and stops.
    const { tool } = canvas().state;
    const viewbox = isPackaged(uri) ? unmeasured : await pictures.measure(uri).catch(() => unmeasured);
    // The panel is closed if the user has tapped twice, or has gone on while the picture was loading.
    if (canvas().state.tool !== tool) return;
    add(createImage({ name: 'logo', uri, viewbox }));
    hide();
  }

  return (
    <EditorSheet
      ref={sheet}
      showHeader
      rightIcon="md-checkmark"
      onHide={hide}
      headerMain={<SegmentTabs segments={segments} active={segment ?? SIGNATURE} onSelect={setSegment} />}
    >
      <View style={styles.body}>
        {segment === SIGNATURE && (
          <Signatures
            onStyle={(watermarkType) => {
              // The style is part of the settings and not of the page's look. That is why it is
              // saved there first, and the canvas is then called without a look.
              changeSettings({ watermarkType });
              canvas().changeWatermark();
            }}
            onElement={(element) => {
              // Not every element yields a component; a tap on one that doesn't adds nothing.
              const component = componentOf(element);
              if (component) add(component);
            }}
          />
        )}
        {segment === SEAL && <SealShapePicker onAddYinzhang={(shape) => add(createYinzhang(shape))} onHide={hide} />}
        {segment === LOGO && <OwnPictureGrid kind="logo" onChoose={(logo) => void addLogo(logo)} />}
        {segment === CODE && <OwnPictureGrid kind="qr" onChoose={addCode} />}
      </View>
    </EditorSheet>
  );
}

interface SignaturesProps {
  onStyle: (style: SignatureStyle) => void;
  onElement: (element: ElementRecord) => void;
}

/**
 * The order of the keys is the order of the tiles and gives them their numbers: the first key is
 * labelled 签名样式1. `Object.keys` returns plain strings, hence the cast.
 */
const lineStyles = Object.keys(SignatureStyles) as SignatureStyle[];

/** The styles for the user's own signature, and the service's elements with handwritten English lettering. */
function Signatures({ onStyle, onElement }: SignaturesProps) {
  // May be missing, in which case no style is marked as chosen.
  const settings = useWatermarkSettings();
  // `post` shows errors to the user. The app's own styles are available without the response.
  const { value: elements = [] } = useLoad(() => getElements('英文签名'));
  return (
    <ScrollView contentContainerStyle={styles.grid}>
      {lineStyles.map((style, index) => {
        // The name needs its capital letter, since JSX would take a lower-case one for a built-in
        // element.
        const Signature = SignatureStyles[style];
        const isChosen = style === settings?.watermarkType;
        return (
          <Touchable
            key={style}
            role="radio"
            aria-label={`签名样式${index + 1}`}
            aria-checked={isChosen}
            style={[styles.tile, isChosen && styles.chosen]}
            onPress={() => onStyle(style)}
          >
            <Signature>你的名字</Signature>
          </Touchable>
        );
      })}
      {elements.map((element) => (
        <Touchable key={element.id} aria-label={element.name} style={styles.tile} onPress={() => onElement(element)}>
          <RetriedImage source={{ uri: element.imageThumb }} resizeMode="contain" style={styles.picture} />
        </Touchable>
      ))}
    </ScrollView>
  );
}

const gap = 10;
/**
 * Four tiles in a row, with three gaps and a padding of 15 on either side, rounded down so that
 * the fourth doesn't wrap. At 390 points, (390 - 30 - 30) / 4 = 82.5 becomes 82.
 */
const side = Math.floor((Screen.width - 30 - 3 * gap) / 4);

/**
 * The tiles have a transparent border from the start, so choosing one only changes its colour and
 * doesn't shift what is inside.
 */
const styles = StyleSheet.create({
  body: { flex: 1, marginBottom: coveredBelow(rise) },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap, paddingHorizontal: 15, paddingVertical: 8 },
  tile: {
    width: side,
    height: side,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 6,
    backgroundColor: '#2b2c31',
  },
  chosen: { borderColor: Colors.goldenYellow },
  picture: { width: side - 16, height: side - 16 },
});
