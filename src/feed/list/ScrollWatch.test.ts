import { ScrollWatch } from './ScrollWatch';

/** Returns what `follow` reports for a series of scroll events, each with its offset and its time in milliseconds. */
function told(way: [offset: number, time: number][]) {
  const watch = new ScrollWatch();
  const log = way.flatMap(([offset, time]) => {
    const { turn, isBack, isHurried } = watch.follow(offset, time);
    return [turn, isBack && 'back', isHurried && 'hurry'].filter(Boolean);
  });
  return log.filter((entry, index) => entry !== log[index - 1]).join(' ');
}

test.each<[string, Parameters<typeof told>[0], string]>([
  [
    'down and a little up',
    [
      [0, 0],
      [90, 100],
      [250, 1000],
      [200, 1500],
    ],
    'up down',
  ],
  [
    'a hundred points up',
    [
      [0, 0],
      [400, 1000],
      [290, 1500],
    ],
    'up down up',
  ],
  [
    'too soon after the last turn',
    [
      [0, 0],
      [400, 1000],
      [290, 1100],
    ],
    'up down',
  ],
  [
    'back to the top',
    [
      [0, 0],
      [150, 1000],
      [80, 4000],
    ],
    'up down up back',
  ],
  [
    'a little down and back to the top',
    [
      [0, 0],
      [70, 1000],
      [40, 4000],
    ],
    'up back',
  ],
  [
    '600 points up in two seconds, twice',
    [
      [0, 0],
      [2000, 1000],
      [1400, 3000],
      [2000, 4000],
      [1300, 4500],
    ],
    'up down up hurry down up',
  ],
  [
    '600 points up slowly',
    [
      [0, 0],
      [2000, 1000],
      [1700, 4000],
      [1400, 6500],
    ],
    'up down up',
  ],
])('%s', (_, way, expected) => {
  expect(told(way)).toBe(expected);
});
