import { Screen } from '@/theme/Screen';

import { codeSize, createQr, lineEdits, type QrRecord } from './record';

const code: QrRecord = {
  ...createQr({ id: 1, url: '/code.png', subject: '', description: '' }),
  position: { x: 1400, y: 500 },
  style: { width: 300, height: 300 },
  textStyle: { fontSize: 30 * Screen.pixelRatio },
};

const change = (record: QrRecord, data: Partial<QrRecord['data']>, canvas = { width: 5000, height: 5000 }) => {
  const { position, ...edits } = lineEdits(record, data, canvas);
  return { ...record, ...edits, data: { ...record.data, ...data }, position: position as QrRecord['position'] };
};

it('keeps the code in place when its lines of text change', () => {
  const long = change(code, { subject: '扫一扫关注我的主页看更多作品' });
  expect(long.position!.x).toBeLessThan(1400);
  expect(long.position!.y).toBe(500);
  const both = change(long, { description: '长按' });
  expect(both.position).toMatchObject({ x: long.position!.x, y: expect.any(Number) });
  expect(both.position!.y).toBeLessThan(500 - 30 * Screen.pixelRatio);
  expect(change(both, { subject: '', description: '' }).position).toEqual(code.position);
});

it('moves a code away from the corner if its text would be cut off there', () => {
  const { width, height } = codeSize(change(code, { subject: '长按识别二维码' }));
  const canvas = { width: 2 * width, height: height + 10 };
  const [left, right] = [40, canvas.width - 340].map(
    (x) => change({ ...code, position: { x, y: canvas.height - 300 } }, { subject: '长按识别二维码' }, canvas).position,
  );
  expect([left, right]).toEqual([
    { x: 0, y: 10 },
    { x: width, y: 10 },
  ]);
});
