/*
 * Checks that Selection refuses a video by its file extension.
 */
import type { PickedImage } from '@/models/pickedPictures';
import { toast } from '@/services/tools/feedback';

import { Selection } from './Selection';

jest.mock('@/services/tools/feedback');

it('rejects a video that can’t be published immediately, so that another can be selected', () => {
  // With a maximum of 1, the MP4 can only be selected if the refused WebM hasn't taken the single
  // place.
  const selection = new Selection(1, 'Videos');
  const video = (filename: string) => ({ id: filename, uri: filename, filename, type: 'video' }) as PickedImage;
  selection.toggle(video('下载.webm'));
  expect(toast).toHaveBeenCalledWith('不支持这种格式的视频，请转成H.264编码的MP4');
  selection.toggle(video('VID_2026.mp4'));
  expect(selection.take()).toMatchObject([{ id: 'VID_2026.mp4' }]);
});
