/** The markup tags that this editor renders in its own way, in addition to the standard tags. */
import { useContext, useId, useState } from 'react';
import { processColor, StyleSheet, View, type ViewProps } from 'react-native';
import { Defs, G, LinearGradient, Path, Rect, Stop } from 'react-native-svg';

import { Touchable } from '@/kit/Touchable';
import { ComingPicture } from '@/platform/ComingPicture';
import type { PictureSize } from '@/platform/contracts';
import { LetterDrawing } from '@/platform/LetterDrawing';
import { system } from '@/platform/system';
import { pressedByWords } from '@/platform/textShadow';
import { parseCssStyle, splitStyle } from '@/templates/markup/cssStyle';
import type { TagProps, Tags } from '@/templates/markup/Markup';
import { standardTags } from '@/templates/markup/tags/standardTags';
import type { MarkupNode } from '@/templates/markup/tree';
import { pictureSource } from '@/templates/pictures';

import { SvgItem } from '../../stamps/badges/SvgItem';
import { newLook, type StampLook } from '../../stamps/look';
import type { MarkupDocument } from '../document';
import { changeComponent } from '../edits';
import { useMarkupBench, useMarkupState } from '../MarkupBench';
import { openSelected } from '../tools/componentTools';
import { CroppedPicture } from './CroppedPicture';
import { PartContext } from './part';

const wholeNumber = (text = '') => parseInt(text) || 0;

/**
 * Whether a node's height is a percentage. The view between the node and its box must then be as high as the box,
 * because browsers calculate the percentage from that view.
 */
const fillsBox = (node: MarkupNode) =>
  typeof node !== 'string' && typeof parseCssStyle(node.attributes.style).height === 'string';

interface TouchableTagProps extends TagProps, Pick<ViewProps, 'pointerEvents'> {
  label?: string;
}

/**
 * A `touchable` tag. The first tap selects the component or the text, and the next one opens it. The app's hints tell
 * users to tap twice.
 */
function TouchableTag({ label, pointerEvents, style, nodes, children }: TouchableTagProps) {
  const bench = useMarkupBench();
  const part = useContext(PartContext);
  const isSelected = useMarkupState(
    ({ selectedId, selectedText }) => selectedId === part?.component.name && selectedText === part?.text,
  );

  function tap() {
    if (!part) return;
    if (isSelected) openSelected(bench);
    else bench.select(part.component.name, part.text);
  }
  const remove = () => part && bench.canRemove(part.component.name) && bench.askToRemove(part.component.name);
  return (
    <Touchable
      everyTap={!isSelected}
      aria-label={label}
      pointerEvents={pointerEvents}
      style={[nodes.some(fillsBox) && styles.filling, splitStyle(style).box]}
      onPress={tap}
      onLongPress={remove}
    >
      {children}
    </Touchable>
  );
}

/** Whether the contents are only text, and contain nothing that handles taps itself. */
const isWritten = (nodes: MarkupNode[]): boolean =>
  nodes.every(
    (node) => typeof node === 'string' || (!/^(img|svg|touchable|text)$/.test(node.tag) && isWritten(node.children)),
  );

/** Whether the contents are only a sticker, an avatar or a QR code, without any text for screen readers. */
const isPicture = (nodes: MarkupNode[]): boolean =>
  nodes.length > 0 &&
  nodes.every((node) => {
    if (typeof node === 'string') return !node.trim();
    return node.tag === 'img' ? node.attributes['pan-zoom'] === 'false' : isPicture(node.children);
  });

const WordsTag = (props: TagProps) => (
  <TouchableTag
    {...props}
    label={isPicture(props.nodes) ? '图片' : undefined}
    pointerEvents={isWritten(props.nodes) ? pressedByWords : undefined}
  />
);

