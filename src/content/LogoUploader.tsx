import { API } from '@/services/endpoints';

import { PictureUploader, type UploaderParams } from './PictureUploader';

declare module '@/services/navigation/routes' {
  interface Routes {
    logoUploader: UploaderParams;
  }
}

export default function LogoUploader({ onReload, _parent }: UploaderParams) {
  return (
    <PictureUploader
      subject="LOGO"
      save={(data) => post({ url: API.uploadLogo, data })}
      onReload={onReload}
      _parent={_parent}
    />
  );
}
