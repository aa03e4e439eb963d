import { refuseRecorded } from './refuseRecorded';

test('recorded requests are refused after a restart, and new requests of the app are accepted', () => {
  let time = 1_000_000;
  const service = { now: () => time };
  /** Returns 0 if the request is accepted; otherwise the service's time, which the refusal contains. */
  const send = (refuse: ReturnType<typeof refuseRecorded>, madeAt: number) => {
    const header = jest.fn();
    try {
      refuse({ data: {}, madeAt, signature: String(madeAt) }, { header } as any);
      return 0;
    } catch {
      return header.mock.calls[0][1];
    }
  };
  const running = refuseRecorded(service);
  const recorded = time * 1000 + 400;
  expect(send(running, recorded)).toBe(0);
  // The clock of this device is ahead, so this request would still seem new after a restart.
  expect(send(running, recorded + 5000)).toBe(time * 1000);

  time += 3;
  const restarted = refuseRecorded(service);
  expect(send(restarted, recorded)).toBe(time * 1000);
  expect(send(restarted, time * 1000)).toBe(0);
  expect(send(restarted, time * 1000)).toBe(time * 1000);

  // The service started while the clock of the computer was ahead, and the clock was corrected afterwards.
  time -= 3600;
  expect(send(restarted, time * 1000)).toBe(0);
});
