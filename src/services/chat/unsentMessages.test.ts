import { unsentMessages } from './unsentMessages';

it('keeps what another tab has written when the own messages have gone out', async () => {
  const [own, other] = [{ key: 'own' }, { key: 'other' }];
  await unsentMessages.write('talk', [own], []);
  await unsentMessages.write('talk', [other], []);
  expect(await unsentMessages.read('talk')).toHaveLength(2);
  await unsentMessages.write('talk', [], ['own']);
  expect(await unsentMessages.read('talk')).toEqual([other]);
  await unsentMessages.write('talk', [], ['other']);
  expect(await unsentMessages.read('talk')).toEqual([]);
});
