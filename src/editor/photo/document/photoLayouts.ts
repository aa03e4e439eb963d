/**
 * Lays out a page for another photo. A photo of other proportions moves components away from their places and shrinks
 * them. So the document stores the layout that it has had on each photo, and returns to it with that photo.
 */
import { entryOf, isSame } from '@/templates/plainRecords';

import type { Size } from '../../component';
import { shifted } from '../../workbench/componentEdits';
import { boundsOf, type Box, boxOf, isAlike, outlineOf } from './boxes';
import { enlarged, inFirstLayout, layOut, scaled, unitOf } from './canvasResize';
import { scaleDocument } from './scaleDocument';
import { inward, uncovered } from './together';
import type { DocumentComponent, PhotoDocument, PhotoLayout } from './types';

type Places = PhotoLayout['places'];

/** Returns the places after a change of each. */
const changePlaces = (places: Places, change: (place: Places[string], id: string) => Places[string]): Places =>
  Object.fromEntries(Object.entries(places).map(([id, place]) => [id, change(place, id)]));

/** The current layout of a page. `scaleOf` returns the size of a component compared with that in the other layouts. */
function layoutOf(page: PhotoDocument, scaleOf: (component: DocumentComponent, index: number) => number): PhotoLayout {
  const { width, height, components } = page;
  const places = components.flatMap((component, index) => {
    if (!component?.position || component.isDefault) return [];
    return [[component.id, { scale: scaleOf(component, index), box: boxOf(component, page) }]];
  });
  const { position = { x: 0, y: 0 }, style } = components.find((component) => component?.isDefault) ?? {};
  const photo = { x: position.x, y: position.y, width: style?.width ?? width, height: style?.height ?? height };
  return { width, height, photo, places: Object.fromEntries(places) };
}

const isOn = (page: Size) => (layout: PhotoLayout) => layout.width === page.width && layout.height === page.height;

/** The layout in which the user has seen the page. */
const shownIn = (layout: PhotoLayout): PhotoLayout => layout.shown ?? layout;

/** The height that a component had when the user last saw the page in this layout. */
const heightOf = ({ height, box }: Places[string]) => height ?? box?.height;

/**
 * The layouts of a page, including the current one. The first is the one in which the user has changed something last.
 * What has changed there applies to the other layouts, too: a text that has grown upwards has done so on all photos.
 */
function layoutsOf(page: PhotoDocument): PhotoLayout[] {
  const { photoLayouts = [] } = page;
  const known = photoLayouts.find(isOn(page));
  const before = known && shownIn(known);
  const now = layoutOf(page, ({ id }) => entryOf(before?.places, id)?.scale ?? 1);
  // Older versions of the app don't store the layout of a new photo. The known ones may be outdated then.
  if (!before) {
    const { viewbox = page } = page.components.find((component) => component?.isDefault) ?? {};
    // The canvas of somebody's work may cut off a part of its photo. Other photos are shown whole.
    return [isAlike(viewbox, page) ? now : { ...now, photo: undefined }];
  }
  if (isSame(now, before)) return photoLayouts;

  const followed = ({ shown: _, ...layout }: PhotoLayout): PhotoLayout => ({
    ...layout,
    places: changePlaces(layout.places, (place, id) => {
      const [old, current] = [entryOf(before.places, id), entryOf(now.places, id)];
      if (!place.box || !old?.box || !current?.box || isSame(old, current)) return place;
      const part = place.scale / old.scale;
      const box: Box = {
        x: place.box.x + (current.box.x - old.box.x) * part,
        y: place.box.y + (current.box.y - old.box.y) * part,
        width: current.box.width * part,
        height: current.box.height * part,
      };
      const { x, y } = inward(place.box, box, layout, layout);
      return { ...place, height: heightOf(place), box: { ...box, x: box.x + x, y: box.y + y } };
    }),
  });
  return [now, ...photoLayouts.filter((layout) => layout !== known).map(followed)];
}

/** Gives the components of a page with the layout `from` the sizes and positions that they have in the layout `to`. */
function laidOutAs(document: PhotoDocument, from: PhotoLayout, to: PhotoLayout): PhotoDocument {
  if (from === to) return document;
  const { width, height } = to;
  const page = { ...document, width, height, originWidth: width, originHeight: height };
  const components = document.components.map((component) => {
    const [now, then] = [from, to].map(({ places }) => component && entryOf(places, component.id));
    if (!now || !then) return component;
    const factor = then.scale / now.scale;
    if (!then.box) return enlarged(component, factor, page);
    const changed = scaled(component, factor);
    const { x, y } = boxOf(changed, page);
    return shifted(changed, then.box.x - x, then.box.y - y, y - then.box.y);
  });
  return { ...page, components };
}

const scaledBox = ({ x, y, width, height }: Box, factor: number): Box => ({
  x: x * factor,
  y: y * factor,
  width: width * factor,
  height: height * factor,
});

