/** The QR codes, logos and stickers that the signed-in user has saved to add them to pictures. */
import type { OwnPicture, OwnPictureFile } from '@/api/ownPictures';
import type { LoginRecord } from '@/api/people';
import { useLoad } from '@/kit/useLoad';
import type { PictureReference } from '@/models/pickedPictures';
import { useUserId } from '@/models/useRecords';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';

export type OwnPictureKind = 'qr' | 'logo' | 'sticker';

interface Kind {
  subject: string;
  /** The heading above the list of pictures. */
  heading: string;
  uploader: 'qrUploader' | 'logoUploader' | 'stickerUploader';
  read(): Promise<OwnPicture[]>;
  add(file: OwnPictureFile): Promise<unknown>;
  remove(id: number): Promise<unknown>;
}

const take = ({ user }: { user: LoginRecord }) => User.saveToken(user);

export const kinds: Record<OwnPictureKind, Kind> = {
  qr: {
    subject: '二维码',
    heading: '常用二维码',
    uploader: 'qrUploader',
    async read() {
      const { defaultQR, qrs = [] } = await User.getUserInfo();
      return defaultQR ? [{ ...defaultQR, id: 0 }, ...qrs] : qrs;
    },
    add: (data) => post({ url: API.uploadQR, data }).then(take),
    remove: (id) => post({ url: API.deleteQR, data: { qr_id: id } }),
  },
  logo: {
    subject: 'LOGO',
    heading: '常用LOGO',
    uploader: 'logoUploader',
    async read() {
      const { defaultLogo, logos = [] } = await User.getUserInfo();
      return defaultLogo ? [{ ...defaultLogo, id: 0 }, ...logos] : logos;
    },
    add: (data) => post({ url: API.uploadLogo, data }).then(take),
    remove: (id) => post({ url: API.deleteLogo, data: { logo_id: id } }),
  },
  sticker: {
    subject: '贴纸',
    heading: '自定义贴纸',
    uploader: 'stickerUploader',
    read: async () => (await post({ url: API.users.stickers })).stickers ?? [],
    add: (data) => post({ url: API.users.uploadSticker, data }),
    remove: (id) => post({ url: API.users.deleteSticker, data: { sticker_id: id } }),
  },
};

/** Loads the user's own pictures of one kind. The picture with the id 0 is the default, which can't be deleted. */
export function useOwnPictures(kind: OwnPictureKind) {
  const { subject, read, remove } = kinds[kind];
  const userId = useUserId();
  const {
    value = [],
    isLoading,
    hasFailed,
    reload,
  } = useLoad(async () => (userId ? (await read()).filter(({ url }) => url) : []), userId);
  const askToRemove = ({ id }: OwnPicture) =>
    alerts.show(`删除${subject}`, `您确认要删除该${subject}吗？`, [
      { text: '取消' },
      // The list reloads even if the request fails, because the picture may already have been deleted on another
      // device.
      { text: '确定', onPress: () => void remove(id).then(reload, reload) },
    ]);
  return { pictures: value, isLoading, hasFailed: hasFailed && value.length === 0, reload, askToRemove };
}

/** Returns the name with which screen readers announce a picture. */
export const titleOf = (kind: OwnPictureKind, { subject }: OwnPicture, index: number) =>
  subject || `${kinds[kind].subject}${index + 1}`;

/**
 * Lets the user select a picture and crop it. `onPicture` receives the result, and the navigator that opens the next
 * screen.
 */
export function pickPicture(
  navigator: Navigator,
  onPicture: (picture: PictureReference, editor: Navigator) => void,
): void {
  const frame = (image: PictureReference, picker: Navigator) =>
    picker.replace('imageEditor', { image, _parent: { onPicture } });
  navigator.push('imagePicker', { _parent: { onPicture: frame } });
}
