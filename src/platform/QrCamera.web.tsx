import { useEffect, useEffectEvent, useRef } from 'react';

import type { QrCameraProps } from './QrCamera.types';
import { readCode } from './qrPixels.web';

/** In milliseconds. */
const PAUSE = 150;

/** What the camera sees, over all of its place. It reads the codes in it. */
export function QrCamera({ onRead, onFail }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const report = useEffectEvent(onRead);
  const fail = useEffectEvent(onFail);

  useEffect(() => {
    const element = video.current!;
    let stream: MediaStream | undefined;
    let hasLeft = false;

    async function open() {
      // Browsers give a camera to secure pages alone, and hide it from others.
      stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
      if (hasLeft) return stop();
      element.srcObject = stream;
      await element.play();
    }
    const stop = () => stream?.getTracks().forEach((track) => track.stop());
    open().catch(() => !hasLeft && fail());

    const looking = setInterval(() => {
      const text =
        element.videoWidth > 0 && readCode(element, { width: element.videoWidth, height: element.videoHeight }, 640);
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
