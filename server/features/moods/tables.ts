import { releasesFiles } from '../../files';

const moods = `
  CREATE TABLE moods (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    content TEXT NOT NULL,
    -- The kind of mood, 1 to 8.
    kind INTEGER NOT NULL,
    -- The design of the speech bubble, 1 to 10.
    bubble INTEGER NOT NULL,
    isAnonymous INTEGER NOT NULL DEFAULT 0,
    longitude REAL,
    latitude REAL,
    country TEXT NOT NULL DEFAULT '',
    province TEXT NOT NULL DEFAULT '',
    city TEXT NOT NULL DEFAULT '',
    area TEXT NOT NULL DEFAULT '',
    address TEXT NOT NULL DEFAULT '',
    likes INTEGER NOT NULL DEFAULT 0,
    comments INTEGER NOT NULL DEFAULT 0,
    sendId TEXT,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX moodsByUser ON moods (userId);
  CREATE INDEX moodsByKind ON moods (kind);
  CREATE UNIQUE INDEX moodsBySendId ON moods (userId, sendId) WHERE sendId IS NOT NULL;
  -- The number of moods by each author. The app requests the totals every few seconds while the wall is visible.
  CREATE TABLE moodAuthors (userId INTEGER PRIMARY KEY, moods INTEGER NOT NULL);
  CREATE TRIGGER moodAdded AFTER INSERT ON moods
    BEGIN INSERT INTO moodAuthors VALUES (new.userId, 1) ON CONFLICT DO UPDATE SET moods = moods + 1; END;
  CREATE TRIGGER moodRemoved AFTER DELETE ON moods BEGIN
    UPDATE moodAuthors SET moods = moods - 1 WHERE userId = old.userId;
    DELETE FROM moodAuthors WHERE userId = old.userId AND moods = 0;
  END;`;

/** The likes of moods. `authorId` is the author of the mood, so that unread likes can be counted without a join. */
const likes = `
  CREATE TABLE moodLikes (
    id INTEGER PRIMARY KEY,
    moodId INTEGER NOT NULL REFERENCES moods (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    authorId INTEGER NOT NULL,
    isRead INTEGER NOT NULL,
    createdAt INTEGER NOT NULL,
    UNIQUE (moodId, userId)
  );
  CREATE INDEX moodLikesByMood ON moodLikes (moodId);
  CREATE INDEX moodLikesByUser ON moodLikes (userId, createdAt);
  CREATE INDEX moodLikesByAuthor ON moodLikes (authorId, createdAt);
  CREATE INDEX moodLikesUnread ON moodLikes (authorId) WHERE isRead = 0;
  CREATE TRIGGER moodLikeAdded AFTER INSERT ON moodLikes
    BEGIN UPDATE moods SET likes = likes + 1 WHERE id = new.moodId; END;
  CREATE TRIGGER moodLikeRemoved AFTER DELETE ON moodLikes
    BEGIN UPDATE moods SET likes = likes - 1 WHERE id = old.moodId; END;`;

const comments = `
  CREATE TABLE moodComments (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    moodId INTEGER NOT NULL REFERENCES moods (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    authorId INTEGER NOT NULL,
    content TEXT NOT NULL,
    -- The comment that is replied to, and the first comment of the thread; both 0 for a comment on the mood itself.
    replyId INTEGER NOT NULL DEFAULT 0,
    rootId INTEGER NOT NULL DEFAULT 0,
    attachments TEXT NOT NULL DEFAULT '[]',
    isRead INTEGER NOT NULL,
    sendId TEXT,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX moodCommentsByMood ON moodComments (moodId, rootId);
  CREATE INDEX moodCommentsByThread ON moodComments (rootId) WHERE rootId > 0;
  CREATE INDEX moodCommentsByUser ON moodComments (userId);
  CREATE INDEX moodCommentsUnread ON moodComments (authorId, moodId) WHERE isRead = 0;
  CREATE UNIQUE INDEX moodCommentsBySendId ON moodComments (userId, moodId, sendId) WHERE sendId IS NOT NULL;
  CREATE TRIGGER moodCommentAdded AFTER INSERT ON moodComments
    BEGIN UPDATE moods SET comments = comments + 1 WHERE id = new.moodId; END;
  CREATE TRIGGER moodCommentRemoved AFTER DELETE ON moodComments
    BEGIN UPDATE moods SET comments = comments - 1 WHERE id = old.moodId; END;
  CREATE TABLE moodCommentLikes (
    commentId INTEGER NOT NULL REFERENCES moodComments (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    PRIMARY KEY (commentId, userId)
  ) WITHOUT ROWID;
  CREATE INDEX moodCommentLikesByUser ON moodCommentLikes (userId);`;

export const moodTables = moods + likes + comments + releasesFiles('moodComments');

/**
 * Migration: counts the moods of each kind in a table that triggers keep up to date, because counting all moods for
 * each request was slow.
 */
export const moodKinds = `
  CREATE TABLE moodKinds (kind INTEGER PRIMARY KEY, moods INTEGER NOT NULL);
  INSERT INTO moodKinds SELECT kind, COUNT(*) FROM moods GROUP BY kind;
  CREATE TRIGGER moodKindAdded AFTER INSERT ON moods
    BEGIN INSERT INTO moodKinds VALUES (new.kind, 1) ON CONFLICT DO UPDATE SET moods = moods + 1; END;
  CREATE TRIGGER moodKindRemoved AFTER DELETE ON moods
    BEGIN UPDATE moodKinds SET moods = moods - 1 WHERE kind = old.kind; END;
  DROP INDEX moodsByKind;`;

/**
 * Migration: the previous index only contained replies (`rootId > 0`). SQLite couldn't use it to find the replies to a
 * deleted comment, because it can't know that the comment's id isn't 0.
 */
export const moodCommentsByThread = `
  DROP INDEX moodCommentsByThread;
  CREATE INDEX moodCommentsByThread ON moodComments (rootId);`;

/** Migration: adds `userId` to the index, which is needed to exclude the likes of blocked users. */
export const likesByAuthor = `
  DROP INDEX moodLikesByAuthor;
  CREATE INDEX moodLikesByAuthor ON moodLikes (authorId, createdAt, id, userId);`;

/** Migration: rounds the positions of existing moods, as `roughPlace` does for new ones. */
export const roughPlaces =
  'UPDATE moods SET latitude = round(latitude, 2), longitude = round(longitude, 2) WHERE latitude IS NOT NULL';
