import { Image, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { fetchPart } from '@/services/fetchPart';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Theme } from '@/theme/Theme';
import medal from '~assets/images/medal.png';

import { DonationNote } from './DonationNote';

/** Invites users to donate to the app. */
export function DonationEntry({ navigator }: { navigator: Navigator }) {
  const donate = async () => (await fetchPart(() => import('@/payments/DonateIndex')))?.showDonation();
  return (
    <>
      <View style={styles.row}>
        <Touchable style={styles.box} onPress={donate}>
          <Text style={styles.text}>捐赠社区，获取勋章</Text>
          <Image source={medal} style={styles.medal} tintColor={orange} />
        </Touchable>
        <Touchable style={styles.info} aria-label="捐赠说明" onPress={() => Siblings.show(<DonationNote />)}>
          <Icons.Ionicons name="ios-information-circle-outline" size={20} color={Theme.common.fontColor} />
        </Touchable>
      </View>
      <Touchable style={styles.thanks} onPress={() => navigator.push('donateList')}>
        <Text style={styles.thanksText}>感谢每一位捐赠者</Text>
      </Touchable>
    </>
  );
}

const orange = '#FF5B12';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 215,
    height: 48,
    paddingHorizontal: 10,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: orange,
  },
  text: { fontSize: 18, color: orange },
  medal: { width: 20, height: 20, marginLeft: 4 },
  info: { position: 'absolute', right: -30 },
  thanks: { marginTop: 16 },
  thanksText: { fontSize: 14, color: '#8095d6' },
});
