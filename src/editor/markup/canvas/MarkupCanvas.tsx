/** The canvas: the picture as it will be when it is finished, scaled to fit above the tools. */
import { useMemo } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { capturedView } from '@/platform/capturedView';
import { ToCome } from '@/platform/ComingPicture';
import { system } from '@/platform/system';
import { splitStyle } from '@/templates/markup/cssStyle';
import { Markup, type TagProps, type Tags } from '@/templates/markup/Markup';
import { standardTags } from '@/templates/markup/tags/standardTags';
import { Colors } from '@/theme/Colors';

import { PhotoToCome } from '../../controls/PhotoToCome';
import { HintsShown } from '../../stamps/StampFrame';
import { GuideLines } from '../../workbench/GuideLines';
import { SelectionHandles } from '../../workbench/SelectionHandles';
import { pixelsOfUnit, useMarkupBench, useMarkupState } from '../MarkupBench';
import { pageLayout } from '../pageLayout';
import { actionsFor } from '../tools/componentTools';
import { ComponentTag } from './ComponentTag';

/**
 * A box of the page. It stays in place when the user drags its component away, and then passes touches on to the
 * components below.
 */
const PageBox = ({ style, children }: TagProps) => (
  <View pointerEvents="box-none" style={splitStyle(style).box}>
    {children}
  </View>
);

/** A `line` tag. Without a style, it is a short diagonal stroke. */
const PageLine = (props: TagProps) =>
  props.attributes.style ? <standardTags.line {...props} /> : <View style={styles.stroke} />;

const pageTags: Tags = { component: ComponentTag, div: PageBox, line: PageLine };

/**
 * How many times larger the page is rendered for the capture. On Android, a captured view has as many pixels as it has
 * on the screen. If the finished picture needs more, the page is enlarged within a separate view.
 */
const enlarged = system.os === 'android' && !system.isBrowser ? Math.max(pixelsOfUnit / system.pixelRatio, 1) : 1;

export function MarkupCanvas() {
  const bench = useMarkupBench();
  // The workbench calculates the size of the canvas from these two values, so the canvas must re-render when they
  // change.
  useMarkupState((state) => state.document.template.viewbox);
  useMarkupState((state) => state.page);
  const { width, height, scale } = bench.shownSize() ?? {};
  const hasHints = useMarkupState((state) => state.hasHints);
  const isDragging = useMarkupState((state) => state.movement?.isDragging);
  const photo = useMarkupState((state) => state.document.picture?.uri);
  return (
    <Animated.View aria-label="画布" role="group" style={{ width, height, transform: [{ translateY: bench.slide }] }}>
      <View style={[styles.clipped, { width, height }]}>
        <View style={[styles.scaled, { transform: [{ scale: (scale ?? 1) / enlarged }] }]}>
          <ToCome value={bench}>
            <HintsShown value={hasHints}>
              <Page />
            </HintsShown>
          </ToCome>
        </View>
      </View>
      <PhotoToCome address={photo} />
      {isDragging && !!width && !!height && (
        <GuideLines width={width} height={height} color={Colors.goldenYellow} opacity={0.6} />
      )}
      <SelectionHandles actionsFor={(id) => actionsFor(bench, id)} />
    </Animated.View>
  );
}

function Page() {
  const bench = useMarkupBench();
  const template = useMarkupState((state) => state.document.template);
  const layout = useMarkupState((state) => state.document.layout);
  const picture = useMarkupState((state) => state.document.picture);
  const nodes = useMemo(() => pageLayout({ template, layout, picture }), [template, layout, picture]);
  const { autoresize, viewbox } = template;
  const { keepView } = bench;
  const isEnlarged = enlarged !== 1;
  const page = (
    <View
      ref={isEnlarged ? undefined : keepView}
      {...capturedView}
      style={[
        styles.page,
        autoresize !== 'width' && { width: viewbox?.width },
        autoresize !== 'height' && { height: viewbox?.height },
        autoresize === 'width' && styles.row,
        isEnlarged && [styles.scaled, { transform: [{ scale: enlarged }] }],
      ]}
    >
      <Markup nodes={nodes} tags={pageTags} />
      {autoresize && (
        // Measures the page. A template that the user has just chosen has no length yet, but the view of the page may
        // still have the same size as before, which it doesn't report again. In browsers, it never reports one if it was
        // mounted without `onLayout`. So this view measures the page, and is replaced whenever the length changes.
        <View
          key={viewbox?.[autoresize]}
          pointerEvents="none"
          onLayout={({ nativeEvent }) => bench.takeLength(nativeEvent.layout[autoresize])}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
  if (!isEnlarged) return page;
  const { width = 0, height = 0 } = viewbox ?? {};
  return (
    <View ref={keepView} {...capturedView} style={{ width: width * enlarged, height: height * enlarged }}>
      {page}
    </View>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden', backgroundColor: '#fff' },
  scaled: { position: 'absolute', left: 0, top: 0, transformOrigin: 'top left' },
  page: { overflow: 'hidden', backgroundColor: '#fff' },
  row: { flexDirection: 'row' },
  stroke: { top: 19, width: 46, height: 1.5, backgroundColor: '#000', transform: [{ rotate: '-60deg' }] },
});
