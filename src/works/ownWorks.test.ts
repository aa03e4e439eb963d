import { alerts } from '@/platform/alerts';

import { deleteWorks } from './ownWorks';

const images = ['a', 'b', 'c'].map((name) => ({ image: `${name}.jpg`, width: 3, height: 4 }));

test.each([
  ['a work with several pictures, and says how many', { images }, '确信删除该作品的全部3张图片吗？'],
  ['a single picture', { images: images.slice(2) }, '确信删除该图片吗？'],
  ['a repost, whose pictures remain', { images, forwardWorks: { id: 2, images } }, '确信删除该图片吗？'],
])('asks before deleting %s', (_, works, question) => {
  const show = jest.spyOn(alerts, 'show').mockImplementation();
  deleteWorks({ id: 1, ...works });
  expect(show).toHaveBeenLastCalledWith('删除确认', question, expect.anything());
});
