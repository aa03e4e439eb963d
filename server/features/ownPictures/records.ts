/** The codes and logos that people keep to put on their pictures. */
import type { OwnPicture } from '@/api/ownPictures';
import type { LoginRecord } from '@/api/people';

import type { Viewer } from '../../contracts';
import { sql } from '../../database';

export type Kind = 'qr' | 'logo' | 'sticker';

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

/** Stickers came later. */
export const endOfStickers = `
  DROP TRIGGER ownPicturesReleased;
  CREATE TRIGGER ownPicturesReleased AFTER DELETE ON users
    BEGIN INSERT OR IGNORE INTO releasedFiles SELECT path FROM files WHERE scene IN ('qr', 'logo', 'sticker') AND userId = old.id; END;`;

export const sendIds = `
  ALTER TABLE ownPictures ADD COLUMN sendId TEXT;
  CREATE UNIQUE INDEX ownPicturesBySendId ON ownPictures (userId, sendId) WHERE sendId IS NOT NULL;`;

/** A code of the app's own address. */
export const appCode = '/codes/app.png';

export function listOf({ service, userId, address }: Viewer, kind: Kind): OwnPicture[] {
  const rows = sql<{ id: number; path: string; subject: string }>(
    service.db,
    'SELECT id, path, subject FROM ownPictures WHERE userId = ? AND kind = ? ORDER BY id',
  ).all(userId, kind);
  return rows.map(({ id, path, subject }) => ({ id, url: address(path), subject, description: '' }));
}

/** What the owner's login record says of them. */
export function ownPicturesOf(
  viewer: Viewer,
): Pick<LoginRecord, 'qr' | 'qrs' | 'defaultQR' | 'logo' | 'logos' | 'defaultLogo'> {
  const [qrs, logos] = [listOf(viewer, 'qr'), listOf(viewer, 'logo')];
  return {
    // Stamps show the newest.
    qr: qrs.at(-1)?.url ?? null,
    qrs,
    defaultQR: { id: 0, url: viewer.address(appCode), subject: '扫码来Quillet', description: '' },
    logo: logos.at(-1)?.url ?? null,
    logos,
    // The app has its picture.
    defaultLogo: { id: 0, url: 'logo2', subject: 'Quillet', description: '' },
  };
}
