import { Screen } from '@/theme/Screen';

import { createQr, lineEdits, type QrRecord } from './record';

const code: QrRecord = {
  ...createQr({ id: 1, url: '/code.png', subject: '', description: '' }),
  position: { x: 400, y: 500 },
  style: { width: 300, height: 300 },
  textStyle: { fontSize: 30 * Screen.pixelRatio },
};

it('leaves the code in its place when its lines change', () => {
  const change = (record: QrRecord, data: Partial<QrRecord['data']>) => {
    const { position, ...edits } = lineEdits(record, data);
    return { ...record, ...edits, data: { ...record.data, ...data }, position: position as QrRecord['position'] };
  };
  const long = change(code, { subject: '扫一扫关注我的主页看更多作品' });
  expect(long.position!.x).toBeLessThan(400);
  expect(long.position!.y).toBe(500);
  const both = change(long, { description: '长按' });
  expect(both.position).toMatchObject({ x: long.position!.x, y: expect.any(Number) });
  expect(both.position!.y).toBeLessThan(500 - 30 * Screen.pixelRatio);
  expect(change(both, { subject: '', description: '' }).position).toEqual(code.position);
});
