/** Captures the finished picture of a workbench's document. */
import { useEffect, useRef } from 'react';
import type { View } from 'react-native';

import { appState } from '@/platform/appState';
import { capture } from '@/platform/capture';
import { allCome } from '@/platform/ComingPicture';
import { files } from '@/platform/files';
import { reportLayout } from '@/platform/layoutEvents';
import { pictureShades } from '@/platform/pictureShades';
import type { Shades } from '@/platform/pictureShades.types';
import { wait } from '@/platform/promises';
import { whileWhole } from '@/platform/shrunkPictures';

import type { PictureRecord } from '../component';
import { useStateOf } from './bench';
import { loadFonts } from './documentFonts';
import type { Workbench } from './Workbench';

type AnyBench = Workbench<any>;

/**
 * Resolves with the next frame. Browsers and phones render no frames in the background, so there is a time limit. When
 * it ends, the sizes in `view` are reported, because texts and other drawings would wait for them until the user
 * returns.
 */
async function nextFrame(view: View | null): Promise<void> {
  const hasCome = await Promise.race([
    new Promise<boolean>((resolve) => void requestAnimationFrame(() => resolve(true))),
    wait(appState.current() === 'active' ? 1000 : 50).then(() => false),
  ]);
  if (!hasCome && view) reportLayout(view);
}

/**
 * Resolves once `view` has been laid out. Sizes measured by `onLayout` arrive one timer tick later, and the views that
 * depend on them render after another tick.
 */
export async function laidOut(view: View | null): Promise<void> {
  await nextFrame(view);
  for (let step = 0; step < 3; step++) await wait(0);
}

/**
 * The maximum number of frames to wait for texts and shadows, about two seconds. A text that never renders must not
 * block the capture.
 */
const mostFrames = 120;

/**
 * The document of each workbench when it was last completely rendered, with all fonts loaded and all sizes measured.
 */
const resting = new WeakMap<AnyBench, object>();

/**
 * Resolves once the canvas is completely rendered, with all fonts loaded and all sizes measured. Resolves with false if
 * a font or a drawing is still missing.
 */
async function drawn(bench: AnyBench): Promise<boolean> {
  if (!bench.state.initialized) await bench.initialize();
  const missing = await loadFonts(bench.fonts());
  if (resting.get(bench) !== bench.state.document) await laidOut(bench.documentView);
  // Texts take longer on a slow phone, and the shadow of a photo is only rendered after the photo has loaded.
  for (let frame = 0; bench.drawingsToCome.size > 0 && frame < mostFrames; frame++) await nextFrame(bench.documentView);
  if (capture.drawingTime > 0) await wait(capture.drawingTime);
  return missing.length === 0 && bench.drawingsToCome.size === 0;
}

const optionsFor = (bench: AnyBench, quality: number) => ({
  width: Math.round(bench.pictureSize().width),
  height: Math.round(bench.pictureSize().height),
  format: 'JPEG' as const,
  quality,
});

/** The JPEG quality, from 0 to 1. */
const usualQuality = 0.9;

/**
 * Captures the picture in advance, unless the canvas is about to change. Errors are ignored here: they occur again when
 * the picture is needed, and the user sees them then.
 */
function prepare(bench: AnyBench): void {
  const { document } = bench.state;
  const isWanted = () => bench.state.document === document && bench.drawingsToCome.size === 0;
  capture.prepare(bench.documentView, optionsFor(bench, usualQuality), isWanted).catch(() => undefined);
}

/** The URIs of finished pictures in which a photo or sticker is missing because its file no longer exists. */
const incomplete = new Set<string>();

export const isIncomplete = ({ uri }: Pick<PictureRecord, 'uri'>) => incomplete.has(uri);

export async function takePicture(bench: AnyBench, quality = usualQuality): Promise<PictureRecord> {
  bench.edits.flush();
  await allCome(bench.picturesToCome);
  const lacksPicture = bench.picturesToCome.size > 0;
  await drawn(bench);
  const picture = await whileWhole(bench.shrunkPictures, () =>
    capture.view(bench.documentView, optionsFor(bench, quality)),
  );
  if (lacksPicture) incomplete.add(picture.uri);
  return picture;
}

/** Returns the brightness of the canvas as it is currently shown, in a grid of cells. */
export async function shadesOf(bench: AnyBench): Promise<Shades> {
  const { uri } = await capture.view(bench.documentView, optionsFor(bench, usualQuality));
  return pictureShades(uri).finally(() => files.remove(uri));
}

/**
 * How long an editor must be open before the first capture, in milliseconds. Users haven't begun to change anything so
 * early.
 */
const openingTime = 350;

/** Captures the finished picture in advance whenever the document hasn't changed for a moment. */
export function usePreparedPicture(bench: AnyBench, isWanted: boolean) {
  const document = useStateOf(bench, (state) => state.document);
  const pause = useRef(openingTime);
  useEffect(() => {
    if (!isWanted) return;
    let hasEnded = false;
    const begin = async () => {
      const isWhole = await drawn(bench);
      if (hasEnded) return;
      if (isWhole) resting.set(bench, document);
      prepare(bench);
    };
    const rest = setTimeout(() => void begin(), pause.current);
    pause.current = capture.rest;
    return () => {
      hasEnded = true;
      clearTimeout(rest);
    };
  }, [bench, isWanted, document]);
}
