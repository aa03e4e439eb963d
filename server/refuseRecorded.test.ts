import { refuseRecorded } from './refuseRecorded';

test('a restart lets no recorded request in, and the app that asks anew is heard', () => {
  let time = 1_000_000;
  const service = { now: () => time };
  /** Zero, or what time it is for the app. */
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
  // Of a phone whose clock is ahead: after a restart it would still look new.
  expect(send(running, recorded + 5000)).toBe(time * 1000);

  time += 3;
  const restarted = refuseRecorded(service);
  expect(send(restarted, recorded)).toBe(time * 1000);
  expect(send(restarted, time * 1000)).toBe(0);
  expect(send(restarted, time * 1000)).toBe(time * 1000);

  // The machine's clock was wrong when the service started.
  time -= 3600;
  expect(send(restarted, time * 1000)).toBe(0);
});
