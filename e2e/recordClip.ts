/*
 * Paints a canvas in changing shades while an oscillator sounds, and records both tracks into one
 * clip. `record` runs inside the page, so it can use nothing from this module, and it returns
 * base64 text because a Blob can't be passed back to Node.
 */
import type { Page } from 'playwright-core';

async function record([width, height]: [number, number]): Promise<string> {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const sound = new AudioContext();
  const tone = sound.createOscillator();
  const track = sound.createMediaStreamDestination();
  tone.connect(track);
  tone.start();
  const stream = new MediaStream([...canvas.captureStream(10).getTracks(), ...track.stream.getTracks()]);
  const recorder = new MediaRecorder(stream, { mimeType: 'video/webm' });
  // Without an interval, `start` delivers its data only after `stop`, so the first event holds the
  // whole clip.
  const recorded = new Promise<Blob>((resolve) => (recorder.ondataavailable = ({ data }) => resolve(data)));
  recorder.start();
  const brush = canvas.getContext('2d')!;
  for (let shade = 0; shade < 30; shade++) {
    // Repainting gives the captured stream new frames. The red part rises from 0 to 29 * 8 = 232.
    brush.fillStyle = `rgb(${shade * 8} 90 90)`;
    brush.fillRect(0, 0, width, height);
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  recorder.stop();
  return btoa(String.fromCharCode(...new Uint8Array(await (await recorded).arrayBuffer())));
}

/** Records a WebM video in the browser: one second of a grey picture with a tone. */
export const recordClip = async (page: Page, size: [width: number, height: number] = [64, 36]): Promise<Buffer> =>
  Buffer.from(await page.evaluate(record, size), 'base64');
