/*
 * Plays videos in a real browser, in pages that the test's own server builds from the source text
 * in `modules`. The hash of the address chooses what a page shows, and the request handlers decide
 * what its videos receive: a recorded clip, a dropped connection or an endless stream of silence.
 * The tests read the state of the video elements in the page, while `isOffline` and `downloads`
 * connect them with the handlers. The clips must be recorded before a page that plays them is
 * opened.
 */
import type { RequestListener, ServerResponse } from 'node:http';

import type { Page } from 'playwright-core';

import { until } from '../server/testCaller';
import { recordClip } from './recordClip';
import { servePage, type ServedPage } from './servePage';

/**
 * The page itself opens the player, because browsers treat everything that Playwright executes in a page as a user's
 * tap, which would allow sound.
 */
const modules = `
  import { NavigationContainer } from '@react-navigation/native';
  import { createStackNavigator } from '@react-navigation/stack';
  import { useState } from 'react';
  import { createElement, Siblings } from './e2e/overlays';
  import { Video } from '@/platform/Video';
  import { VideoPlayer } from '@/widgets/VideoPlayer';
  import { InlineVideoPlayer } from '@/works/card/InlineVideoPlayer';
  const video = { uri: '/clip.webm', width: 64, height: 36 };
  const thumbnail = { width: 100, height: 56, startOffset: { x: 20, y: 500 } };
  const upright = { uri: '/upright.webm', width: 36, height: 64 };
  const opened = { '#open': video, '#upright': upright }[location.hash];
  if (opened) Siblings.show(createElement(VideoPlayer, { video: opened, ...thumbnail }), { backgroundColor: 'transparent' });
  const inList = (id) => createElement(InlineVideoPlayer, {
    key: id, width: 390, height: 220, item: { id }, video: { video: '/clip.webm' }, filter: 'follows',
  });
  const List = () => createElement('div', { id: 'list' }, [inList(1), inList(2)]);
  const Left = () => {
    const [isShown, setShown] = useState(true);
    Object.assign(window, { setShown });
    return isShown !== undefined &&
      createElement(Video, { uri: '/long.wav', fit: 'contain', isMuted: true, isPaused: !isShown, isShown });
  };
  if (location.hash === '#left') Siblings.show(createElement(Left));
  const { Navigator, Screen } = createStackNavigator();
  const screen = createElement(Screen, { name: 'list', component: List, options: { headerShown: false } });
  if (location.hash === '#list') Siblings.show(createElement(NavigationContainer, null, createElement(Navigator, null, screen)));
`;

let host: ServedPage;
let page: Page;
let clip: Buffer;
let uprightClip: Buffer;
/**
 * While this is true, requests for `/clip.webm` lose their connection without an answer. The
 * handler reads it at each request, so a test can change it under an open page.
 */
let isOffline = false;

/** The responses that are still sending the long recording. */
const downloads = new Set<ServerResponse>();

/**
 * Sends a silent recording of several minutes, five times as fast as it plays. It is a WAV file, because the clips that
 * a browser records can't be played from the middle.
 */
const sendLong: RequestListener = ({ headers }, response) => {
  // Bytes per second and bytes in total: 48,000 stereo frames of 4 bytes make 192,000 a second,
  // and 300 seconds make 57,600,000 bytes.
  const [rate, size] = [192_000, 192_000 * 300];
  const head = Buffer.alloc(44);
  // The four spaces keep the place of the size at offset 4, which counts what follows its own
  // field and is therefore 8 less than the whole.
  head.write('RIFF    WAVEfmt ');
  head.writeUInt32LE(size - 8, 4);
  head.writeUInt32LE(16, 16);
  // These are the 16-bit fields of the format: PCM, two channels, 4 bytes per frame and 16 bits
  // per sample. `Object.entries` turns the offsets into strings, so they are converted back.
  for (const [at, value] of Object.entries({ 20: 1, 22: 2, 32: 4, 34: 16 })) head.writeUInt16LE(value, Number(at));
  head.writeUInt32LE(rate / 4, 24);
  head.writeUInt32LE(rate, 28);
  head.write('data', 36);
  head.writeUInt32LE(size - 44, 40);

  // `bytes=19200000-` starts at 19,200,000, and a request without a range starts at 0. An end in
  // the range is ignored.
  const from = Number(/\d+/.exec(headers.range ?? '0')![0]);
  response.writeHead(206, { 'Content-Type': 'audio/wav', 'Content-Range': `bytes ${from}-${size - 1}/${size}` });
  // From byte 44 on, this part is empty and the response consists of silence alone.
  response.write(head.subarray(from));
  // 19,200 bytes every 20 ms are 960,000 a second. The writing stops when the connection closes,
  // so an entry in `downloads` means that the browser still holds its request open.
  const sending = setInterval(() => response.write(Buffer.alloc(rate / 10)), 20);
  downloads.add(response);
  response.on('close', () => {
    clearInterval(sending);
    downloads.delete(response);
  });
};

