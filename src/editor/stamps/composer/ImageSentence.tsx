/**
 * A photo with a sentence. The view is laid out larger than the screen shows it and scaled down, so that the picture
 * captured from it is sharp.
 */
import { type Ref, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { contrastTo } from '@/editor/controls/colorValue';
import { Touchable } from '@/kit/Touchable';
import { Sentence } from '@/models/Sentence';
import { capturedView } from '@/platform/capturedView';
import { LargePicture } from '@/platform/LargePicture';
import { fitSquare } from '@/platform/pictureSizes';
import { pressedByWords, textShadow } from '@/platform/textShadow';
import { Constants } from '@/services/Constants';
import { Screen } from '@/theme/Screen';

import type { Size } from '../../component';
import { SvgItem } from '../badges/SvgItem';
import type { StampLook } from '../look';
import type { StampProps } from '../StampFrame';
import { WaterMark } from '../WaterMark';
import {
  type Composition,
  isLightAt,
  longestFinished,
  photoBox,
  shortest,
  type TextName,
  usualColor,
  usualPlaces,
  type WrittenText,
} from './composition';
import { FloatingText } from './FloatingText';
import { Words } from './Words';

const scale = Constants.viewShotScale;

interface Props {
  composition: Composition;
  onChange: (change: (composition: Composition) => Composition) => void;
  /** The selected text, or the name of the selected badge. */
  selected?: string;
  onSelect: (name?: string) => void;
  onEdit: (name: TextName) => void;
  /** The space that is available on the screen, in points. */
  room: Size;
  /** A ref to the view from which the finished picture is captured. */
  pictureRef: Ref<View>;
}

export function ImageSentence({ composition, onChange, selected, onSelect, onEdit, room, pictureRef }: Props) {
  const { imageStyle, photo, shade } = composition;
  const box = photoBox(composition, room);
  const [drawn, setDrawn] = useState(box);
  const [isDragging, setDragging] = useState(false);
  const large = { width: box.width * scale, height: box.height * scale };
  const parts = { composition, box, selected, onSelect, onEdit, onChange };
  const isBeside = imageStyle === 5;

  return (
    <ScrollView
      horizontal={isBeside}
      scrollsToTop={!isBeside}
      scrollEnabled={imageStyle > 3 && !isDragging}
      style={[room, styles.room]}
    >
      <Touchable
        accessible={false}
        style={[styles.middle, { minWidth: room.width, minHeight: room.height }]}
        onPress={() => onSelect()}
      >
        <View style={drawn}>
          <View
            ref={pictureRef}
            {...capturedView}
            style={[
              styles.picture,
              imageStyle > 3 && styles.onPaper,
              isBeside ? styles.beside : { width: large.width },
            ]}
            onLayout={({ nativeEvent: { layout } }) =>
              setDrawn({ width: layout.width / scale, height: layout.height / scale })
            }
          >
            <View>
              <LargePicture
                source={{ uri: photo.uri }}
                pixels={fitSquare(large, longestFinished, true)}
                resizeMode="cover"
                style={large}
              />
              <View style={[styles.shade, { opacity: shade }]} />
            </View>
            {imageStyle < 4 && <FloatingTexts {...parts} />}
            {imageStyle === 4 && <PaperBelow {...parts} />}
            {isBeside && <PaperBeside {...parts} />}
            <Stamps {...parts} onDragging={setDragging} />
          </View>
        </View>
      </Touchable>
    </ScrollView>
  );
}

interface PartProps extends Pick<Props, 'composition' | 'onChange' | 'selected' | 'onSelect' | 'onEdit'> {
  box: Size;
}

const contentOf = ({ sentence }: Composition) => sentence?.content ?? '';

function FloatingTexts({ composition, onChange, selected, onSelect, onEdit, box }: PartProps) {
  const { sentence, upright } = composition;
  const [sizes, setSizes] = useState<Partial<Record<TextName, Size>>>({});
  const none = { width: 0, height: 0 };
  const places = usualPlaces(composition, box, { content: none, author: none, ...sizes });
  const origin = new Sentence(sentence).getAuthorSource();

  const frame = (name: TextName) => ({
    text: composition[name],
    photo: box,
    scale,
    usualPlace: places[name],
    size: sizes[name],
    onSize: (size: Size) => setSizes((known) => ({ ...known, [name]: size })),
    isSelected: selected === name,
    isUpright: upright !== undefined,
    onSelect: () => onSelect(name),
    onEdit: () => onEdit(name),
    onChange: (change: Partial<WrittenText>) =>
      onChange((before) => ({ ...before, [name]: { ...before[name], ...change } })),
  });
  const look = (text: WrittenText) => {
    const color = text.color ?? usualColor(composition);
    return {
      text,
      scale,
      upright,
      color,
      style: textShadow({ color: `${contrastTo(color)}73`, radius: 3 * scale }),
    };
  };
  const { content, author } = composition;
  return (
    <>
      <FloatingText {...frame('content')} hasLength>
        <Words {...look(content)} fontSize={18} room={Math.max((content.length ?? box.height - 20) - 22, shortest)}>
          {contentOf(composition)}
        </Words>
      </FloatingText>
      {!!origin && (
        <FloatingText {...frame('author')}>
          <Words {...look(author)} fontSize={12}>
            {origin}
          </Words>
        </FloatingText>
      )}
    </>
  );
}

const onPaper = { scale, color: Constants.color.black5 };

function useWritten({ composition, selected, onSelect, onEdit }: PartProps) {
  const { author, source } = composition.sentence ?? {};
  const origin = author && `「${[author, source].filter(Boolean).join(' - ')}」`;
  const touch = (name: TextName) => ({
    style: [styles.written, selected === name && styles.selected],
    onPress: () => onSelect(name),
    onDoublePress: () => onEdit(name),
    pointerEvents: pressedByWords,
  });
  return { origin, touch };
}

function PaperBelow(props: PartProps) {
  const { composition } = props;
  const { origin, touch } = useWritten(props);
  return (
    <View style={styles.paperBelow}>
      <Touchable {...touch('content')}>
        <Words {...onPaper} text={{ ...composition.content, zoom: 1 }} fontSize={16} lineHeight={1.5}>
          {contentOf(composition)}
        </Words>
      </Touchable>
      {!!origin && (
        <Touchable {...touch('author')}>
          <Words {...onPaper} text={{ ...composition.author, zoom: 1 }} fontSize={12} lineHeight={2}>
            {origin}
          </Words>
        </Touchable>
      )}
    </View>
  );
}

function PaperBeside(props: PartProps) {
  const { composition, box } = props;
  const { origin, touch } = useWritten(props);
  const look = { ...onPaper, upright: 'right', room: box.height - 42 } as const;
  return (
    <View style={[styles.paperBeside, { height: box.height * scale }]}>
      {!!origin && (
        <Touchable {...touch('author')}>
          <Words {...look} text={{ ...composition.author, zoom: 1 }} fontSize={12}>
            {origin}
          </Words>
        </Touchable>
      )}
      <Touchable {...touch('content')}>
        <Words {...look} text={{ ...composition.content, zoom: 1 }} fontSize={16}>
          {contentOf(composition)}
        </Words>
      </Touchable>
    </View>
  );
}

function Stamps({
  composition,
  onChange,
  selected,
  onSelect,
  box,
  onDragging,
}: PartProps & Pick<StampProps, 'onDragging'>) {
  const { imageStyle, badges, watermark } = composition;
  const photo = { imageStyle, ...box, isLightAt: isLightAt(composition, box) };
  const shared = { photo, scale, onDragging };
  const changeBadge = (name: string) => (change: Partial<StampLook>) =>
    onChange((before) => ({ ...before, badges: { ...before.badges, [name]: { ...before.badges[name], ...change } } }));
  return (
    <View style={styles.stamps}>
      {Object.entries(badges).map(([name, look]) => (
        <SvgItem
          key={name}
          {...shared}
          name={name}
          slot={look.slot}
          look={look}
          onChange={changeBadge(name)}
          isSelected={selected === name}
          onSelect={(isSelected) => onSelect(isSelected ? name : undefined)}
        />
      ))}
      <WaterMark
        {...shared}
        look={watermark}
        onChange={(change) => onChange((before) => ({ ...before, watermark: { ...before.watermark, ...change } }))}
        onSelect={() => onSelect()}
      />
    </View>
  );
}

const paperEdge = '#f0f0f0';
const styles = StyleSheet.create({
  room: { flexGrow: 0, backgroundColor: Constants.color.black5 },
  middle: { alignItems: 'center', justifyContent: 'center' },
  picture: {
    position: 'absolute',
    left: 0,
    top: 0,
    overflow: 'hidden',
    transformOrigin: 'top left',
    transform: [{ scale: 1 / scale }],
  },
  onPaper: { backgroundColor: '#fff' },
  beside: { flexDirection: 'row' },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: '#000', pointerEvents: 'none' },
  stamps: { position: 'absolute', left: 0, top: 0, pointerEvents: 'box-none' },
  written: { borderWidth: scale, borderColor: 'transparent' },
  selected: { borderColor: Constants.color.yellow },
  paperBelow: {
    minHeight: Math.round(0.335 * Screen.width) * scale,
    paddingVertical: 20 * scale,
    paddingLeft: 20 * scale,
    paddingRight: 70 * scale,
    gap: 6 * scale,
    borderWidth: 1,
    borderTopWidth: 0,
    borderColor: paperEdge,
    backgroundColor: '#fff',
  },
  paperBeside: {
    flexDirection: 'row',
    paddingVertical: 20 * scale,
    paddingHorizontal: 30 * scale,
    gap: 20 * scale,
    borderWidth: 1,
    borderLeftWidth: 0,
    borderColor: paperEdge,
    backgroundColor: '#fff',
  },
});
