/** The migrations for the tables of works. */
import type { Database } from 'better-sqlite3';

import type { Feature } from '../../contracts';
import { keepFilesFor, releasesFiles } from '../../files';
import { renewIndex, textIndex } from '../../search';
import { pathsOf } from './records';
import { withoutMore } from './templates';

const first = `
  CREATE TABLE IF NOT EXISTS works (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    hashId TEXT NOT NULL UNIQUE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    title TEXT NOT NULL DEFAULT '',
    description TEXT NOT NULL DEFAULT '',
    isPublic INTEGER NOT NULL DEFAULT 1,
    featured INTEGER NOT NULL DEFAULT 0,
    original INTEGER NOT NULL DEFAULT 0,
    allowShare INTEGER NOT NULL DEFAULT 1,
    allowTip INTEGER NOT NULL DEFAULT 1,
    hasVideo INTEGER NOT NULL DEFAULT 0,
    isNFT INTEGER NOT NULL DEFAULT 0,
    musicId INTEGER,
    templateId INTEGER,
    templateOption INTEGER NOT NULL DEFAULT 0,
    -- The original work, if this one is a repost. The id stays when the original is deleted.
    forwardId INTEGER,
    city TEXT NOT NULL DEFAULT '',
    district TEXT NOT NULL DEFAULT '',
    address TEXT NOT NULL DEFAULT '',
    longitude REAL,
    latitude REAL,
    views INTEGER NOT NULL DEFAULT 0,
    shares INTEGER NOT NULL DEFAULT 0,
    likes INTEGER NOT NULL DEFAULT 0,
    favorites INTEGER NOT NULL DEFAULT 0,
    comments INTEGER NOT NULL DEFAULT 0
  );
  CREATE INDEX IF NOT EXISTS worksByTime ON works (isPublic, createdAt);
  CREATE INDEX IF NOT EXISTS worksByAuthor ON works (userId, createdAt);

  CREATE TABLE IF NOT EXISTS worksImages (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    position INTEGER NOT NULL,
    image TEXT NOT NULL,
    width INTEGER NOT NULL,
    height INTEGER NOT NULL,
    video TEXT,
    description TEXT NOT NULL DEFAULT '',
    nftKey TEXT,
    -- The picture's brightness in 16 x 16 cells, for finding similar pictures. See fingerprints.ts.
    fingerprint TEXT,
    PRIMARY KEY (worksId, position)
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS worksTemplates (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    position INTEGER NOT NULL,
    template TEXT NOT NULL,
    PRIMARY KEY (worksId, position)
  ) WITHOUT ROWID;

  CREATE TABLE IF NOT EXISTS tags (
    id INTEGER PRIMARY KEY,
    name TEXT NOT NULL UNIQUE,
    isHot INTEGER NOT NULL DEFAULT 0,
    createdAt INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS worksTags (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    tagId INTEGER NOT NULL REFERENCES tags (id),
    position INTEGER NOT NULL,
    PRIMARY KEY (worksId, tagId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS worksTagsByTag ON worksTags (tagId);

  CREATE TABLE IF NOT EXISTS worksLikes (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (worksId, userId)
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS worksFavorites (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (worksId, userId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS favoritesByUser ON worksFavorites (userId, createdAt);
  CREATE TABLE IF NOT EXISTS tips (
    id INTEGER PRIMARY KEY,
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    cents INTEGER NOT NULL,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS tipsByWorks ON tips (worksId);

  CREATE TRIGGER IF NOT EXISTS likeAdded AFTER INSERT ON worksLikes
    BEGIN UPDATE works SET likes = likes + 1 WHERE id = new.worksId; END;
  CREATE TRIGGER IF NOT EXISTS likeRemoved AFTER DELETE ON worksLikes
    BEGIN UPDATE works SET likes = likes - 1 WHERE id = old.worksId; END;
  CREATE TRIGGER IF NOT EXISTS favoriteAdded AFTER INSERT ON worksFavorites
    BEGIN UPDATE works SET favorites = favorites + 1 WHERE id = new.worksId; END;
  CREATE TRIGGER IF NOT EXISTS favoriteRemoved AFTER DELETE ON worksFavorites
    BEGIN UPDATE works SET favorites = favorites - 1 WHERE id = old.worksId; END;`;

