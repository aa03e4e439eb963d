/**
 * Records the provenance of pictures (作品存证). Each recorded picture has a unique key, and the same picture can't be
 * recorded twice.
 */
import { randomBytes } from 'node:crypto';

import type { Service } from '../../contracts';
import { sql } from '../../database';
import { helperThread } from '../../helperThread';
import { perService } from '../../visitors';
import { findMatches, type Likeness, type Match, readRecorded, recordedSince, type RecordedRow } from './likeness';

export const newKey = () => randomBytes(16).toString('hex');

export const comparing = perService(({ db }) =>
  helperThread<string[], { last: number; matches: Match[][] }>('features/works/comparingThread.ts', {
    database: db.name,
  }),
);

export interface Found {
  worksId: number;
  nftKey: string;
  isPublic: number;
  likeness: Likeness;
}

/**
 * Compares pictures with all recorded ones on the worker thread. Resolves with a function that the handler calls among
 * its writes. The function also compares the pictures that were recorded in the meantime, and returns the matches.
 */
export async function compareWithRecorded(service: Service, fingerprints: string[]): Promise<() => Found[][]> {
  if (fingerprints.length === 0) return () => [];
  const compared = await comparing(service).ask(fingerprints);
  if (!compared) throw new Error('Comparing with the recorded pictures failed');
  const { last, matches } = compared;
  return () => {
    const { db } = service;
    const newest = findMatches(fingerprints, sql<RecordedRow>(db, recordedSince).all(last).map(readRecorded));
    const show = sql<Found>(
      db,
      `SELECT worksId, nftKey, isPublic, value ->> 'likeness' AS likeness
       FROM json_each(?) CROSS JOIN recordedImages ON recordedImages.id = value ->> 'id'
         JOIN worksImages USING (worksId, position) JOIN works ON works.id = worksId
       ORDER BY worksId, position`,
    );
    return matches.map((old, index) => show.all(JSON.stringify([...old, ...newest[index]])));
  };
}
