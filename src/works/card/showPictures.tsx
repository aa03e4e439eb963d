import type { WorksImage, WorksRecord } from '@/api/works';
import { PrivateOverlay } from '@/kit/PrivateOverlay';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';

/**
 * Shows the pictures of a work in full size. The work's author decides whether others may save them. `shownCopy` returns
 * the URL of the copy that the screen already shows, which stays visible until the picture has loaded.
 */
export async function showPictures(
  works: WorksRecord,
  index: number,
  shownCopy: (picture: WorksImage) => string,
): Promise<void> {
  const { images = [], allowShare, isNFT, user } = works;
  if (images.length === 0) return;
  if (!(await isAllowed(Permissions.requestPhotos()))) return;
  const canDownload = allowShare === true || (User.isLogin && user?.user_id === User.user_id);
  const pictures = images.map((picture) => ({ ...picture, uri: picture.image, placeholder: shownCopy(picture) }));
  Siblings.show(
    <PrivateOverlay unless={works.public}>
      <ImageLightBoxNew
        images={pictures}
        index={index}
        enableDownload={canDownload}
        allowShare={canDownload}
        isNFT={isNFT}
        enableOrientation
      />
    </PrivateOverlay>,
    // The light box fades in its own background.
    { backgroundColor: 'transparent' },
  );
  if (!canDownload) Tools.toast('该作品发布者设置了不允许下载图片');
}