/**
 * Indexes for the feeds. They also contain the columns by which the queries filter, so that SQLite needn't read the
 * table.
 */
const feeds = `
  DROP INDEX worksByTime;
  CREATE INDEX worksByTime ON works (isPublic, createdAt, id, userId, hasVideo);
  DROP INDEX worksByAuthor;
  CREATE INDEX worksByAuthor ON works (userId, isPublic, createdAt, id, isNFT, likes);
  CREATE INDEX worksFeatured ON works (createdAt, id) WHERE isPublic = 1 AND featured = 1;

  -- Sorts works by popularity and age: a work with three times as many reactions ranks as high as one that is
  -- about five days newer. The order of two works doesn't change while they grow older.
  ALTER TABLE works ADD COLUMN heat REAL
    AS (ln(20 + likes + 2 * comments + 3 * favorites + 40 * featured) + createdAt / 400000.0) VIRTUAL;
  CREATE INDEX worksByHeat ON works (isPublic, heat, id, userId, hasVideo);`;

/** Counts the public works with each tag. Tags without any aren't shown as topics. */
const tagCounts = `
  ALTER TABLE tags ADD COLUMN works INTEGER NOT NULL DEFAULT 0;
  UPDATE tags SET works =
    (SELECT COUNT(*) FROM worksTags JOIN works ON works.id = worksId WHERE tagId = tags.id AND isPublic = 1);
  CREATE INDEX tagsByWorks ON tags (works DESC, id);
  CREATE TRIGGER tagAdded AFTER INSERT ON worksTags
    WHEN (SELECT isPublic FROM works WHERE id = new.worksId) = 1
    BEGIN UPDATE tags SET works = works + 1 WHERE id = new.tagId; END;
  CREATE TRIGGER tagRemoved AFTER DELETE ON worksTags
    WHEN (SELECT isPublic FROM works WHERE id = old.worksId) = 1
    BEGIN UPDATE tags SET works = works - 1 WHERE id = old.tagId; END;
  CREATE TRIGGER taggedWorkChanged AFTER UPDATE OF isPublic ON works WHEN new.isPublic <> old.isPublic
    BEGIN UPDATE tags SET works = works + new.isPublic - old.isPublic
      WHERE id IN (SELECT tagId FROM worksTags WHERE worksId = new.id); END;
  -- A BEFORE trigger: when the rows of worksTags are deleted, the work no longer exists, and tagRemoved can't check
  -- whether it was public.
  CREATE TRIGGER taggedWorkRemoved BEFORE DELETE ON works WHEN old.isPublic = 1
    BEGIN UPDATE tags SET works = works - 1 WHERE id IN (SELECT tagId FROM worksTags WHERE worksId = old.id); END;`;

const writeWords = (condition: string) => `
  DELETE FROM worksText WHERE rowid IN (SELECT id FROM works WHERE ${condition});
  INSERT INTO worksText (rowid, words) SELECT id, words FROM worksWords WHERE ${condition};`;

/** The full-text index of works. It contains the title, the description, the tags and the author's name. */
const texts = `
  CREATE VIRTUAL TABLE worksText USING fts5 (words, content = '', contentless_delete = 1);
  CREATE VIEW worksWords AS
    SELECT works.id, userId, words(title || ' ' || description || ' ' || username || ' ' || ifnull(
      (SELECT group_concat(name, ' ') FROM worksTags JOIN tags ON tags.id = tagId WHERE worksId = works.id), '')) AS words
    FROM works JOIN users ON users.id = userId;
  INSERT INTO worksText (rowid, words) SELECT id, words FROM worksWords;
  CREATE TRIGGER worksTextAdded AFTER INSERT ON works BEGIN ${writeWords('id = new.id')} END;
  CREATE TRIGGER worksTextChanged AFTER UPDATE OF title, description ON works BEGIN ${writeWords('id = new.id')} END;
  CREATE TRIGGER worksTextTagged AFTER INSERT ON worksTags BEGIN ${writeWords('id = new.worksId')} END;
  CREATE TRIGGER worksTextUntagged AFTER DELETE ON worksTags BEGIN ${writeWords('id = old.worksId')} END;
  CREATE TRIGGER worksTextAuthor AFTER UPDATE OF username ON users BEGIN ${writeWords('userId = new.id')} END;
  CREATE TRIGGER worksTextRemoved AFTER DELETE ON works BEGIN DELETE FROM worksText WHERE rowid = old.id; END;`;

