export const talkTables = `
  CREATE TABLE talks (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    title TEXT NOT NULL,
    explain TEXT NOT NULL,
    photo TEXT NOT NULL,
    photographerId INTEGER REFERENCES users (id) ON DELETE SET NULL,
    story TEXT NOT NULL,
    placeholder TEXT NOT NULL,
    startsAt INTEGER NOT NULL,
    endsAt INTEGER NOT NULL,
    -- The number of texts about the picture, without comments.
    texts INTEGER NOT NULL DEFAULT 0
  );
  CREATE INDEX talksByPhotographer ON talks (photographerId);

  -- Texts about the pictures, and comments on these texts.
  CREATE TABLE talkTexts (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    talkId INTEGER NOT NULL REFERENCES talks (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    -- Set for comments: the text that is commented on, and the comment that is replied to. Otherwise 0.
    rootId INTEGER NOT NULL DEFAULT 0,
    replyId INTEGER NOT NULL DEFAULT 0,
    content TEXT NOT NULL,
    likes INTEGER NOT NULL DEFAULT 0,
    comments INTEGER NOT NULL DEFAULT 0,
    sendId TEXT,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX talkTextsByLikes ON talkTexts (talkId, likes DESC, id DESC) WHERE rootId = 0;
  CREATE INDEX talkTextsByTime ON talkTexts (talkId, id DESC) WHERE rootId = 0;
  CREATE INDEX talkTextsByRoot ON talkTexts (rootId, id) WHERE rootId > 0;
  CREATE INDEX talkTextsByUser ON talkTexts (userId);
  CREATE UNIQUE INDEX talkTextsBySendId ON talkTexts (userId, sendId) WHERE sendId IS NOT NULL;
  CREATE TRIGGER talkTextAdded AFTER INSERT ON talkTexts BEGIN
    UPDATE talks SET texts = texts + 1 WHERE id = new.talkId AND new.rootId = 0;
    UPDATE talkTexts SET comments = comments + 1 WHERE id = new.rootId;
  END;
  CREATE TRIGGER talkTextRemoved AFTER DELETE ON talkTexts BEGIN
    UPDATE talks SET texts = texts - 1 WHERE id = old.talkId AND old.rootId = 0;
    UPDATE talkTexts SET comments = comments - 1 WHERE id = old.rootId;
    DELETE FROM talkTexts WHERE rootId = old.id AND rootId > 0;
  END;

  CREATE TABLE talkLikes (
    textId INTEGER NOT NULL REFERENCES talkTexts (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    PRIMARY KEY (textId, userId)
  ) WITHOUT ROWID;
  CREATE INDEX talkLikesByUser ON talkLikes (userId);
  CREATE TRIGGER talkLikeAdded AFTER INSERT ON talkLikes
    BEGIN UPDATE talkTexts SET likes = likes + 1 WHERE id = new.textId; END;
  CREATE TRIGGER talkLikeRemoved AFTER DELETE ON talkLikes
    BEGIN UPDATE talkTexts SET likes = likes - 1 WHERE id = old.textId; END;`;
