import { unsentMessages } from './unsentMessages';

it('keeps the messages of another tab when those of this tab have been sent', async () => {
  const [own, other] = [{ key: 'own' }, { key: 'other' }];
  await unsentMessages.write('talk', [own], []);
  await unsentMessages.write('talk', [other], []);
  expect(await unsentMessages.read('talk')).toHaveLength(2);
  await unsentMessages.write('talk', [], ['own']);
  expect(await unsentMessages.read('talk')).toEqual([other]);
  await unsentMessages.write('talk', [], ['other']);
  expect(await unsentMessages.read('talk')).toEqual([]);
});
