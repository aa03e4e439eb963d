import { showValue, sliderScale } from './sliderScale';

it.each([
  // bounds, position on the track, value
  [{ maxValue: 100 }, 30, 30],
  [{ maxValue: 600 }, 200, 66.667],
  [{ maxValue: 600 }, 300, 150],
  [{ maxValue: 150 }, 75, 37.5],
  [{ minValue: -50, maxValue: 50 }, -20, -20],
  [{ minValue: -200, maxValue: 200 }, -100, -50],
])('with %j the position %d corresponds to the value %d', (bounds, position, value) => {
  const scale = sliderScale(bounds);
  expect(scale.displayValueToValue(position)).toBeCloseTo(value, 3);
  expect(scale.valueToPosition(scale.displayValueToValue(position))).toBeCloseTo(position, 9);
});

it('steps by 1 from 100 on and by 0.1 below, and stops at the ends', () => {
  const canvas = sliderScale({ minValue: 300, maxValue: 6000 });
  expect([canvas.next(1080, -1), canvas.next(300, -1), canvas.next(6000, 1)]).toEqual([1079, 300, 6000]);
  expect(canvas.displayValueToValue(canvas.start)).toBeCloseTo(300, 9);

  const size = sliderScale({ maxValue: 200 });
  const values = [99.5];
  for (let press = 0; press < 7; press++) values.push(size.next(values.at(-1)!, 1));
  expect(values.slice(-3).map((value) => showValue(value))).toEqual(['100', '101', '102']);
  expect([-0.04, -0.1].map((value) => showValue(value))).toEqual(['0.0', '-0.1']);
});

it('returns to 0 after as many presses on minus as on plus', () => {
  const border = sliderScale({ minValue: 0, maxValue: 100 });
  const presses = [1, 1, 1, -1, -1, -1] as const;
  expect(presses.reduce(border.next, 0)).toBe(0);
});
