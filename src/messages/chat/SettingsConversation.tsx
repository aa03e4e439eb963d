import { useSyncExternalStore } from 'react';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { alerts } from '@/platform/alerts';
import type { ChatConversation } from '@/services/chat/ChatConversation';
import { Tools } from '@/services/Tools';
import { SettingGroup, SettingList, SettingRow, SettingSwitch } from '@/settings/SettingRow';

import { usePartner } from '../partners';

interface Props {
  conversation: ChatConversation;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    settingsConversation: Props;
  }
}

const tellFailure = () => Tools.toast('操作失败，请检查网络');

/** The settings of a conversation, such as muting it, and buttons to report or block the other user. */
export default function SettingsConversation({ conversation }: Props) {
  const navigator = useNavigator();
  useSyncExternalStore(conversation.onChange, () => conversation.version);
  const partner = usePartner(conversation);

  const clear = () => conversation.clear().then(() => Tools.toast('聊天记录已清空'), tellFailure);
  const askToClear = () =>
    alerts.show('清空记录', '您确信清空和该用户的聊天记录吗？', [
      { text: '取消' },
      { text: '确定', onPress: () => void clear() },
    ]);

  async function block() {
    try {
      await User.block(Number(conversation.getUserId()));
      navigator.popTop();
      alerts.show(`已屏蔽${partner?.username ?? ''}`, '你可以到设置页面取消。', [{ text: '关闭' }]);
    } catch {
      // The request has already shown the error to the user.
    }
  }
  const askToBlock = () =>
    alerts.show(`屏蔽${partner?.username ?? ''}？`, '对方将无法和你私聊。对方不会收到被屏蔽的通知。', [
      { text: '取消' },
      { text: '屏蔽', onPress: () => void block() },
    ]);
  return (
    <BasePage navItems={{ title: { text: '对话设置' } }} statusBarStyle="default">
      <SettingList>
        <SettingGroup>
          <SettingSwitch
            label="置顶聊天"
            value={conversation.isPinned()}
            onChange={(isPinned) => void conversation.setPinned(isPinned).catch(tellFailure)}
          />
          <SettingSwitch
            label="消息免打扰"
            value={conversation.muted}
            onChange={(muted) => void conversation.setMuted(muted).catch(tellFailure)}
          />
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="清空聊天记录" onPress={askToClear} />
        </SettingGroup>
        {partner !== null && (
          <SettingGroup>
            <SettingRow label="投诉" onPress={() => navigator.push('report', { conversation })} />
            <SettingRow label="屏蔽" onPress={askToBlock} />
          </SettingGroup>
        )}
      </SettingList>
    </BasePage>
  );
}
