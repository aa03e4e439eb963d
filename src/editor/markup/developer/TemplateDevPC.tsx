import { useEffect, useEffectEvent } from 'react';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';

import { sampleTemplate, workOn } from './developerWork';

declare module '@/services/navigation/routes' {
  interface Routes {
    templateDevPC: NoParams;
  }
}

/** Downloads the template that a developer is editing on a computer, and opens it in the markup editor. */
export default function TemplateDevPC() {
  const navigator = useNavigator();
  const { value, isLoading, hasFailed, reload } = useLoad(async () => {
    const { template } = await post({ url: API.getDevTemplate });
    return template?.content ?? sampleTemplate();
  });
  const open = useEffectEvent(() => value && navigator.replace('workingDev', workOn(value)));
  useEffect(() => void open(), [value]);
  return (
    <BasePage navItems={{ title: { text: '模板开发' } }} isLoading={isLoading}>
      {hasFailed && <Reload onReload={reload} />}
    </BasePage>
  );
}