/** An `img` tag. The user can move and enlarge the photo within its frame, unless the markup has `pan-zoom="false"`. */
function PictureTag(props: TagProps) {
  const { attributes, style } = props;
  const bench = useMarkupBench();
  const component = useContext(PartContext)?.component;
  const photo = useMarkupState((state) => state.document.picture);
  const frame = { width: wholeNumber(attributes.width), height: wholeNumber(attributes.height) };
  const { src } = attributes;
  if (attributes['pan-zoom'] === 'false' || !component || !src || !frame.width || !frame.height)
    return <standardTags.img {...props} />;
  return (
    <TouchableTag {...props} label="照片" style={{}}>
      <CroppedPicture
        address={src}
        photo={src === photo?.uri ? photo : undefined}
        frame={frame}
        crop={component.crop}
        onCrop={(crop) => bench.change(component.name, { crop })}
        borderRadius={wholeNumber(attributes['border-radius'])}
        tintColor={attributes['tint-color']}
        style={style}
      />
      <Masks attributes={attributes} {...frame} />
    </TouchableTag>
  );
}

function Masks({ attributes, ...frame }: Pick<TagProps, 'attributes'> & { width: number; height: number }) {
  const {
    'mask-color': color,
    'circle-mask-color': corners,
    'mask-image': pictures,
    'mask-style': firstStyle,
  } = attributes;
  // The mask extends beyond the frame by one unit on each side, because the photo would otherwise be visible at the
  // edges.
  const [width, height] = [frame.width + 2, frame.height + 2];
  if (color) return <View pointerEvents="none" style={[styles.mask, { width, height, backgroundColor: color }]} />;
  // On other systems, templates with this attribute have round frames and need no mask.
  if (corners && system.os === 'android') {
    return (
      <LetterDrawing size={{ width, height: width }} reach={1}>
        <G transform={`scale(${width / 100})`}>
          <Path d="M0 0h100v100H0zM50 1a49 49 0 1 0 .01 0z" fill={corners} fillRule="evenodd" />
        </G>
      </LetterDrawing>
    );
  }
  return pictures?.split(',').map((address, at) => (
    <View key={address} pointerEvents="none" style={styles.mask}>
      <ComingPicture
        source={pictureSource(address.trim())}
        style={[{ width, height }, at === 0 && (parseCssStyle(firstStyle) as object)]}
      />
    </View>
  ));
}

/** An `svg` tag: a badge from the catalogue. While its component is selected, taps on the badge change its colours. */
function BadgeTag(props: TagProps) {
  const { name, width, height } = props.attributes;
  const bench = useMarkupBench();
  const { name: part, badge: made } = useContext(PartContext)!.component;
  const isSelected = useMarkupState(({ selectedId }) => selectedId === part);
  const { date, place } = useMarkupState(({ moment }) => moment);

  function change(look: Partial<StampLook>) {
    const changed = (document: MarkupDocument) =>
      changeComponent(document, part, { badge: { ...document.components[part]?.badge, ...look } });
    // The first almanac entry of a badge is filled in automatically, so it is no undo step.
    if (look.taboo) bench.amend(changed);
    else bench.record(changed(bench.state.document), part, Object.keys(look)[0]);
  }
  return (
    <TouchableTag {...props}>
      <View pointerEvents={isSelected ? 'auto' : 'none'}>
        <SvgItem
          name={name}
          width={wholeNumber(width) || undefined}
          height={wholeNumber(height) || undefined}
          day={made?.seen ? new Date(made.seen.day) : date}
          place={made?.seen?.place ?? place}
          look={{ ...newLook, ...made }}
          isSelected={isSelected}
          onChange={change}
        />
      </View>
    </TouchableTag>
  );
}

/**
 * A `hint` tag. Its contents are visible while the component is selected. With the attribute `always` they replace
 * content that is still missing, and stay visible until the picture is captured.
 */
function HintTag({ attributes, children }: TagProps) {
  const name = useContext(PartContext)?.component.name;
  const isShown = useMarkupState(
    ({ selectedId, hasHints }) => selectedId === name || (hasHints && Boolean(attributes.always)),
  );
  return isShown ? <>{children}</> : null;
}

