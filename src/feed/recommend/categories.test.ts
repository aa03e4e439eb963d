/*
 * Runs FeedCategories with the store and the service request replaced by spies, so each test
 * decides what the device holds and how the service answers. A test opens a new instance, then
 * checks the shown lists and the calls that wrote to the store. The spies are shared, so their
 * recorded calls are cleared before each test.
 */
import { Works } from '@/models/Works';
import { jsonStore } from '@/services/jsonStore';

import { FeedCategories, hot } from './categories';

const [sea, snow, tea] = ['海边', '雪山', '美食'].map((name, index) => ({ id: index + 1, name, display_name: name }));
const answer = {
  presetCategories: [hot],
  defaultCategories: [sea, sea, snow],
  categories: [sea, snow, tea],
  publishCategories: [],
  eventTags: [],
};

const read = jest.spyOn(jsonStore, 'get');
const write = jest.spyOn(jsonStore, 'set').mockResolvedValue();
const ask = jest.spyOn(Works, 'getCategory');
beforeEach(() => {
  jest.clearAllMocks();
  ask.mockResolvedValue(answer);
});

const stored = (own: object[]) => ({ presetCategories: [hot], defaultCategories: own });

test.each<[string, () => Promise<any>, object[], boolean]>([
  ['the first start uses and stores the categories that the service suggests', async () => null, [sea, snow], true],
  ['keeps the user’s own categories in their order', async () => stored([tea, sea, tea]), [tea, sea], false],
  ['replaces a stored value that isn’t valid JSON', async () => JSON.parse('{'), [sea, snow], true],
  [
    'doesn’t overwrite the stored value after a read error',
    async () => Promise.reject(new Error('busy')),
    [sea, snow],
    false,
  ],
])('%s', async (_, kept, own, isWritten) => {
  // The case's function runs only when open() reads, so JSON.parse throws inside it and arrives as
  // a rejection with a SyntaxError.
  read.mockImplementation(kept);
  const categories = new FeedCategories();
  await categories.open();
  expect(categories.shown).toEqual({ preset: [hot], own, choice: answer.categories });
  expect(write.mock.calls).toEqual(isWritten ? [['custom-works-category', stored(own)]] : []);
});

test('keeps the user’s choice if it is made before the service responds', async () => {
  read.mockResolvedValue(null);
  const categories = new FeedCategories();
  const opened = categories.open();
  categories.choose([tea]);
  await opened;
  expect(categories.shown.own).toEqual([tea]);
  // The one write comes from choose(). When the answer arrives, the choice is already known, so
  // take() updates the other lists without storing.
  expect(write).toHaveBeenCalledTimes(1);
});

test('shows a single category after a failed request, until the next request succeeds', async () => {
  read.mockResolvedValue(null);
  ask.mockRejectedValueOnce(new Error('Network Error'));
  const categories = new FeedCategories();
  await categories.open();
  expect(categories.shown).toEqual({ preset: [hot], own: [] });
  await categories.reload();
  // The first reload has succeeded, so 1 preset and 2 own categories are shown. That is more than
  // one, and this call sends no request.
  await categories.reload();
  expect(categories.shown.own).toEqual([sea, snow]);
  expect(ask).toHaveBeenCalledTimes(2);
});
