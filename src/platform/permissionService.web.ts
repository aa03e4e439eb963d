import type { PermissionService, PermissionStatus } from './contracts';

async function checkLocation(): Promise<PermissionStatus> {
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  if (state === 'granted') return 'granted';
  return state === 'denied' ? 'blocked' : 'denied';
}

/** Requests the position, because this is the only way to make a browser ask for the permission. */
function requestLocation(): Promise<PermissionStatus> {
  return new Promise((resolve) => {
    navigator.geolocation.getCurrentPosition(
      () => resolve('granted'),
      (failure) => resolve(failure.code === failure.PERMISSION_DENIED ? 'blocked' : 'granted'),
      { maximumAge: Infinity },
    );
  });
}

/**
 * Only the position needs a permission in advance. Browsers give the app no access to the photos and contacts of the
 * device, and ask for the camera when it opens.
 */
export const permissionService: PermissionService = {
  check: async (kind) => (kind === 'location' ? checkLocation() : 'granted'),
  request: async (kind) => (kind === 'location' ? requestLocation() : 'granted'),
  requestNotifications: async () => 'unavailable',
};