/** An `anti-scale` tag: keeps the size of its contents on the screen, whatever the scale of the canvas. */
function AntiScale({ style, children }: TagProps) {
  const density = useMarkupBench().density();
  return (
    <View style={{ transform: [{ scale: density }] }}>
      <View style={splitStyle(style).box}>{children}</View>
    </View>
  );
}

interface Gradient {
  start?: { x: number; y: number };
  end?: { x: number; y: number };
  locations?: number[];
  colors?: string[];
}

function readGradient(json = ''): Gradient {
  try {
    const { colors, ...gradient } = JSON.parse(json) ?? {};
    return { ...gradient, colors: Array.isArray(colors) ? colors : [] };
  } catch {
    return {};
  }
}

/** Separates the opacity from a colour, because gradients on phones ignore the opacity that is part of the colour. */
function stopOf(color: string) {
  const value = processColor(color);
  if (typeof value !== 'number') return { stopColor: color };
  return { stopColor: `#${(value & 0xffffff).toString(16).padStart(6, '0')}`, stopOpacity: (value >>> 24) / 255 };
}

function GradientTag({ attributes, style }: TagProps) {
  const { start = { x: 0.5, y: 0 }, end = { x: 0.5, y: 1 }, locations, colors = [] } = readGradient(attributes.linear);
  const id = useId().replace(/\W/g, '');
  const [size, setSize] = useState<PictureSize>();
  return (
    <View style={[splitStyle(style).box, styles.clipped]} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      {size && (
        <LetterDrawing size={size} reach={0}>
          <Defs>
            <LinearGradient id={id} x1={start.x} y1={start.y} x2={end.x} y2={end.y}>
              {colors.map((color, index) => (
                <Stop
                  key={index}
                  offset={locations?.[index] ?? index / Math.max(colors.length - 1, 1)}
                  {...stopOf(color)}
                />
              ))}
            </LinearGradient>
          </Defs>
          {/* Browsers round the measured size to whole points. The additional half point avoids a gap at the edge. */}
          <Rect width={size.width + 0.5} height={size.height + 0.5} fill={`url(#${id})`} />
        </LetterDrawing>
      )}
    </View>
  );
}

/** Parses declarations such as `border:12` that aren't valid React Native styles. */
const declared = (text = '') =>
  Object.fromEntries(
    text.split(';').flatMap((part) => (part.includes(':') ? [part.split(':').map((side) => side.trim())] : [])),
  );

function ShadowTag({ attributes, children }: TagProps) {
  const { width, height, color = '#000000', border, radius, opacity = 1, x, y } = declared(attributes.style);
  if (!wholeNumber(border)) return <View>{children}</View>;
  const alpha = Math.round(Math.min(Number(opacity) || 1, 1) * 255)
    .toString(16)
    .padStart(2, '0');
  const boxShadow = `${wholeNumber(x)}px ${wholeNumber(y)}px ${wholeNumber(border)}px ${color.slice(0, 7)}${alpha}`;
  return (
    <View
      style={{ width: wholeNumber(width), height: wholeNumber(height), borderRadius: wholeNumber(radius), boxShadow }}
    >
      {children}
    </View>
  );
}

function TransformTag({ attributes, style, children }: TagProps) {
  const [angle, scale] = [parseFloat(attributes.rotate), parseFloat(attributes.scale)];
  const turned = [...(angle ? [{ rotate: `${angle}deg` }] : []), ...(scale ? [{ scale }] : [])];
  return <View style={[splitStyle(style).box, { transform: turned }]}>{children}</View>;
}

export const componentTags: Tags = {
  touchable: WordsTag,
  img: PictureTag,
  svg: BadgeTag,
  'anti-scale': AntiScale,
  hint: HintTag,
  'linear-gradient': GradientTag,
  shadow: ShadowTag,
  transform: TransformTag,
};

const styles = StyleSheet.create({
  mask: { position: 'absolute', left: -1, top: -1 },
  clipped: { overflow: 'hidden' },
  filling: { flexGrow: 1 },
});