beforeAll(async () => {
  host = await servePage(modules, {
    '/clip.webm': (_request, response) =>
      isOffline ? response.destroy() : response.writeHead(200, { 'Content-Type': 'video/webm' }).end(clip),
    '/long.wav': sendLong,
    '/upright.webm': (_request, response) => response.writeHead(200, { 'Content-Type': 'video/webm' }).end(uprightClip),
  });
  page = await host.open();
  clip = await recordClip(page);
  uprightClip = await recordClip(page, [36, 64]);
  // The player in this page asks for the clip at once, so the page can't be opened before `clip`
  // has its content.
  page = await host.open({}, '#open');
});
afterAll(() => host?.close());

test('a video that the browser blocks because of its sound plays after a tap, and closes with the next tap', async () => {
  await page.getByRole('button', { name: '播放' }).click();
  const video = page.locator('video');
  // The next tap hits the same position, and would count as the second one of a double tap within 300 ms.
  await page.waitForFunction(() => document.querySelector('video')!.currentTime > 0.4);
  // Without this check, a player that fell back to playing silently would pass as well.
  expect(await video.evaluate((element) => (element as HTMLVideoElement).muted)).toBe(false);
  // The player is enlarged to the width of the window when the video starts.
  await page.waitForFunction(() => document.querySelector('video')!.getBoundingClientRect().width === 390);

  await page.getByRole('button', { name: '关闭' }).click();
  await video.waitFor({ state: 'detached' });
});

test('the whole of an upright video is visible in a window that is lower than the video', async () => {
  const turned = await host.open({ viewport: { width: 844, height: 390 } }, '#upright');
  // The video has its full height, and its own proportions.
  await turned.waitForFunction(() => {
    // At the full height of 390, the width is 390 * 36 / 64 = 219.375. Rounding both sides to 219
    // allows for fractions of a pixel.
    const { width, height } = document.querySelector('video')!.getBoundingClientRect();
    return height === 390 && Math.round((height * 36) / 64) === Math.round(width);
  });
});

test('the first visible video in a list plays without sound', async () => {
  const list = await host.open({}, '#list');
  /** Scrolls the list and checks which of its videos are playing. */
  const scrollTo = async (top: number, playing: boolean[]) => {
    // Changing the margin moves the videos but doesn't tell the players, so the event follows with
    // the matching scroll offset: a margin of -100 is an offset of 100.
    await list.evaluate((margin) => {
      document.getElementById('list')!.style.marginTop = `${margin}px`;
      EventEmitter.emit('works-list-scroll-follows-', -margin);
    }, top);
    await list.waitForFunction(
      (wanted) =>
        Array.from(document.querySelectorAll('#list > div')).every((player, index) => {
          // A player without a video element would give null, which never equals false, hence
          // `Boolean`.
          const video = player.querySelector('video');
          return Boolean(video && !video.paused && video.muted && video.currentTime > 0) === wanted[index];
        }),
      playing,
    );
  };
  // With 220 pixels for each player, the first covers 100 to 320 here. A margin of -100 cuts off
  // its top while the second is whole at 120 to 340, and at -600 both are above the window.
  await scrollTo(100, [true, false]);
  await scrollTo(-100, [false, true]);
  await scrollTo(-600, [false, false]);
  expect(await list.locator('video').count()).toBe(0);

  // The user leaves the list before the browser has measured where its videos are.
  await list.evaluate(async () => {
    document.getElementById('list')!.style.marginTop = '100px';
    EventEmitter.emit('works-list-scroll-follows-', -100);
    EventEmitter.emit('works-list-scroll-follows-', 'stop-video');
    // The count below is taken once, without waiting. A measurement that arrives late gets 100 ms
    // to show a video wrongly.
    await new Promise((resolve) => setTimeout(resolve, 100));
  });
  expect(await list.locator('video').count()).toBe(0);
});

test('a video that failed to load plays when the network is back', async () => {
  isOffline = true;
  const list = await host.open({}, '#list');
  await list.evaluate(() => EventEmitter.emit('works-list-scroll-follows-', 0));
  await list.waitForFunction(() => document.querySelector('video')?.error);
  // The error has to be there first. Otherwise, the first attempt might succeed and nothing would
  // have been recovered. No scroll event follows, so the player has to try again by itself.
  isOffline = false;
  await list.waitForFunction(() => document.querySelector('video')!.currentTime > 0);
});

test('a video that the user leaves stops loading, and continues where it was when they return', async () => {
  const left = await host.open({}, '#left');
  // Without an argument, the state becomes undefined and `Left` removes the video altogether,
  // whereas false keeps it mounted but paused.
  const setShown = (isShown?: boolean) => left.evaluate((value) => (window as any).setShown(value), isShown);
  /** Waits until the video plays after its first 100 seconds. */
  const plays = () =>
    left.waitForFunction(() => {
      // A `readyState` above 2 means that data beyond the current frame has arrived.
      const { currentTime, readyState, paused } = document.querySelector('video')!;
      return currentTime > 100 && readyState > 2 && !paused;
    });
  await left.evaluate(() => (document.querySelector('video')!.currentTime = 100));
  await plays();
  // A running download must be seen first, or the zero awaited next could also come from a video
  // that never loaded.
  await until(() => downloads.size);
  await setShown(false);
  await until(() => downloads.size === 0);

  await setShown(true);
  // A player that started from the beginning would need 100 seconds to satisfy this, so it shows
  // that the position was kept.
  await plays();
  await until(() => downloads.size);
  await setShown();
  await until(() => downloads.size === 0);
});
