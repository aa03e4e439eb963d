/** Makes the finished picture of what lies on a workbench. */
import { useEffect, useRef } from 'react';

import { appState } from '@/platform/appState';
import { capture } from '@/platform/capture';
import { allCome } from '@/platform/ComingPicture';
import { files } from '@/platform/files';
import { pictureShades } from '@/platform/pictureShades';
import type { Shades } from '@/platform/pictureShades.types';
import { wait } from '@/platform/promises';
import { whileWhole } from '@/platform/shrunkPictures';

import type { PictureRecord } from '../component';
import { useStateOf } from './bench';
import { loadFonts } from './documentFonts';
import type { Workbench } from './Workbench';

type AnyBench = Workbench<any>;

/** The next drawing of the screen. A page that nobody looks at isn't drawn: then it is enough to wait a little. */
const nextFrame = () =>
  Promise.race([
    new Promise((resolve) => void requestAnimationFrame(resolve)),
    wait(appState.current() === 'active' ? 1000 : 50),
  ]);

/** Once the screen has been drawn. What is measured in that is told a step later, and drawn after another one. */
export async function laidOut(): Promise<void> {
  await nextFrame();
  for (let step = 0; step < 3; step++) await wait(0);
}

/** A text that never comes must not hold up the others: at the latest after two seconds. */
const mostFrames = 120;

/** The documents that workbenches showed when they were last seen at rest, with nothing left to load or to measure. */
const resting = new WeakMap<AnyBench, object>();

/**
 * The canvas as it will be: its fonts are there, and what is measured once it is laid out has been. Answers whether
 * that is all.
 */
async function drawn(bench: AnyBench): Promise<boolean> {
  if (!bench.state.initialized) await bench.initialize();
  const missing = await loadFonts(bench.fonts());
  if (resting.get(bench) !== bench.state.document) await laidOut();
  // A busy phone takes longer for the texts, and the shadow of a photo begins when that has loaded.
  for (let frame = 0; bench.drawingsToCome.size > 0 && frame < mostFrames; frame++) await nextFrame();
  if (capture.drawingTime > 0) await wait(capture.drawingTime);
  return missing.length === 0 && bench.drawingsToCome.size === 0;
}

const optionsFor = (bench: AnyBench, quality: number) => ({
  width: Math.round(bench.pictureSize().width),
  height: Math.round(bench.pictureSize().height),
  format: 'JPEG' as const,
  quality,
});

/** Of 1. */
const usualQuality = 0.9;

/** Makes the picture ahead, unless the canvas is going to change. What fails now is told when the picture is asked for. */
function prepare(bench: AnyBench): void {
  const { document } = bench.state;
  const isWanted = () => bench.state.document === document && bench.drawingsToCome.size === 0;
  capture.prepare(bench.documentView, optionsFor(bench, usualQuality), isWanted).catch(() => undefined);
}

/** Addresses of finished pictures that lack a photo or sticker, because its file no longer exists. */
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

/** How light the canvas is, as it lies there, in a grid over it. */
export async function shadesOf(bench: AnyBench): Promise<Shades> {
  const { uri } = await capture.view(bench.documentView, optionsFor(bench, usualQuality));
  return pictureShades(uri).finally(() => files.remove(uri));
}

/** Nobody has begun to change anything so soon after the editor opened. */
const openingTime = 350;

/** Makes the finished picture ahead, whenever nothing has changed for a while. */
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