/** Rebuilds the index of databases whose index was created by an earlier version of the SQL function `words`. */
const renewWords = `
  INSERT INTO worksText (worksText) VALUES ('delete-all');
  INSERT INTO worksText (rowid, words) SELECT id, words FROM worksWords;`;

const images = `
  CREATE INDEX worksImagesByImage ON worksImages (image);
  CREATE INDEX mintedImages ON worksImages (worksId, fingerprint) WHERE nftKey IS NOT NULL;`;

/** Registers the files of existing works in `fileUses`. */
function noteFiles(db: Database) {
  const images = db.prepare('SELECT image, video FROM worksImages WHERE worksId = ?');
  const templates = db.prepare('SELECT template FROM worksTemplates WHERE worksId = ?');
  for (const { id, userId } of db.prepare('SELECT id, userId FROM works').all() as { id: number; userId: number }[]) {
    const works = { images: images.all(id), templates: templates.all(id) } as Parameters<typeof pathsOf>[0];
    keepFilesFor(db, { table: 'works', id, userId }, pathsOf(works));
  }
}

/**
 * Removes private data from stored templates. Earlier versions of the app included the place where a template was made,
 * and photos and texts that aren't visible in the picture.
 */
function cleanTemplates(db: Database) {
  const read = db.prepare('SELECT template FROM worksTemplates WHERE worksId = ? AND position = ?').pluck();
  const write = db.prepare('UPDATE worksTemplates SET template = ? WHERE worksId = ? AND position = ?');
  for (const place of db.prepare('SELECT worksId, position FROM worksTemplates').raw().all() as number[][])
    write.run(JSON.stringify(withoutMore(JSON.parse(read.get(...place) as string))), ...place);
  noteFiles(db);
}

