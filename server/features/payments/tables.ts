export const paymentTables = `
  CREATE TABLE orders (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    -- The payer. NULL once the account is deleted; the order itself is kept.
    userId INTEGER REFERENCES users (id) ON DELETE SET NULL,
    -- 'donation' or 'tip'.
    kind TEXT NOT NULL,
    cents INTEGER NOT NULL CHECK (cents > 0),
    -- For tips: the author and the work.
    toUserId INTEGER REFERENCES users (id) ON DELETE SET NULL,
    worksId INTEGER REFERENCES works (id) ON DELETE SET NULL,
    tradeNo TEXT NOT NULL UNIQUE,
    -- A secret that permits paying the order.
    sign TEXT NOT NULL UNIQUE,
    -- 'open', 'pending' (the money is on its way), 'unknown', 'paid' or 'closed'.
    state TEXT NOT NULL DEFAULT 'open',
    createdAt INTEGER NOT NULL,
    -- When the money arrived or will arrive.
    paidAt INTEGER
  );
  CREATE INDEX ordersByUser ON orders (userId, kind, state);
  CREATE INDEX ordersByAuthor ON orders (toUserId) WHERE toUserId IS NOT NULL;
  CREATE INDEX ordersByWorks ON orders (worksId) WHERE worksId IS NOT NULL;
  CREATE INDEX ordersOnTheirWay ON orders (paidAt) WHERE state = 'pending';
  CREATE INDEX donations ON orders (paidAt, id) WHERE kind = 'donation' AND state = 'paid';

  -- A user's balance is the sum of their entries. Never delete entries or change their amounts.
  CREATE TABLE walletEntries (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    cents INTEGER NOT NULL,
    -- 'tip', 'withdrawal' or 'return'.
    kind TEXT NOT NULL,
    -- For tips: the order that was paid.
    orderId INTEGER UNIQUE REFERENCES orders (id),
    -- For withdrawals: the account that receives the money, and the status: 'review', 'done', 'deny' or 'failed'. The
    -- last two have a reason, and an additional entry of the kind 'return' books the money back.
    account TEXT,
    status TEXT NOT NULL DEFAULT 'done',
    reason TEXT,
    sendId TEXT,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX walletEntriesByUser ON walletEntries (userId, id, cents);
  CREATE UNIQUE INDEX walletEntriesBySendId ON walletEntries (userId, sendId) WHERE sendId IS NOT NULL;`;

/** Migration: donations whose donor has closed the account aren't listed any more. */
export const donorsByTime = `
  DROP INDEX donations;
  CREATE INDEX donations ON orders (paidAt, id) WHERE kind = 'donation' AND state = 'paid' AND userId IS NOT NULL;`;

/** Migration: keeps the wallet entries of closed accounts, because withdrawals may not have been paid out yet. */
export const entriesOutlive = `
  CREATE TABLE keptEntries (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER REFERENCES users (id) ON DELETE SET NULL,
    cents INTEGER NOT NULL,
    kind TEXT NOT NULL,
    orderId INTEGER UNIQUE REFERENCES orders (id),
    account TEXT,
    status TEXT NOT NULL DEFAULT 'done',
    reason TEXT,
    sendId TEXT,
    createdAt INTEGER NOT NULL
  );
  INSERT INTO keptEntries SELECT * FROM walletEntries;
  DROP TABLE walletEntries;
  ALTER TABLE keptEntries RENAME TO walletEntries;
  CREATE INDEX walletEntriesByUser ON walletEntries (userId, id, cents);
  CREATE UNIQUE INDEX walletEntriesBySendId ON walletEntries (userId, sendId) WHERE sendId IS NOT NULL;`;

/**
 * Migration: the index contains all columns of the query for donations, so that later pages load without reading the
 * preceding orders.
 */
export const donorsByIndex = `
  DROP INDEX donations;
  CREATE INDEX donations ON orders (paidAt, id, userId, kind, state)
    WHERE kind = 'donation' AND state = 'paid' AND userId IS NOT NULL;`;
