import { useRef } from 'react';
import { StyleSheet } from 'react-native';

import { signOut } from '@/account/signOut';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { isTemplateDeveloper } from '@/models/isTemplateDeveloper';
import { useUser } from '@/models/useRecords';
import { alerts } from '@/platform/alerts';
import { pictures } from '@/platform/pictures';
import { Constants } from '@/services/Constants';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Theme } from '@/theme/Theme';
import { Share } from '@/widgets/Share';

import { SettingGroup, SettingList, SettingRow } from './SettingRow';

interface Props {
  /** The user's own page, which knows whether the user can apply for a verified account (the "v" beside a name). */
  _parent?: { showApplyV?(): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userSettings: Props;
  }
}

const helpPage = `${API.eventsHost.replace(/api\/$/, '')}ql_app/help/`;

/** Loads the user's record, and updates all views that show this user. */
async function loadUser() {
  const { user, shareAppInfo } = await ask(API.getUserInfo);
  EventEmitter.emit(`user-update-${user.user_id}`, user);
  return { user, shareAppInfo, cache: Tools.formatSizeUnits(await pictures.cacheSize()) };
}

export default function UserSettings({ _parent }: Props) {
  const navigator = useNavigator();
  const share = useRef<Share>(null);
  const known = useUser();
  const { value, reload } = useLoad(loadUser);
  const user = value?.user ?? known;
  const isAppPro = globalThis.isAppPro === true;

  function clearCache() {
    const clear = () => pictures.clearCache().then(reload, () => undefined);
    alerts.show('清除缓存', '确定清除本地缓存？', [{ text: '取消' }, { text: '确定', onPress: clear }]);
  }

  const chooseBadge = () =>
    navigator.push('donateSettings', {
      isDonor: user?.isDonor,
      _parent: { getUserInfo: reload },
    });

  const app = value?.shareAppInfo;
  const onRight = () =>
    app &&
    share.current?.toggleShare(
      {
        type: 'news',
        title: app.subject,
        description: app.description,
        url: app.url,
        thumb: app.image,
        image: app.image,
        post: `#${app.subject}# ${app.description}`,
      },
      { title: app.shareTips },
    );

  return (
    <BasePage
      navItems={{ title: { text: '设置' }, rightItem: { text: app && '推荐' }, onRight }}
      statusBarStyle="default"
    >
      <SettingList>
        <SettingGroup>
          <SettingRow label="账号与安全" onPress={() => navigator.push('userAccount')} />
          {!isAppPro && (
            <SettingRow
              label="Quillet大V认证"
              value={user?.isV ? '已认证' : '申请认证'}
              onPress={() => _parent?.showApplyV?.()}
            />
          )}
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="LOGO" onPress={() => navigator.push('logoList')} />
          <SettingRow label="二维码" onPress={() => navigator.push('qrList')} />
          <SettingRow label="字体大小" onPress={() => navigator.push('fontScale')} />
        </SettingGroup>
        {!Constants.isPro && (
          <SettingGroup>
            {user?.hasDonated && (
              <SettingRow label="捐赠人标识" value={user.isDonor ? '显示' : '不显示'} onPress={chooseBadge} />
            )}
            <SettingRow label="屏蔽名单" onPress={() => navigator.push('blacklist')} />
            <SettingRow label="隐私设置" onPress={() => navigator.push('lab')} />
          </SettingGroup>
        )}
        <SettingGroup>
          <SettingRow label="意见反馈" onPress={() => navigator.push('feedback')} />
          <SettingRow
            label="使用帮助"
            onPress={() => navigator.push('webview', { url: helpPage, title: '使用帮助' })}
          />
        </SettingGroup>
        <SettingGroup>
          <SettingRow label="清理缓存" value={value?.cache} onPress={clearCache} />
          <SettingRow label="关于Quillet" onPress={() => navigator.push('about')} />
          {isTemplateDeveloper() && <SettingRow label="模板开发" onPress={() => navigator.push('templateDevPC')} />}
        </SettingGroup>
        <Touchable style={styles.signOut} onPress={() => signOut(navigator)}>
          <Text style={styles.signOutText}>退出登录</Text>
        </Touchable>
      </SettingList>
      <Share ref={share} />
    </BasePage>
  );
}

const styles = StyleSheet.create({
  signOut: {
    height: 52,
    marginTop: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
  },
  signOutText: { fontSize: 15, color: Theme.setting.fontColor },
});
