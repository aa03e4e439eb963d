/*
 * Requests people from the service and shows them in a row, with their distance where both
 * positions are known. A request starts when the bar becomes visible or when the filter or the
 * coordinates change. People who were found stay until another answer brings new ones, so an empty
 * answer or a failure doesn't clear the row. Without people, a text explains the failure and
 * offers a retry, or says that nobody is nearby.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { GeoPoint } from '@/api/places';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { UserAvatar } from '@/widgets/UserAvatar';
import { formatDistance } from '@/works/card/worksTexts';
import pin from '~assets/images/pre_publish_location.png';

interface Props {
  /**
   * Which people to suggest: "nearby" for people near `geolocation`. With other values the service recommends people.
   */
  filter: string;
  /**
   * Leave it out if the location doesn't matter. An object without coordinates means that the
   * location is unknown, and then nothing is requested.
   */
  geolocation?: Partial<GeoPoint>;
  /** Whether the list is visible. Each time it becomes visible, new recommendations are requested. */
  isFocused?: boolean;
}

type Person = UserRecord & Partial<GeoPoint>;

/**
 * Both coordinates must be present; a point with only a longitude isn't a place. As a type guard,
 * it lets the code below pass the point on as a complete `GeoPoint`.
 */
const isPlace = (place?: Partial<GeoPoint>): place is GeoPoint => Boolean(place?.longitude && place.latitude);

/** People that the user may want to follow, in a row that scrolls horizontally. */
export function RecommendUserBar({ filter, geolocation, isFocused = true }: Props) {
  const navigator = useNavigator();
  // Undefined until an answer contains at least one person. The rendering relies on this to tell
  // whether a message may replace the row.
  const [people, setPeople] = useState<Person[]>();
  // Isn't reset by a retry. That is enough, because it counts only while `people` is missing.
  const [hasFailed, setFailed] = useState(false);

  /** The device couldn't determine its location. */
  const isNowhere = geolocation !== undefined && !isPlace(geolocation);

  // Used by the effect and by a tap on the message. When the location is unknown it returns at
  // once, so tapping that message does nothing.
  const ask = () => {
    if (!isFocused || isNowhere) return;
    const page = filter === 'follows' ? 2 : 1;
    // Both handlers go to the same `then`, so the second one sees only a failed request and not an
    // error thrown in the first.
    User.searchUser({ filter, page, geolocation }).then(
      (found) => found.length > 0 && setPeople(found),
      () => setFailed(true),
    );
  };
  // An effect event reads the latest props without being a dependency, so a new `ask` in each
  // render doesn't start a request.
  const follow = useEffectEvent(ask);
  // Depends on the two coordinates and not on the object, so an equal point in a new object
  // doesn't ask again. Losing the focus runs this too, but `ask` then returns at once; regaining
  // it sends a request.
  useEffect(() => follow(), [isFocused, filter, geolocation?.longitude, geolocation?.latitude]);

  return (
    <View style={styles.bar}>
      <View style={styles.header}>
        <Text style={styles.title}>{filter === 'nearby' ? '附近用户' : '推荐用户'}</Text>
        <Touchable
          style={styles.more}
          hitSlop={12}
          onPress={() => navigator.push('userSearch', { geolocation: isPlace(geolocation) ? geolocation : undefined })}
        >
          <Text style={styles.moreText}>更多</Text>
          <Icons.Ionicons name="ios-arrow-forward" size={16} color={Colors.grey} />
        </Touchable>
      </View>
      {!people && (isNowhere || hasFailed) ? (
        <Text style={styles.none} onPress={ask}>
          {isNowhere ? '暂时没有附近的用户' : '没能加载，点击重试'}
        </Text>
      ) : (
        <Strip contentContainerStyle={styles.people}>
          {people?.map((person) => (
            <Touchable
              key={person.user_id}
              style={styles.person}
              onPress={() => navigator.push('userIndex', { _user: person })}
            >
              <UserAvatar user={person} width={46} vIconSize={10} style={styles.avatar} />
              <Text style={styles.name} numberOfLines={1}>
                {person.username}
              </Text>
              {isPlace(geolocation) && isPlace(person) && (
                <View style={styles.distance}>
                  <Image source={pin} style={styles.pin} resizeMode="contain" />
                  <Text style={styles.distanceText}>{formatDistance(geolocation, person).replace(' ', '')}</Text>
                </View>
              )}
            </Touchable>
          ))}
        </Strip>
      )}
    </View>
  );
}

/**
 * The height of the bar is fixed, so whatever lies below doesn't move when the people arrive or a
 * message takes their place.
 */
const styles = StyleSheet.create({
  bar: { height: 163, backgroundColor: Theme.background },
  header: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    padding: 20,
    paddingBottom: 14,
  },
  title: { fontSize: 19, color: Theme.common.fontColor },
  more: { flexDirection: 'row', alignItems: 'center' },
  moreText: { marginRight: 4, fontSize: 14, color: Colors.grey },
  none: { marginTop: 20, textAlign: 'center', fontSize: 14, color: Colors.grey },
  people: { paddingHorizontal: 20 },
  person: { alignItems: 'center', marginRight: 20 },
  avatar: { paddingLeft: 4 },
  name: { width: 60, fontSize: 12, textAlign: 'center', color: Theme.common.fontColor },
  distance: { flexDirection: 'row', alignItems: 'center', marginTop: 2 },
  pin: { width: 10, height: 12, marginRight: 2 },
  distanceText: { fontSize: 11, color: Colors.grey },
});
