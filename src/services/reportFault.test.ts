import { Post } from './Post';
import { reportFault } from './reportFault';

const message = '会议在 10:12:30';

test.each([
  [
    'Hermes',
    [
      `Error: ${message}`,
      '    at draw (address at /data/user/0/own/index.android.bundle:1:23)',
      '    at apply (native)',
      '    at take (address at index.android.bundle:1:45)',
    ],
    ['at draw (address at index.android.bundle:1:23)', 'at take (address at index.android.bundle:1:45)'],
  ],
  [
    'Chrome',
    [
      `Error: ${message}`,
      '    at draw (http://a.test:86/app/first.js:2:3)',
      '    at http://a.test:86/app/first.js:4:5',
    ],
    ['at draw (first.js:2:3)', 'at first.js:4:5'],
  ],
  [
    'Safari',
    ['draw@http://a.test:86/app/first.js:2:3', '@http://a.test:86/app/first.js:4:5'],
    ['draw@first.js:2:3', '@first.js:4:5'],
  ],
])('an error from %s is reported with the functions of its stack, but without folders', (_engine, stack, expected) => {
  const post = jest.spyOn(Post, 'post').mockResolvedValue({});
  reportFault(Object.assign(new Error(message), { stack: stack.join('\n') }), 'step3.2');
  const { error } = post.mock.lastCall![0].data as { error: string };
  const [record, , step] = error.split('\t');
  expect([record, step]).toEqual([JSON.stringify({ message, stack: expected.join('\n') }), 'step3.2']);
});
