/**
 * The app without its screens: overlays and toasts on an empty page. Tests serve this file together with the component
 * that they show (see `servePage`):
 *
 *     export * from './e2e/overlays';
 *     export { Dialogue } from '@/widgets/Dialogue';
 */
import '@/app/globals';

import { AppRegistry } from 'react-native';

import { ModalHost } from '@/kit/ModalHost';
import { OffScreen } from '@/kit/OffScreen';
import { ToastHost } from '@/kit/ToastHost';

export { createElement } from 'react';
export { files } from '@/platform/files';
export { Siblings } from '@/services/Siblings';

function Overlays() {
  return (
    <>
      <OffScreen />
      <ModalHost />
      <ToastHost />
    </>
  );
}

const rootTag = document.createElement('div');
rootTag.id = 'root';
document.body.append(rootTag);
AppRegistry.registerComponent('overlays', () => Overlays);
AppRegistry.runApplication('overlays', { rootTag });
