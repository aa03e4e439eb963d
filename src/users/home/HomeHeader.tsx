import { type ReactNode, useId } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

import type { PersonalDetails, UserRecord } from '@/api/people';
import { Icons } from '@/kit/Icons';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { serviceTime } from '@/platform/clock';
import { RetriedImage } from '@/platform/RetriedImage';
import { textShadow } from '@/platform/textShadow';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { countText } from '@/widgets/countText';
import { namedAccounts } from '@/widgets/socialPlatforms';
import { UserAvatar } from '@/widgets/UserAvatar';
import { thumbnail } from '@/works/card/thumbnail';
import female from '~assets/images/female.png';
import defaultCover from '~assets/images/home_default_cover.png';
import cardIcon from '~assets/images/home_namecard_qr.png';
import nftTag from '~assets/images/icon_nft.png';
import male from '~assets/images/male.png';

import { ExpandableText } from './ExpandableText';
import type { HomeInfo } from './useHomePage';

interface Props {
  user?: Partial<UserRecord>;
  /** The URI of a cover picture that the user has just chosen. */
  cover?: string;
  info?: HomeInfo;
  details?: PersonalDetails;
  /** The buttons beside the numbers of likes, follows and followers. */
  buttons: ReactNode;
  /** The buttons on top of the cover picture. */
  coverButtons?: ReactNode;
  onCover?: () => void;
  onNameCard: () => void;
  onFollows: (type: 'follows' | 'followeds') => void;
}

/** The upper part of a user's page, with cover picture, avatar, name, counts and introduction. */
export function HomeHeader({
  user,
  cover,
  info,
  details,
  buttons,
  coverButtons,
  onCover,
  onNameCard,
  onFollows,
}: Props) {
  const address = cover || (user?.cover && thumbnail(user.cover, 1200, 900));
  return (
    <View>
      <View style={styles.top}>
        <Touchable accessible={false} style={styles.cover} onPress={onCover}>
          <RetriedImage source={address ? { uri: address } : defaultCover} style={styles.coverPicture} />
          <Shade />
        </Touchable>
        {coverButtons}
        <View style={styles.person} pointerEvents="box-none">
          <UserAvatar
            user={user}
            width={66}
            borderRadius={6}
            vIconSize={13}
            style={styles.avatarPlace}
            avatarStyle={styles.avatar}
          />
          <View style={styles.words} pointerEvents="box-none">
            <View style={styles.nameRow} pointerEvents="box-none">
              <Text style={styles.name} numberOfLines={1}>
                {user?.username}
              </Text>
              <Touchable aria-label="名片" hitSlop={12} onPress={onNameCard}>
                <Image source={cardIcon} style={styles.cardIcon} />
              </Touchable>
            </View>
            <Tags hasNft={Boolean(info?.nfts)} details={details} />
          </View>
        </View>
        <View style={styles.strip}>
          <Count label="获赞" count={info?.likes} />
          <Count label="关注" name="关注的人" count={info?.follows} onPress={() => onFollows('follows')} />
          <Count label="粉丝" count={info?.followeds} onPress={() => onFollows('followeds')} />
          <View style={styles.buttons}>{buttons}</View>
        </View>
      </View>
      {!!user?.introduction && (
        <View style={styles.introduction}>
          <Icons.Ionicons name="ios-quote" size={15} color={Colors.goldenYellow} style={styles.quote} />
          <ExpandableText
            key={user.introduction}
            numberOfLines={4}
            containerStyle={styles.introductionBox}
            textStyle={styles.introductionText}
          >
            {user.introduction}
          </ExpandableText>
        </View>
      )}
      <Accounts list={details?.social_contact_list} />
    </View>
  );
}

/** Darkens the cover picture with a gradient, so that the name on it stays readable. */
function Shade() {
  const id = useId().replace(/\W/g, '');
  return (
    <Svg style={styles.shade} width="100%" height="100%" pointerEvents="none">
      <Defs>
        <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#000" stopOpacity={0.34} />
          <Stop offset="0.35" stopColor="#000" stopOpacity={0.08} />
          <Stop offset="1" stopColor="#000" stopOpacity={0.66} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height="100%" fill={`url(#${id})`} />
    </Svg>
  );
}

interface CountProps {
  label: string;
  /** The name for screen readers, if a button beside the count has the same label. */
  name?: string;
  count?: number;
  onPress?: () => void;
}

function Count({ label, name = label, count, onPress }: CountProps) {
  const [figures, unit] = count === undefined ? ['–', ''] : countText(count);
  return (
    <Touchable
      accessible={onPress !== undefined}
      aria-label={onPress && `${name} ${figures}${unit}`}
      style={styles.count}
      onPress={onPress}
    >
      <Text style={styles.figures}>
        {figures}
        <Text withoutScale style={styles.unit}>
          {unit}
        </Text>
      </Text>
      <Text style={styles.label}>{label}</Text>
    </Touchable>
  );
}

