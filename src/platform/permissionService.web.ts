import type { PermissionService, PermissionStatus } from './contracts';

async function checkLocation(): Promise<PermissionStatus> {
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  if (state === 'granted') return 'granted';
  return state === 'denied' ? 'blocked' : 'denied';
}

/** Asking for the position is the only way to make the browser ask the user. */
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
 * Only the position needs the user's word beforehand. The album is the app's own, the address book
 * is empty, and for the camera the browser asks when it opens.
 */
export const permissionService: PermissionService = {
  check: async (kind) => (kind === 'location' ? checkLocation() : 'granted'),
  request: async (kind) => (kind === 'location' ? requestLocation() : 'granted'),
  requestNotifications: async () => 'unavailable',
};
