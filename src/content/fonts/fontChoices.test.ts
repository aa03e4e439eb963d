/*
 * Checks how `offeredFonts` merges two recent fonts with the records of the service and of the app
 * that have the same ids.
 */
import type { FontRecord } from '@/api/fonts';
import { Fonts } from '@/services/Fonts';
import { recentFonts } from '@/templates/recentFonts';

import { offeredFonts } from './fontChoices';

it('offers each font once, and recent fonts with the current download URL of the service', () => {
  const song: FontRecord = { id: 201, name: '宋体', file: 'new.ttf', url: 'http://here/new.ttf', md5: 'new' };
  const usedSong: FontRecord = { id: 201, name: '宋体', file: 'old.ttf', family: 'font-song' };
  const system: FontRecord = { id: 'Heiti SC', name: 'Quillet', family: 'Heiti SC', isLocal: true };
  jest.spyOn(recentFonts, 'get').mockReturnValue([usedSong, system]);

  const fonts = offeredFonts([song]);
  // One service font is added to those of the app. Both recent fonts share an id with another
  // record, so they add no entries but keep their places at the front.
  expect(fonts).toHaveLength(1 + Object.keys(Fonts.getFonts()).length);
  expect(fonts[0]).toMatchObject(song);
  expect(fonts[1]).toMatchObject({ ...system, fontName: 'default' });
});