/** Personal details that the user has made public, such as age, place and school. */
function Tags({ hasNft, details = {} }: { hasNft: boolean; details?: PersonalDetails }) {
  const { user_information_info: self, location_info: place, universitie_info: school } = details;
  const age =
    self?.birthday_is_show && self.birthday
      ? new Date(serviceTime()).getFullYear() - Number(self.birthday.slice(0, 4))
      : 0;
  const hasGender = self?.gender_is_show && self.gender;
  return (
    <Strip style={styles.tags} contentContainerStyle={styles.tagRow}>
      {hasNft && <Image source={nftTag} style={styles.nft} />}
      {(hasGender || age > 0) && (
        <View style={styles.tag}>
          {hasGender && <Image source={self.gender === 'male' ? male : female} style={styles.gender} />}
          {age > 0 && <Text style={styles.tagText}>{age}岁</Text>}
        </View>
      )}
      {[place?.is_show && place.location, school?.is_show && school.universitie_name].map(
        (text) =>
          text && (
            <View key={text} style={styles.tag}>
              <Text style={styles.tagText} numberOfLines={1}>
                {text}
              </Text>
            </View>
          ),
      )}
    </Strip>
  );
}

function Accounts({ list }: { list: PersonalDetails['social_contact_list'] }) {
  const accounts = namedAccounts(list);
  if (!list?.[0]?.is_show || accounts.length === 0) return null;
  return (
    <Strip contentContainerStyle={styles.accounts}>
      {accounts.map(({ type, icon, account, line }) => (
        <View key={type} style={styles.account}>
          <Image source={icon} style={styles.accountIcon} />
          <View>
            <Text style={styles.accountName}>{account}</Text>
            {!!line && <Text style={styles.accountLine}>{line}</Text>}
          </View>
        </View>
      ))}
    </Strip>
  );
}

const shadow = textShadow({ color: '#00000099', radius: 3, y: 1 });

const styles = StyleSheet.create({
  top: { height: 251, overflow: 'hidden' },
  cover: { height: 188 },
  coverPicture: { width: '100%', height: 188, resizeMode: 'cover' },
  shade: { position: 'absolute' },

  person: { position: 'absolute', left: 16, right: 16, bottom: 85, flexDirection: 'row', alignItems: 'center' },
  avatarPlace: { width: 70, height: 70, paddingLeft: 0 },
  avatar: { borderWidth: 2, borderColor: '#fff' },
  words: { flex: 1, marginLeft: 10 },
  nameRow: { flexDirection: 'row', alignItems: 'center' },
  name: {
    flexShrink: 1,
    marginRight: 10,
    fontSize: 20,
    lineHeight: 28,
    fontWeight: 'bold',
    color: '#fff',
    ...shadow,
  },
  cardIcon: { width: 18, height: 18 },

  tags: { flexGrow: 0, marginTop: 6 },
  tagRow: { alignItems: 'center' },
  nft: { width: 35, height: 15, marginRight: 6 },
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 20,
    marginRight: 6,
    paddingHorizontal: 7,
    borderRadius: 10,
    backgroundColor: '#00000066',
  },
  tagText: { fontSize: 11, lineHeight: 15, color: '#ffffffcc' },
  gender: { width: 12, height: 12, marginRight: 2 },

  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 75,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 8,
    paddingRight: 16,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
    backgroundColor: Theme.background,
  },
  count: { minWidth: 54, alignItems: 'center', paddingHorizontal: 6 },
  figures: { fontSize: 18, lineHeight: 25, fontWeight: 'bold', color: Theme.common.fontColor },
  unit: { fontSize: 13 },
  label: { fontSize: 12, lineHeight: 17, color: '#ffffff80' },
  buttons: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'center' },

  introduction: { flexDirection: 'row', paddingHorizontal: 20, paddingBottom: 12 },
  quote: { marginTop: 2, marginRight: 8 },
  introductionBox: { flex: 1 },
  introductionText: { fontSize: 14, lineHeight: 21, color: '#ffffffb0' },

  accounts: { paddingHorizontal: 16, paddingBottom: 12 },
  account: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 44,
    marginRight: 8,
    paddingLeft: 8,
    paddingRight: 14,
    borderRadius: 8,
    backgroundColor: Theme.backgroundLight,
  },
  accountIcon: { width: 26, height: 26, marginRight: 8 },
  accountName: { fontSize: 13, lineHeight: 18, color: Theme.common.fontColor },
  accountLine: { fontSize: 10, lineHeight: 14, color: Colors.grey },
});
