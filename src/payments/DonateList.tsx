/*
 * Shows donations page by page, either as a screen or as a block of fixed height inside another
 * page. Both forms get their data from `useDonations` and draw rows with `Donation`. Only the
 * screen handles an empty list and adds space at its ends.
 */
import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';

import type { DonateRecord } from '@/api/payments';
import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { hideMobile } from './amounts';

declare module '@/services/navigation/routes' {
  interface Routes {
    donateList: NoParams;
    tipList: NoParams;
  }
}

/**
 * `usePagedList` asks for a page by its number, and this returns just the `donates` array from the
 * response.
 */
const useDonations = () =>
  usePagedList((page) => post({ url: API.users.donateList, data: { page } }).then(({ donates }) => donates));

/** A screen with the users who have donated to the app. */
export default function DonateList() {
  const { list, loader, props } = useDonations();
  const { items } = list;
  // While there are no items, `EmptyList` takes the place of the list. It gets the loader as well
  // as the list.
  return (
    <BasePage navItems={{ title: { text: '捐赠名单' } }} statusBarStyle="default">
      {items.length > 0 ? (
        <RefreshableView
          {...props}
          style={styles.list}
          renderItem={({ item, index }) => (
            <Donation donation={item} style={index === 0 ? styles.first : index === items.length - 1 && styles.last} />
          )}
        />
      ) : (
        <EmptyList list={list} loader={loader} text="还没有人捐赠" type="text" />
      )}
    </BasePage>
  );
}

/** The list of donors without a screen of its own, for the page that thanks a new donor. */
export function DonationsBelow({ height }: { height: number }) {
  // The list has `flex: 1` and so takes its height from the surrounding view, which is why the
  // caller must supply one.
  const { props } = useDonations();
  return (
    <View style={{ height }}>
      <RefreshableView {...props} style={styles.list} renderItem={({ item }) => <Donation donation={item} />} />
    </View>
  );
}

/**
 * `create_at` is in seconds, hence `dayjs.unix`. The number passes through `hideMobile` before it
 * is shown, and `user` may be missing.
 */
const Donation = ({
  donation: { create_at, amount, user },
  style,
}: {
  donation: DonateRecord;
  /**
   * `false` comes from the `&&` in `DonateList`, for rows that are neither first nor last. React
   * Native ignores it in a style array.
   */
  style?: object | false;
}) => (
  <View style={[styles.row, style]}>
    <Text style={styles.date}>{dayjs.unix(create_at).format('YY.MM.DD')}</Text>
    <Text style={styles.mobile}>{hideMobile(user?.mobile)}</Text>
    <Text style={styles.amount} numberOfLines={1}>
      捐赠 <Text style={styles.red}>{amount}</Text> 元
    </Text>
  </View>
);

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 10, paddingHorizontal: 20 },
  first: { paddingTop: 40 },
  last: { paddingBottom: 40 },
  date: { minWidth: 80, paddingRight: 10, fontSize: 14, color: Colors.grey },
  mobile: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  amount: { fontSize: 16, color: Theme.common.fontColor },
  red: { color: Colors.red },
});
