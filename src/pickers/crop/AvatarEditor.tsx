import type { PictureReference } from '@/models/pickedPictures';
import { alerts } from '@/platform/alerts';
import { avatarContent, uploadAvatar } from '@/widgets/uploadAvatar';

import ImageEditor from './ImageEditor';

interface Props {
  image: PictureReference;
  /**
   * "register" is for users who are still creating their account. The avatar is then passed to the registration form as
   * Base64 instead of being uploaded.
   */
  _type?: 'register';
  _parent?: { setAvatar(base64: string): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    avatarEditor: Props;
  }
}

/** A screen on which users crop a picture and set it as their avatar. */
export default function AvatarEditor({ image, _type, _parent }: Props) {
  async function setImage(framed: PictureReference) {
    if (_type !== 'register') return User.isLogin ? uploadAvatar(framed) : alerts.show('提示信息', '请先登录');
    try {
      _parent?.setAvatar(await avatarContent(framed));
    } catch {
      alerts.show('出错了', '处理图片出错了，请返回重试');
    }
  }
  return (
    <ImageEditor
      title="编辑头像"
      image={image}
      resizeMode="cover"
      resizeSize={1024}
      picType="JPEG"
      _parent={{ setImage: (framed) => void setImage(framed) }}
    />
  );
}
