import { useRef, useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { useLoad } from '@/kit/useLoad';
import { useNetworkReturn } from '@/kit/useNetworkReturn';
import { ask } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { inTurn } from '@/platform/promises';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { rememberSender } from '@/services/sender';

import { SettingGroup, SettingList, SettingNote, SettingSwitch } from './SettingRow';

declare module '@/services/navigation/routes' {
  interface Routes {
    lab: NoParams;
  }
}

/** The privacy settings: whether others can see the pictures on the user's page. */
export default function Lab() {
  // The key resets the switch if another user signs in while the screen is open.
  return <PrivacySettings key={useUserId()} />;
}

function PrivacySettings() {
  const { value, isLoading } = useLoad(() => post({ url: API.userConfigs }));
  const [chosen, setChosen] = useState<boolean>();
  const isHidden = chosen ?? value?.config?.public === false;
  /** The number of times the user has changed the switch. */
  const changes = useRef(0);
  /** What the service has last confirmed since the screen loaded the setting. */
  const confirmed = useRef<boolean>(undefined);

  /** Loads the setting again and shows it, unless the user changes the switch meanwhile. */
  async function showStored() {
    const before = changes.current;
    const stored = await inTurn('user-configs', () => ask(API.userConfigs)).catch(() => undefined);
    if (!stored) return;
    confirmed.current = stored.config?.public === false;
    if (changes.current === before) setChosen(confirmed.current);
  }
  useNetworkReturn(() => void showStored());

  async function setPermissions(hidden: boolean) {
    const checkSender = rememberSender();
    const change = ++changes.current;
    setChosen(hidden);
    // Send the requests one after the other, so that the user's last choice is stored last.
    const save = () => {
      checkSender();
      return post({ url: API.setUserConfigs, data: { public: !hidden } }).then(() => (confirmed.current = hidden));
    };
    await inTurn('user-configs', save).catch(() => {
      if (changes.current !== change) return;
      setChosen(confirmed.current);
      // The setting may have been stored although the response was lost.
      void showStored();
    });
  }

  return (
    <BasePage navItems={{ title: { text: '隐私设置' } }} statusBarStyle="default" isLoading={isLoading}>
      <SettingList>
        <SettingGroup>
          <SettingSwitch label="我的主页的图片列表仅自己可见" value={isHidden} onChange={setPermissions} />
        </SettingGroup>
        <SettingNote>
          {'打开后，其他人进入您的主页将无法看到图片列表；\n请注意，您发布图片时如果选择了公开，仍然能被用户搜索到'}
        </SettingNote>
      </SettingList>
    </BasePage>
  );
}
