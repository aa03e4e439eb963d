import { useState } from 'react';

import type { AlertConfig } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { inTurn } from '@/platform/promises';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { rememberSender } from '@/services/sender';
import { Tools } from '@/services/Tools';
import { SettingCaption, SettingGroup, SettingList, SettingNote, SettingSwitch } from '@/settings/SettingRow';

declare module '@/services/navigation/routes' {
  interface Routes {
    settingsNotification: NoParams;
  }
}

const switches: { name: keyof AlertConfig; label: string; about: string }[] = [
  { name: 'alert_conversation', label: '聊天通知', about: '对话消息' },
  { name: 'alert_comment', label: '评论通知', about: '评论' },
  { name: 'alert_like', label: '点赞通知', about: '点赞' },
  { name: 'alert_mention', label: '@我通知', about: ' @ 我' },
  { name: 'alert_system', label: '系统通知', about: '系统通知' },
];

const allOn = Object.fromEntries(switches.map(({ name }) => [name, true])) as unknown as AlertConfig;

/** Settings for the kinds of notices that appear as a banner or in the bar over the feed. */
export default function SettingsNotification() {
  // The key resets the switches if another user signs in while the screen is open.
  return <NoticeSettings key={useUserId()} />;
}

function NoticeSettings() {
  const { value: stored } = useLoad(() => ask(API.userConfigs));
  const [chosen, setChosen] = useState<Partial<AlertConfig>>({});
  const shown = { ...allOn, ...User.alertConfig, ...stored?.config, ...chosen };

  /** Applies a change immediately, and stores it for the next start. */
  function apply(change: Partial<AlertConfig>) {
    setChosen((known) => ({ ...known, ...change }));
    User.change({ alertConfig: { ...allOn, ...User.alertConfig, ...change } });
  }
  async function set(name: keyof AlertConfig, value: boolean) {
    const checkSender = rememberSender();
    apply({ [name]: value });
    // Send the requests one after the other, so that the user's last choice is stored last.
    const save = () => {
      checkSender();
      return ask(API.setUserConfigs, { [name]: value });
    };
    const revert = () => {
      checkSender();
      apply({ [name]: !value });
      Tools.toast('设置失败，请检查网络');
    };
    // If somebody else has signed in meanwhile, the failure doesn't concern them.
    await inTurn('user-configs', save)
      .catch(revert)
      .catch(() => undefined);
  }
  return (
    <BasePage navItems={{ title: { text: '消息设置' } }} statusBarStyle="default">
      <SettingList>
        <SettingCaption>开启以下选项，将收到对应类型的消息提醒</SettingCaption>
        {switches.map(({ name, label, about }) => (
          <SettingGroup key={name}>
            <SettingSwitch label={label} value={shown[name]} onChange={(value) => void set(name, value)} />
            <SettingNote>关闭后，不会收到{about}的提醒</SettingNote>
          </SettingGroup>
        ))}
      </SettingList>
    </BasePage>
  );
}
