import type { PermissionKind, PermissionService, PermissionStatus } from './contracts';

interface Answer {
  granted: boolean;
  canAskAgain: boolean;
}

interface Questions {
  check(): Promise<Answer>;
  request(): Promise<Answer>;
}

/** Each kind is asked through the library that uses it, loaded when the question comes up. */
const kinds: Record<PermissionKind, () => Promise<Questions>> = {
  async photos() {
    const library = await import('expo-media-library');
    // Android 13 and later ask by kind of media; older ones ask for the storage.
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
  /** The app has no push kit and so nothing to notify with: it doesn't ask for what it can't use. */
  requestNotifications: async () => 'unavailable',
};
