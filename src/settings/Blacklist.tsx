/*
 * Shows blocked users page by page and lets the user lift a block. The paged list holds the items,
 * the running request and the last failure, and the page derives from these which view to show.
 * Lifting a block takes the row out of the loaded list without fetching it again, whereas the
 * opened profile gets a callback that reads the list again.
 */
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';
import { unblockUser } from '@/works/strangers';
import blank from '~assets/images/empty.png';

declare module '@/services/navigation/routes' {
  interface Routes {
    blacklist: NoParams;
  }
}

/** Lists the users whom the signed-in user has blocked. */
export default function Blacklist() {
  const navigator = useNavigator();
  // The hook asks for one page at a time, and the callback unwraps the array from the response.
  const { list, loader, props } = usePagedList((page) =>
    post({ url: API.getBlacklist, data: { page } }).then(({ blacklists }) => blacklists),
  );
  // An empty list counts as empty only when no request is running. With 0 items during the first
  // load, this is false, so neither the "nothing blocked" text nor the reload view appears too
  // early.
  const isEmpty = list.items.length === 0 && !list.request;
  // The promise is dropped because the page reads the outcome from the list's items, request and
  // failure.
  const reload = () => void loader.load();
  // The three views exclude each other: a failure with an empty list offers a reload, an empty
  // list without failure shows the text, and anything else shows the rows. A failure while rows
  // are loaded therefore leaves them visible. Only requests with the reason "load" set the page's
  // loading state.
  return (
    <BasePage
      navItems={{ title: { text: '屏蔽名单' } }}
      statusBarStyle="default"
      isLoading={list.request?.reason === 'load'}
    >
      {isEmpty && list.failure !== undefined && <Reload onReload={reload} />}
      {isEmpty && list.failure === undefined && <NoData text="您没有屏蔽任何用户" onReload={reload} />}
      {!isEmpty && (
        <RefreshableView
          {...props}
          renderItem={({ item }) => (
            <Touchable
              style={styles.row}
              onPress={() => navigator.push('userIndex', { _user: item, _parent: { onRefresh: loader.readAgain } })}
            >
              <RetriedImage source={item.avatar ? { uri: avatarCopy(item.avatar) } : blank} style={styles.avatar} />
              <View style={styles.name}>
                <Text style={styles.text} numberOfLines={1}>
                  {item.username}
                </Text>
                <Touchable
                  style={styles.button}
                  hitSlop={8}
                  onPress={() => unblockUser(item, () => loader.remove(item.id))}
                >
                  <Text style={styles.buttonText}>取消屏蔽</Text>
                </Touchable>
              </View>
            </Touchable>
          )}
        />
      )}
    </BasePage>
  );
}

/**
 * The bottom border belongs to the name area, not to the row, so the line starts to the right of
 * the avatar. Stretching that area to the row's height of 64 (12 + 40 + 12) puts the border at the
 * row's lower edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, backgroundColor: Theme.backgroundLight },
  avatar: { width: 40, height: 40, marginVertical: 12, marginRight: 12, borderRadius: 20 },
  name: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: Theme.setting.borderColor,
  },
  text: { flex: 1, fontSize: 14, color: Theme.setting.fontColor },
  button: {
    marginHorizontal: 16,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: '#47494e',
  },
  buttonText: { fontSize: 12, color: Theme.setting.fontColor },
});
