/*
 * Feeds small sample answers to `tidyAnswer` and `tidyFrame` and compares whole results. The cases
 * cover removed nulls, flags, numeric fields, and the documents that must pass through untouched.
 * `toStrictEqual` matters here, because it tells a missing field from one that is undefined.
 */
import { tidyAnswer, tidyFrame } from './tidyAnswer';

test('removes nulls at any depth, and converts 1 and 0 to booleans only in fields that are flags', () => {
  const sent = {
    works: [
      {
        id: 1,
        digg: 1,
        status: 0,
        allowShare: 1,
        isNFT: '0',
        public: '1',
        forwardWorks: null,
        user: { isV: 0, sex: 1 },
      },
      null,
      { id: 0, templates: [0, 1], title: '0', allowShare: true, latestComments: [{ content: '1', reply: null }] },
    ],
    promotion: null,
  };
  // Only the field's name decides: `digg` and `status` keep 1 and 0, while `isNFT` turns '0' into
  // false. A comment's `content` is a string, so the exception for editor documents doesn't apply.
  expect(tidyAnswer(sent)).toStrictEqual({
    works: [
      { id: 1, digg: 1, status: 0, allowShare: true, isNFT: false, public: true, user: { isV: false, sex: 1 } },
      { id: 0, templates: [0, 1], title: '0', allowShare: true, latestComments: [{ content: '1' }] },
    ],
  });
});

test.each([
  ['a template of the catalogue', { template: { id: 7, isFavorite: 1, content: { adjustCanvas: null, isOwn: 0 } } }],
  ['the template of a work', { template: { components: [{ data: { maskTintColor: null, isFavorite: 0 } }, null] } }],
  ['an element', { elements: [{ id: 3, content: { data: { color: { default: null } } } }] }],
])('leaves %s as the editors created it', (_name, sent) => {
  const { template, elements }: any = tidyAnswer(sent);
  const before: any = sent;
  // A catalogue template has a `content`, so its own flags are converted and only `content` stays
  // as sent. The other two cases must come back entirely unchanged.
  if (template?.id) expect(template).toStrictEqual({ ...before.template, isFavorite: true });
  else expect(template ?? elements).toStrictEqual(before.template ?? before.elements);
});

test('keeps nulls among the pictures of a refused work, which are identified by position', () => {
  expect(tidyAnswer({ isNFT: 1, nfts: [null, { isNFT: 1 }] })).toStrictEqual({
    isNFT: true,
    nfts: [null, { isNFT: true }],
  });
});

test('converts strings to numbers only in numeric fields', () => {
  const works = {
    id: '7',
    status: '1',
    templates: ['1', '2'],
    title: '7',
    create_at: '1700000000',
    user: { blacklists: ['9'] },
  };
  // Items of a list are read under the list's name, so `templates` gives [1, 2]. 'new' isn't
  // numeric text and stays.
  expect(tidyAnswer({ works, notice: { status: 'new' }, logs: [{ amount: '-12.50' }] })).toStrictEqual({
    works: { id: 7, status: 1, templates: [1, 2], title: '7', create_at: 1_700_000_000, user: { blacklists: [9] } },
    notice: { status: 'new' },
    logs: [{ amount: -12.5 }],
  });
  // Ids that a number can't represent exactly stay strings, because a rounded id would refer to something else.
  const ids = [{ id: '007' }, { id: '12345678901234567890' }];
  expect(tidyAnswer(ids)).toStrictEqual(ids);
  expect(tidyFrame({ conversation: { id: '7', lastMessage: null } })).toStrictEqual({ conversation: { id: '7' } });
});
