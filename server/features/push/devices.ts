/** The devices that receive a user's push notifications. */
import { type Feature, on, Refusal } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text } from '../../input';

const tables = `
  CREATE TABLE IF NOT EXISTS pushDevices (
    deviceId TEXT PRIMARY KEY,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    boundAt INTEGER NOT NULL
  );`;

export const pushDevices: Feature = {
  name: 'push devices',
  tables: [tables],
  endpoints: [
    /** A device receives the notifications of the user who signed in on it last. */
    on(api.users.bindPushDeviceId, (data, call) => {
      const userId = call.requireUser();
      const deviceId = text(data.pushDeviceId);
      if (!deviceId) throw new Refusal('缺少设备标识');
      const { db, now } = call.service;
      sql(db, 'INSERT OR REPLACE INTO pushDevices VALUES (?, ?, ?)').run(deviceId, userId, now());
      return {};
    }),
  ],
};
