/** The codes and logos that people keep to put on their pictures. */
import type { OwnPicture } from '@/api/ownPictures';
import type { LoginRecord } from '@/api/people';

import type { Viewer } from '../../contracts';
import { sql } from '../../database';

export type Kind = 'qr' | 'logo';

export const tables = `
  CREATE TABLE IF NOT EXISTS ownPictures (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    kind TEXT NOT NULL,
    path TEXT NOT NULL,
    subject TEXT NOT NULL
  );
  CREATE INDEX IF NOT EXISTS ownPicturesOfUser ON ownPictures (userId, kind);`;

const released = (whose: string) =>
  `INSERT OR IGNORE INTO releasedFiles SELECT path FROM files WHERE scene IN ('qr', 'logo') AND ${whose};`;

/** The files go with the account: until then drafts may show them. */
export const endOfFiles = `
  CREATE INDEX filesByUser ON files (userId);
  CREATE TRIGGER ownPicturesReleased AFTER DELETE ON users BEGIN ${released('userId = old.id')} END;
  ${released('userId NOT IN (SELECT id FROM users)')}`;

/** A code of the app's own address. */
export const appCode = '/codes/app.png';

function listOf({ service, userId, address }: Viewer, kind: Kind): OwnPicture[] {
  const rows = sql<{ id: number; path: string; subject: string }>(
    service.db,
    'SELECT id, path, subject FROM ownPictures WHERE userId = ? AND kind = ? ORDER BY id',
  ).all(userId, kind);
  return rows.map(({ id, path, subject }) => ({ id, url: address(path), subject, description: '' }));
}

/** What the owner's login record says of them. */
export const ownPicturesOf = (viewer: Viewer): Pick<LoginRecord, 'qrs' | 'defaultQR' | 'logos' | 'defaultLogo'> => ({
  qrs: listOf(viewer, 'qr'),
  defaultQR: { id: 0, url: viewer.address(appCode), subject: '扫码来Quillet', description: '' },
  logos: listOf(viewer, 'logo'),
  // The app has its picture.
  defaultLogo: { id: 0, url: 'logo2', subject: 'Quillet', description: '' },
});
