/*
 * Renders the upload screen for a logo with a faked `post` that always fails with a timeout, and
 * compares the ids sent by three submissions.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { HttpError } from '@/platform/failures';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';

import { renderScreen } from '../../../test/renderScreen';
import PictureUploader from './PictureUploader';

test('repeats a request with the same `sendId` after a lost response, and uses a new one for another picture', async () => {
  globalThis.User = { user_id: 3, knowsPublications: true, saveToken: jest.fn() } as never;
  const base64 = jest.spyOn(Images, 'resizeImage').mockResolvedValue({ base64: 'b25l' } as never);
  // Every request fails, so the screen stays open with its content and the form can be submitted
  // again.
  const ask = jest.fn().mockRejectedValue(new HttpError('no answer', 'TIMEOUT'));
  globalThis.post = ask;
  renderScreen(
    <PictureUploader routeName="logoUploader" image={{ uri: 'file:///logo.png', width: 90, height: 90 }} />,
    {},
  );
  const submit = () => act(async () => fireEvent.press(screen.getByText('提交')));

  await submit();
  await submit();
  // Different file content stands for another picture. The name and the kind stay the same, so
  // only the digest of the content changes.
  base64.mockResolvedValue({ base64: 'dHdv' } as never);
  await submit();
  const [first, again, other] = ask.mock.calls.map(([{ url, data }]) => [url, data.sendId]);
  expect(first).toEqual([API.uploadLogo, expect.any(String)]);
  expect(again).toEqual(first);
  expect(other).not.toEqual(first);
});
