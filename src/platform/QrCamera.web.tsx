import { useEffect, useEffectEvent, useRef } from 'react';

import type { QrCameraProps } from './QrCamera.types';
import { readCode } from './qrPixels.web';

/** The interval at which the camera image is searched for codes, in milliseconds. Slow phones need 120 for a search. */
const PAUSE = 200;

/** Fills its container with the camera's live image and reports the QR codes in it. */
export function QrCamera({ onRead, onFail }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const report = useEffectEvent(onRead);
  const fail = useEffectEvent(onFail);

  useEffect(() => {
    const element = video.current!;
    let stream: MediaStream | undefined;
    let hasLeft = false;

    async function open() {
      // Browsers provide the camera only to secure pages (HTTPS). On others `navigator.mediaDevices` is undefined.
      stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
      if (hasLeft) return stop();
      element.srcObject = stream;
      await element.play();
    }
    const stop = () => stream?.getTracks().forEach((track) => track.stop());
    open().catch(() => !hasLeft && fail());

    const looking = setInterval(() => {
      const { videoWidth: width, videoHeight: height } = element;
      // Behind another screen, the camera image has no size on the page.
      const isVisible = !document.hidden && element.clientWidth > 0;
      const text = isVisible && width > 0 && readCode(element, { width, height }, 640);
      if (text) report(text);
    }, PAUSE);
    return () => {
      hasLeft = true;
      clearInterval(looking);
      stop();
    };
  }, []);

  return <video ref={video} playsInline muted style={filling} />;
}

const filling = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const;
