/** The user's own QR codes, logos and stickers, for use in pictures. */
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

/**
 * Migration: deletes the files only when the account is deleted, because the user's drafts may show them until then.
 */
export const endOfFiles = `
  CREATE INDEX filesByUser ON files (userId);
  CREATE TRIGGER ownPicturesReleased AFTER DELETE ON users BEGIN ${released('userId = old.id')} END;
  ${released('userId NOT IN (SELECT id FROM users)')}`;

/** Migration: extends the trigger to stickers, which were added in a later version. */
export const endOfStickers = `
  DROP TRIGGER ownPicturesReleased;
  CREATE TRIGGER ownPicturesReleased AFTER DELETE ON users
    BEGIN INSERT OR IGNORE INTO releasedFiles SELECT path FROM files WHERE scene IN ('qr', 'logo', 'sticker') AND userId = old.id; END;`;

export const sendIds = `
  ALTER TABLE ownPictures ADD COLUMN sendId TEXT;
  CREATE UNIQUE INDEX ownPicturesBySendId ON ownPictures (userId, sendId) WHERE sendId IS NOT NULL;`;

/** The path of a QR code with the address of this service. */
export const appCode = '/codes/app.png';

export function listOf({ service, userId, address }: Viewer, kind: Kind): OwnPicture[] {
  const rows = sql<{ id: number; path: string; subject: string }>(
    service.db,
    'SELECT id, path, subject FROM ownPictures WHERE userId = ? AND kind = ? ORDER BY id',
  ).all(userId, kind);
  return rows.map(({ id, path, subject }) => ({ id, url: address(path), subject, description: '' }));
}

/** Returns the fields of the user's login record that list QR codes and logos. */
export function ownPicturesOf(
  viewer: Viewer,
): Pick<LoginRecord, 'qr' | 'qrs' | 'defaultQR' | 'logo' | 'logos' | 'defaultLogo'> {
  const [qrs, logos] = [listOf(viewer, 'qr'), listOf(viewer, 'logo')];
  return {
    // The login record's `qr` and `logo` are the user's latest ones, which date stamps show.
    qr: qrs.at(-1)?.url ?? null,
    qrs,
    defaultQR: { id: 0, url: viewer.address(appCode), subject: '扫码来Quillet', description: '' },
    logo: logos.at(-1)?.url ?? null,
    logos,
    // The app's own logo. `logo2` is the name of a picture that is built into the app.
    defaultLogo: { id: 0, url: 'logo2', subject: 'Quillet', description: '' },
  };
}
