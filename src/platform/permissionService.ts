import type { PermissionKind, PermissionService, PermissionStatus } from './contracts';

interface Answer {
  granted: boolean;
  canAskAgain: boolean;
}

interface Questions {
  check(): Promise<Answer>;
  request(): Promise<Answer>;
}

/**
 * The functions that check and request each permission. They belong to the package that uses the permission, which is
 * imported when it is needed.
 */
const kinds: Record<PermissionKind, () => Promise<Questions>> = {
  async photos() {
    const library = await import('expo-media-library');
    // Android 13 and later have a permission for each kind of media. Earlier versions have one for the whole storage.
    return {
      check: () => library.getPermissionsAsync(false, ['photo', 'video']),
      request: () => library.requestPermissionsAsync(false, ['photo', 'video']),
    };
  },
  async location() {
    const library = await import('expo-location');
    return { check: library.getForegroundPermissionsAsync, request: library.requestForegroundPermissionsAsync };
  },
  async contacts() {
    const library = await import('expo-contacts');
    return { check: library.getPermissionsAsync, request: library.requestPermissionsAsync };
  },
  async camera() {
    const library = await import('expo-image-picker');
    return { check: library.getCameraPermissionsAsync, request: library.requestCameraPermissionsAsync };
  },
};

function statusOf({ granted, canAskAgain }: Answer): PermissionStatus {
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
}

export const permissionService: PermissionService = {
  check: async (kind) => statusOf(await (await kinds[kind]()).check()),
  request: async (kind) => statusOf(await (await kinds[kind]()).request()),
  /** The app contains no push SDK and can't show notifications, so it doesn't ask for this permission. */
  requestNotifications: async () => 'unavailable',
};
