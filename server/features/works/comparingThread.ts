/**
 * The worker thread that `minting.ts` starts. It has its own read-only database connection, and caches the fingerprints
 * of all recorded pictures in memory.
 */
import { workerData } from 'node:worker_threads';

import Sqlite from 'better-sqlite3';

import { answerQuestions } from '../../helperThread';
import { findMatches, type Recorded, readRecorded, recordedSince, type RecordedRow } from './likeness';

const next = new Sqlite(workerData.database, { readonly: true }).prepare<[number], RecordedRow>(recordedSince);
const recorded: Recorded[] = [];

answerQuestions((fingerprints: string[]) => {
  for (const row of next.iterate(recorded.at(-1)?.id ?? 0)) recorded.push(readRecorded(row));
  return { last: recorded.at(-1)?.id ?? 0, matches: findMatches(fingerprints, recorded) };
});
