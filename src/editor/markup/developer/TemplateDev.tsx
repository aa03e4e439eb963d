import { useEffect, useEffectEvent } from 'react';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import type { NoParams } from '@/services/navigation/routes';
import { template0 } from '@/templates/elements/template0';

import { workOn } from './developerWork';

declare module '@/services/navigation/routes' {
  interface Routes {
    templateDev: NoParams;
  }
}

/** Opens the markup editor with the default template, for template developers. */
export default function TemplateDev() {
  const navigator = useNavigator();
  const open = useEffectEvent(() => navigator.replace('photoWorking', { ...workOn(template0), devMode: true }));
  useEffect(() => open(), []);
  return <BasePage navBarHidden />;
}
