import type { OwnPictureFile } from '@/api/ownPictures';
import { beginningOf } from '@/services/characters';

import { type Call, type Feature, on, Refusal } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { pictureLimits, text, visibleName, whole } from '../../input';
import { redraw } from '../../openPicture';
import { originOf } from '../../requests';
import { loginRecord } from '../users/records';
import { drawCode } from './code';
import { appCode, endOfFiles, endOfStickers, type Kind, listOf, sendIds, tables } from './records';
import { addSamples } from './samples';

const most = 50;
const longestName = 30;

const readPicture = (base64: string) =>
  redraw(base64, (picture) => picture.resize(500, 500, { fit: 'inside', withoutEnlargement: true }).png());

type Sent = { [Field in keyof OwnPictureFile]?: unknown };

async function add(kind: Kind, data: Sent, call: Call) {
  const userId = call.requireUser();
  const { db, files } = call.service;
  const sendId = text(data.sendId) || null;
  /** Whether the picture is already stored: the app repeats the request if the response was lost. */
  const isThere = () => sql(db, 'SELECT 1 FROM ownPictures WHERE userId = ? AND sendId = ?').get(userId, sendId);
  function refuseMore() {
    const kept = sql<{ total: number }>(db, 'SELECT COUNT(*) AS total FROM ownPictures WHERE userId = ? AND kind = ?');
    if (kept.get(userId, kind)!.total >= most) throw new Refusal(`最多保存${most}个，请先删除不用的`);
  }
  if (isThere()) return () => ({});
  refuseMore();
  const keep = await files.save(await readPicture(text(data.base64Str)));
  return () => {
    // Check again, because other uploads may have finished in the meantime.
    if (isThere()) return {};
    refuseMore();
    const path = keep({ userId, scene: kind });
    const subject = beginningOf(visibleName(data.subject), longestName);
    sql(db, 'INSERT INTO ownPictures (userId, kind, path, subject, sendId) VALUES (?, ?, ?, ?, ?)').run(
      userId,
      kind,
      path,
      subject,
      sendId,
    );
    return {};
  };
}

async function addToRecord(kind: Kind, data: Sent, call: Call) {
  const write = await add(kind, data, call);
  return () => ({ ...write(), user: loginRecord(call) });
}

/**
 * Removes a picture from the user's collection. The file isn't deleted, because drafts and templates may still show it.
 */
function remove(kind: Kind, id: unknown, call: Call) {
  const found = sql(call.service.db, 'DELETE FROM ownPictures WHERE id = ? AND userId = ? AND kind = ?').run(
    whole(id),
    call.requireUser(),
    kind,
  );
  if (found.changes === 0) throw new Refusal('没有找到，可能已经删除了');
  return {};
}

export const ownPictures: Feature = {
  name: 'ownPictures',
  tables: [tables, endOfFiles, endOfStickers, sendIds],
  samples: [addSamples],
  endpoints: [
    on(api.uploadQR, (data, call) => addToRecord('qr', data, call), pictureLimits),
    on(api.uploadLogo, (data, call) => addToRecord('logo', data, call), pictureLimits),
    on(api.deleteQR, (data, call) => remove('qr', data.qr_id, call)),
    on(api.deleteLogo, (data, call) => remove('logo', data.logo_id, call)),
    on(api.users.stickers, (_data, call) => ({ stickers: call.requireUser() ? listOf(call, 'sticker') : [] })),
    on(api.users.uploadSticker, (data, call) => add('sticker', data, call), pictureLimits),
    on(api.users.deleteSticker, (data, call) => remove('sticker', data.sticker_id, call)),
    on(api.qrImage, async (data, call) => {
      call.requireUser();
      if (!text(data.url)) throw new Refusal('请输入二维码内容');
      const image = (await drawCode(text(data.url))).toString('base64');
      return () => ({ image });
    }),
  ],
  routes(app) {
    app.get(appCode, async (request, reply) =>
      reply
        .headers({ 'Access-Control-Allow-Origin': '*', 'Cross-Origin-Resource-Policy': 'cross-origin' })
        .type('image/png')
        .send(await drawCode(originOf(request))),
    );
  },
};