export const tables: Feature['tables'] = [
  first,
  feeds + tagCounts + texts + textIndex('tags', 'name'),
  images + releasesFiles('works'),
  noteFiles,
  'CREATE INDEX worksByPlace ON works (latitude, longitude) WHERE isPublic = 1 AND latitude IS NOT NULL',
  'CREATE INDEX hotTags ON tags (id) WHERE isHot = 1',
  // Without this index, deleting an account scans the whole table for its likes.
  'CREATE INDEX worksLikesByUser ON worksLikes (userId)',
  'CREATE INDEX tipsByUser ON tips (userId)',
  `DROP INDEX mintedImages;
   CREATE INDEX mintedImages ON worksImages (worksId, position) WHERE nftKey IS NOT NULL;`,
  `DROP INDEX worksByPlace;
   CREATE INDEX worksByPlace ON works (latitude, longitude, id, userId) WHERE isPublic = 1 AND latitude IS NOT NULL;
   CREATE INDEX worksByKind ON works (isPublic, hasVideo, createdAt, id, userId);`,
  // Adds a prefix index, which makes searches for a single character fast. The full-text index consists of pairs of
  // characters.
  `DROP TABLE worksText;
   CREATE VIRTUAL TABLE worksText USING fts5 (words, content = '', contentless_delete = 1, prefix = '1');
   INSERT INTO worksText (rowid, words) SELECT id, words FROM worksWords;`,
  // Numbers the recorded pictures in the order of recording, so that the worker thread only needs to read new ones.
  `CREATE TABLE recordedImages (
     id INTEGER PRIMARY KEY AUTOINCREMENT,
     worksId INTEGER NOT NULL,
     position INTEGER NOT NULL,
     UNIQUE (worksId, position),
     FOREIGN KEY (worksId, position) REFERENCES worksImages ON DELETE CASCADE
   );
   INSERT INTO recordedImages (worksId, position) SELECT worksId, position FROM worksImages WHERE nftKey IS NOT NULL;
   CREATE TRIGGER imageRecorded AFTER INSERT ON worksImages WHEN new.nftKey IS NOT NULL
     BEGIN INSERT INTO recordedImages (worksId, position) VALUES (new.worksId, new.position); END;
   DROP INDEX mintedImages;`,
  // Indexes only the public works. Pages far down a feed then load without checking each preceding work.
  `DROP INDEX worksByTime;
   DROP INDEX worksByKind;
   DROP INDEX worksByHeat;
   CREATE INDEX worksByTime ON works (createdAt, id, userId) WHERE isPublic = 1;
   CREATE INDEX worksByKind ON works (hasVideo, createdAt, id, userId) WHERE isPublic = 1;
   CREATE INDEX worksByHeat ON works (heat, id, userId) WHERE isPublic = 1;
   CREATE INDEX worksByKindAndHeat ON works (hasVideo, heat, id, userId) WHERE isPublic = 1;`,
  // In a table WITHOUT ROWID the templates are part of the index, so finding one means reading through others. A table
  // with rowids avoids that.
  `CREATE TABLE templatesByWorks (
     worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
     position INTEGER NOT NULL,
     template TEXT NOT NULL,
     PRIMARY KEY (worksId, position)
   );
   INSERT INTO templatesByWorks SELECT * FROM worksTemplates;
   DROP TABLE worksTemplates;
   ALTER TABLE templatesByWorks RENAME TO worksTemplates;`,
  `DROP INDEX worksByPlace;
   CREATE INDEX worksByPlace ON works (floor(latitude), longitude, latitude, id, userId)
     WHERE isPublic = 1 AND latitude IS NOT NULL;`,
  // Indexes for videos with a certain tag, and for private works among a user's favourites. Both are rare, so finding
  // them without an index is slow.
  `CREATE INDEX worksByKindAndId ON works (hasVideo, id, userId) WHERE isPublic = 1;
   CREATE INDEX privateWorks ON works (id) WHERE isPublic = 0;`,
  // Removes the publish settings from stored templates. Earlier versions of the app included them, even a location that
  // the author had removed again.
  `UPDATE worksTemplates SET template = json_remove(template, '$.publicationId', '$.choices')
   WHERE json_type(template, '$.publicationId') IS NOT NULL OR json_type(template, '$.choices') IS NOT NULL;`,
  renewWords,
  // Rounds the positions of existing works, as `roughPlace` does for new ones.
  'UPDATE works SET latitude = round(latitude, 2), longitude = round(longitude, 2) WHERE latitude IS NOT NULL',
  cleanTemplates,
  // Adds `forwardId` to the indexes for the feeds, which exclude reposts of works by blocked users.
  `DROP INDEX worksByAuthor;
   DROP INDEX worksByTime;
   DROP INDEX worksByKind;
   DROP INDEX worksByHeat;
   DROP INDEX worksByKindAndHeat;
   DROP INDEX worksByKindAndId;
   DROP INDEX worksByPlace;
   CREATE INDEX worksByAuthor ON works (userId, isPublic, createdAt, id, isNFT, forwardId, likes);
   CREATE INDEX worksByTime ON works (createdAt, id, userId, forwardId) WHERE isPublic = 1;
   CREATE INDEX worksByKind ON works (hasVideo, createdAt, id, userId, forwardId) WHERE isPublic = 1;
   CREATE INDEX worksByHeat ON works (heat, id, userId, forwardId) WHERE isPublic = 1;
   CREATE INDEX worksByKindAndHeat ON works (hasVideo, heat, id, userId, forwardId) WHERE isPublic = 1;
   CREATE INDEX worksByKindAndId ON works (hasVideo, id, userId, forwardId) WHERE isPublic = 1;
   CREATE INDEX worksByPlace ON works (floor(latitude), longitude, latitude, id, userId, forwardId)
     WHERE isPublic = 1 AND latitude IS NOT NULL;`,
  // Tips for a repost went to the user who had reposted the work, not to the author of the original.
  'UPDATE works SET allowTip = 0 WHERE forwardId IS NOT NULL',
  renewWords + renewIndex('tags', 'name'),
];