/** The same layout on a photo with more or fewer pixels. */
function scaledLayout(layout: PhotoLayout, { width, height }: Size): PhotoLayout {
  const factor = width / layout.width;
  if (factor === 1) return layout;
  const places = changePlaces(layout.places, ({ scale, height, box }) => ({
    scale: scale * factor,
    height: height && height * factor,
    box: box && scaledBox(box, factor),
  }));
  return { width, height, places };
}

/**
 * An earlier layout without the texts that have become too high for its photo since, and without the authors of these
 * verses. They keep the sizes and positions that they have in the document, which has been laid out for the photo.
 */
function withoutTooHigh(document: PhotoDocument, now: PhotoLayout, earlier: PhotoLayout): PhotoLayout {
  const page = laidOutAs(document, now, earlier);
  const isTooHigh = (component: DocumentComponent | null, at: number) => {
    const place = component && entryOf(earlier.places, component.id);
    if (!place || component.type !== 'art-text') return false;
    const { y, height } = boundsOf(component, page);
    const isInside = y > -1 && y + height < page.height + 1;
    // The text may have been higher than the photo before, too. Then it returns to its place.
    const most = Math.max(page.height, heightOf(place) ?? 0) + 1;
    const wouldFit = boxOf(document.components[at], document).height <= page.height;
    return !isInside && boxOf(component, page).height > most && wouldFit;
  };
  const high = page.components.filter(isTooHigh).map(({ id }) => id);
  if (high.length === 0) return earlier;
  const others = page.components.filter((each) => each && !high.includes(each.id) && !high.includes(unitOf(each)));
  const places = Object.entries(earlier.places).filter(([id]) => others.some((each) => each.id === id));
  return { ...earlier, places: Object.fromEntries(places) };
}

/**
 * Puts the components of a page back to their places in an earlier layout. The others, which have been added or moved
 * since, then make room for them.
 */
function withEarlierPlaces(document: PhotoDocument, now: PhotoLayout, earlier: PhotoLayout): PhotoDocument {
  const page = laidOutAs(document, now, earlier);
  const boxes = page.components.flatMap((component, at) => {
    if (!component || !entryOf(now.places, component.id)) return [];
    const [before, after] = [outlineOf(document.components[at], document), outlineOf(component, page)];
    const isBound = entryOf(earlier.places, component.id)?.box !== undefined;
    // A seal that was moved away from its signature makes room, too, although the signature stays.
    return [{ at, before, after, from: after, isBound, unit: isBound ? component.id : unitOf(component) }];
  });
  const blocks = [...new Set(boxes.map(({ unit }) => unit))].map((unit) => boxes.filter((each) => each.unit === unit));
  const components = [...page.components];
  for (const { at, from, after } of uncovered(blocks, page))
    components[at] = shifted(components[at], after.x - from.x, after.y - from.y, from.y - after.y);
  return { ...page, components };
}

/** Lays out a page for a photo of another size, starting from the layout in which the user has changed something last. */
export function fitPhoto(document: PhotoDocument, size: Size): PhotoDocument {
  const page = inFirstLayout(document);
  const layouts = layoutsOf(page);
  const [first] = layouts;
  const factor = size.width / first.width;
  const larger = scaleDocument(laidOutAs(page, shownIn(layouts.find(isOn(page))!), first), factor);
  const { resized, scaleOf } = layOut(larger, size, false);
  const scaleIn = (places: Places | undefined, id: string) => entryOf(places, id)?.scale;
  const fitted = layoutOf(
    resized,
    ({ id }, index) => (scaleIn(first.places, id) ?? 1) * factor * scaleOf(larger.components[index]),
  );

  const known = layouts.find((layout) => isAlike(layout, size));
  const last = known && scaledLayout(known, size);
  const earlier = known?.shown ? scaledLayout(known.shown, size) : last && withoutTooHigh(resized, fitted, last);
  const whole = earlier ? withEarlierPlaces(resized, fitted, earlier) : resized;
  const { x, y, ...photo } = earlier?.photo ?? { x: 0, y: 0, width: size.width, height: size.height };
  const components = whole.components.map((component) =>
    component?.isDefault ? { ...component, position: { x, y }, style: { ...component.style, ...photo } } : component,
  ) as DocumentComponent[];
  const laid = { ...whole, components };
  const shown = layoutOf(laid, ({ id }) => scaleIn(earlier?.places, id) ?? scaleIn(fitted.places, id)!);
  // Texts that are too high now return to their places as soon as they are lower again.
  const layout = last && earlier !== last ? { ...last, shown } : shown;
  return {
    ...laid,
    photoLayouts: known ? layouts.map((each) => (each === known ? layout : each)) : [...layouts, layout],
  };
}

/**
 * Forgets the places of a component on other photos. Called when the user has moved it: its place on other photos then
 * depends on the new place.
 */
export const withoutPlaces = (document: PhotoDocument, id: string): PhotoDocument =>
  document.photoLayouts
    ? {
        ...document,
        photoLayouts: document.photoLayouts.map((layout) => ({
          ...layout,
          places: changePlaces(layout.places, (place, of) =>
            of === id ? { scale: place.scale, height: heightOf(place) } : place,
          ),
        })),
      }
    : document;
