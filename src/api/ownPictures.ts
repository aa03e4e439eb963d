/** Endpoints for the user's own QR codes, logos and stickers, and for uploads. */
import { at, type Bases } from './endpoint';
import type { LoginRecord } from './people';

/** The maximum size of an uploaded picture file in bytes. The service refuses larger ones. */
export const largestPicture = 30 * 1024 * 1024;

/** A QR code or a logo that the user has uploaded to add to pictures. */
export interface OwnPicture {
  /** The id of the picture, or 0 for pictures that are bundled with the app. */
  id: number;
  url: string;
  /** The name that the user gave to the picture. */
  subject?: string;
  description?: string;
}

export interface OwnPictureFile {
  /** The picture as a PNG file in Base64. */
  base64Str: string;
  subject?: string;
  /** Created by `sendOnce`. If a picture with the same id arrives again, the service doesn't add another one. */
  sendId: string;
}

export const ownPicturesEndpoints = ({ host }: Bases) => ({
  uploadLogo: at<OwnPictureFile, { user: LoginRecord }>(`${host}profile/logo`),
  deleteLogo: at<{ logo_id: number }, object>(`${host}profile/logo/delete`),
  uploadQR: at<OwnPictureFile, { user: LoginRecord }>(`${host}profile/qr`),
  deleteQR: at<{ qr_id: number }, object>(`${host}profile/qr/delete`),
  /** Returns a QR code with any text, as a PNG in Base64. */
  qrImage: at<{ url: string }, { image: string }>(`${host}tools/qr`),
  /** The URL of a picture with a QR code. The query parameter `url` is the text that the code contains. */
  qrPicture: `${host}tools/qr/gen`,
  users: {
    stickers: at<object, { stickers?: OwnPicture[] }>(`${host}profile/stickers`),
    uploadSticker: at<OwnPictureFile, object>(`${host}profile/stickers/upload`),
    deleteSticker: at<{ sticker_id: number }, object>(`${host}profile/stickers/delete`),
    upload: `${host}users/upload/base64`,
    uploadFile: `${host}users/upload/file`,
    /** Returns a ticket that authorises one file upload in place of the token. Only the local service supports this. */
    uploadTicket: at<object, { ticket?: string }>(`${host}users/upload/ticket`),
  },
});
