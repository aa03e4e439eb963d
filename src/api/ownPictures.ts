/** Codes, logos and stickers of somebody's own, and plain uploads. */
import { at, type Bases } from './endpoint';
import type { LoginRecord } from './people';

/** A code or a logo of somebody's own, to put on pictures. */
export interface OwnPicture {
  /** 0: it comes with the app. */
  id: number;
  url: string;
  /** The name that it was given. */
  subject?: string;
  description?: string;
}

export interface OwnPictureFile {
  /** A PNG. */
  base64Str: string;
  subject?: string;
  /** Made by the app (`sendOnce`): a picture that comes again with the same one is there already. */
  sendId: string;
}

export const ownPicturesEndpoints = ({ host }: Bases) => ({
  uploadLogo: at<OwnPictureFile, { user: LoginRecord }>(`${host}profile/logo`),
  deleteLogo: at<{ logo_id: number }, object>(`${host}profile/logo/delete`),
  uploadQR: at<OwnPictureFile, { user: LoginRecord }>(`${host}profile/qr`),
  deleteQR: at<{ qr_id: number }, object>(`${host}profile/qr/delete`),
  /** A code of any text, as a PNG in Base64. */
  qrImage: at<{ url: string }, { image: string }>(`${host}tools/qr`),
  /** A QR code as a picture; takes the query `url`. */
  qrPicture: `${host}tools/qr/gen`,
  users: {
    stickers: at<object, { stickers?: OwnPicture[] }>(`${host}profile/stickers`),
    uploadSticker: at<OwnPictureFile, object>(`${host}profile/stickers/upload`),
    deleteSticker: at<{ sticker_id: number }, object>(`${host}profile/stickers/delete`),
    upload: `${host}users/upload/base64`,
    uploadFile: `${host}users/upload/file`,
    /** Stands for the token with one file. Only the local service gives them. */
    uploadTicket: at<object, { ticket?: string }>(`${host}users/upload/ticket`),
  },
});
