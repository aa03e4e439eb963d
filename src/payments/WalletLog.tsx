/*
 * Lists the movements of the wallet page by page and explains returned withdrawals in a bubble.
 * `usePagedList` asks for pages and supplies the props of the list. When the info icon of an
 * `Entry` is pressed, the entry passes a ref to that icon up through `onWhy`, and the screen gives
 * it to `show` along with the reason, so a single bubble serves all the rows.
 */
import dayjs from 'dayjs';
import { type RefObject, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WalletLogRecord } from '@/api/payments';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { useBubble } from './useBubble';

declare module '@/services/navigation/routes' {
  interface Routes {
    walletLog: NoParams;
  }
}

/** The list of amounts that the wallet has received and paid out. */
export default function WalletLog() {
  // Takes `logs` out of the response, so the hook gets the plain entries of the page.
  const { list, loader, props } = usePagedList((page) =>
    post({ url: API.users.walletLog, data: { page } }).then(({ logs }) => logs),
  );
  // `area` belongs on the view that contains both the list and `bubble`. The bubble is rendered
  // last there, so that it is drawn over the rows.
  const { area, show, bubble } = useBubble();
  return (
    <BasePage navItems={{ title: { text: '明细' } }} statusBarStyle="default">
      <View ref={area} style={styles.page}>
        {list.items.length > 0 ? (
          <RefreshableView
            {...props}
            endReachedInterval={500}
            style={styles.page}
            renderItem={({ item }) => (
              <Entry entry={item} onWhy={(icon) => show(item.reason || '没有说明原因', icon)} />
            )}
          />
        ) : (
          <EmptyList list={list} loader={loader} text="目前暂时没有明细数据" type="text" />
        )}
        {bubble}
      </View>
    </BasePage>
  );
}

interface EntryProps {
  entry: WalletLogRecord;
  onWhy: (icon: RefObject<View | null>) => void;
}

function Entry({ entry, onWhy }: EntryProps) {
  // Each row needs its own ref, since it tells `show` which icon was pressed.
  const icon = useRef<View>(null);
  // Converted once, so that the sign test and `toFixed` work on a number even if the amount
  // arrives as text.
  const amount = Number(entry.amount);
  // Both statuses mean that the withdrawal didn't go through. They bring up the icon for the
  // reason as well as the note that the amount was returned.
  const hasReturned = entry.status === 'failed' || entry.status === 'deny';
  // The sign is written separately, with a space, so `Math.abs` keeps a second minus out: 12.5
  // becomes `+ 12.50` in red and -50 becomes `- 50.00`. `create_at` is in seconds, as `dayjs.unix`
  // expects.
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <View style={styles.title}>
          <Text style={styles.text} numberOfLines={1}>
            {entry.typeDesc}
          </Text>
          {hasReturned && (
            <Touchable aria-label="查看原因" hitSlop={10} onPress={() => onWhy(icon)}>
              <View ref={icon} style={styles.icon}>
                <Icons.Ionicons name="ios-information-circle-outline" size={20} color={Colors.grey} />
              </View>
            </Touchable>
          )}
        </View>
        <Text style={styles.light}>{dayjs.unix(entry.create_at).format('YYYY.MM.DD HH:mm')}</Text>
      </View>
      <View style={styles.sums}>
        <Text style={[styles.text, amount > 0 && styles.gain]}>
          {amount > 0 ? '+' : '-'} {Math.abs(amount).toFixed(2)}
        </Text>
        {hasReturned && <Text style={styles.light}>提现金额已返回</Text>}
      </View>
    </View>
  );
}

/**
 * Rows have a minimum height instead of a fixed one, so they can grow with their content.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  row: {
    flexDirection: 'row',
    minHeight: 70,
    alignItems: 'center',
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  words: { flex: 1 },
  title: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: 20, height: 20, marginLeft: 6 },
  text: { fontSize: 16, color: Theme.common.fontColor },
  gain: { color: Colors.red },
  light: { marginTop: 6, fontSize: 12, color: Colors.grey },
  sums: { alignItems: 'flex-end' },
});
