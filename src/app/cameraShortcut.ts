/** From the camera straight to the editor, for the creation menu. */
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
    // No camera, no picture.
  }
}

/**
 * The picture gets its place when there is one: it is looked for while the camera is open. Whoever refuses it needs no
 * word about that on the way there, and on Android no explanation before it.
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
