/** The camera shortcut of the creation menu: takes a photo and opens the photo in the editor. */
import type { PickedPicture } from '@/platform/contracts';
import { permissionService } from '@/platform/permissionService';
import { picker } from '@/platform/picker';
import { pictures } from '@/platform/pictures';
import { fileAddress } from '@/services/fileNames';
import { Geolocation } from '@/services/Geolocation';
import { Navigator } from '@/services/navigation/Navigator';
import { Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

export async function showCamera(): Promise<void> {
  try {
    await askForPlace().catch(() => undefined);
    await Permissions.requestCamera();
    Tools.UMeng.Event('StartCamera');
    const picked = await (Tools.isDebug() ? picker.library() : picker.camera());
    if (picked) await identify({ ...picked, uri: fileAddress(picked.uri) });
  } catch {
    // The device has no camera, or the user has denied access to it.
  }
}

/**
 * Determines the location for the photo while the camera is open. If the user denies access to the location, no message
 * appears. On Android the permission is only checked and never requested here, because a request would need an
 * explanation first.
 */
async function askForPlace() {
  if ((await permissionService[Screen.isAndroid ? 'check' : 'request']('location')) !== 'granted') return;
  Geolocation.getGeolocation().then(
    (place) => (User.location = { ...place, geolocation: place }),
    () => undefined,
  );
}

async function identify(picked: PickedPicture) {
  const size = Screen.isAndroid ? await pictures.measure(picked.uri).catch(() => null) : null;
  const exif = await pictures.exif(picked.uri).catch(() => undefined);
  const picture = { ...picked, ...size, ...(exif && { exif }) };
  new Navigator().push('photoIdentify', {
    orgImage: picture,
    preImage: picture,
    finalImage: picture,
    poemMode: true,
    force: true,
  });
}
