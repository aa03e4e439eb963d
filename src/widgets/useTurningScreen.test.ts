/*
 * Renders the hook with rotation allowed and sends the same background event twice, first during a
 * permission request and then after it.
 */
import { renderHook } from '@testing-library/react-native';

import { permissionService } from '@/platform/permissionService';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';

import { useTurningScreen } from './useTurningScreen';

// `onChange` must return a function, because the hook calls it when it cleans up.
jest.mock('@/platform/orientation', () => ({
  orientation: { unlockAll: jest.fn(), lockToPortrait: jest.fn(), onChange: () => jest.fn() },
}));

it('closes rotatable overlays when the app goes to the background, but not for a permission dialog', async () => {
  renderHook(() => useTurningScreen(true));
  Siblings.show('picture');
  // Sends the event while the request is still pending, as a system dialog would.
  jest.spyOn(permissionService, 'request').mockImplementation(async () => {
    EventEmitter.emit('on-app-state', 'background');
    return 'granted';
  });
  await Permissions.requestPhotos();
  expect(Siblings.hasSiblings()).toBe(true);
  EventEmitter.emit('on-app-state', 'background');
  expect(Siblings.hasSiblings()).toBe(false);
});
