/** Renders the `component` tag of a layout: a component with its values and with the current day, place and weather. */
import { type ReactNode, useContext, useMemo } from 'react';
import { View } from 'react-native';

import { type MarkupStyle, splitStyle } from '@/templates/markup/cssStyle';
import { Markup, type TagProps, type Tags } from '@/templates/markup/Markup';
import { entryOf } from '@/templates/plainRecords';
import { usePhrases } from '@/templates/usePhrases';

import { useFonts } from '../../workbench/documentFonts';
import type { PlacedComponent } from '../document';
import { drawnScale, roomOf } from '../elements';
import { useMarkupBench, useMarkupState } from '../MarkupBench';
import { textComponent } from '../texts';
import { expandComponent, fontsIn, isTraditional } from '../values';
import { isByline } from '../verse';
import { componentTags } from './componentTags';
import { PartContext } from './part';
import { PlacedFrame } from './PlacedFrame';

export function ComponentTag({ attributes, style }: TagProps) {
  const component = useMarkupState((state) => entryOf(state.document.components, attributes.name));
  // The placeholders in the tag's attributes have already been filled in with the measurements of the page.
  const placed = useMemo(() => component && { ...component, tag: attributes }, [component, attributes]);
  return placed ? <Placed component={placed} style={style} /> : null;
}

function Placed({ component, style }: { component: PlacedComponent; style: MarkupStyle }) {
  const drawing = <Drawing component={component} />;
  const room = roomOf(component);
  return (
    <PlacedFrame component={component} scale={drawnScale(component)} style={style}>
      {room ? <View style={room}>{drawing}</View> : drawing}
    </PlacedFrame>
  );
}

/** Renders the markup of a component, or of a text within another component's drawing. */
function Drawing({ component, text }: { component: PlacedComponent; text?: string }) {
  const { definition, values } = component;
  const around = useContext(PartContext)?.component ?? component;
  const bench = useMarkupBench();
  const moment = useMarkupState((state) => state.moment);
  const template = useMarkupState((state) => state.document.template);
  const picture = useMarkupState((state) => state.document.picture);
  const sentence = useMarkupState((state) => state.document.sentence);
  // Some components show values of other components.
  const others = useMarkupState((state) =>
    definition.html?.includes('component.') || isByline(component) ? state.document.components : undefined,
  );

  const fonts = useFonts([component, ...Object.values(others ?? {})].flatMap(fontsIn));
  const families = fonts.map(({ family }) => family).join();
  const hasPhrases = usePhrases(isTraditional(component));
  const nodes = useMemo(
    () => expandComponent(component, { document: bench.state.document, moment }),
    // eslint-disable-next-line react-hooks/exhaustive-deps -- where it lies changes nothing in its drawing
    [definition, values, component.verse, families, hasPhrases, moment, template, picture, sentence, others],
  );
  const part = useMemo(() => ({ component: around, text }), [around, text]);
  return (
    <PartContext value={part}>
      <Markup nodes={nodes} tags={tags} />
    </PartContext>
  );
}

/** Renders a text within a component's drawing, which the user can select and change separately. */
function TextTag({ attributes, style, nodes }: TagProps): ReactNode {
  const parent = useContext(PartContext)?.component;
  if (!parent) return null;
  const text = textComponent(parent, { tag: 'text', attributes, children: nodes });
  return (
    <View style={splitStyle(style).box}>
      <Drawing component={text} text={text.name} />
    </View>
  );
}

const tags: Tags = { ...componentTags, text: TextTag };
