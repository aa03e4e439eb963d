/*
 * Fills the wait with a landscape, a sentence and a ring. It holds no state: the sentence may be
 * undefined at first, and the words appear when the parent draws again with one.
 */
import { Image, StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { Text } from '@/kit/Text';
import { Sentence } from '@/models/Sentence';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import loginBackground from '~assets/images/login_background.png';

import { WaitingRing } from '../controls/WaitingRing';

/** The loading screen while a photo for a sentence is requested. */
export function PhotoSearch({ sentence }: { sentence?: SentenceRecord }) {
  // Computed even while there is no sentence; the author's line is left out as long as this is
  // empty.
  const author = new Sentence(sentence).getAuthorSource();
  return (
    <View style={styles.page}>
      <View style={styles.picture}>
        <Image source={loginBackground} resizeMode="contain" style={styles.landscape} />
      </View>
      <View style={styles.words}>
        <Text style={styles.content}>{sentence?.content}</Text>
        {author && <Text style={styles.author}>{author}</Text>}
      </View>
      <View style={styles.ring}>
        <WaitingRing />
      </View>
    </View>
  );
}

/**
 * On a screen 390 wide the landscape is 350, centred with 20 on each side. The ring is placed
 * absolutely, so a long sentence cannot push it down.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', backgroundColor: Theme.background },
  picture: { width: Screen.width, height: Screen.width, alignItems: 'center', justifyContent: 'center' },
  landscape: { width: Screen.width - 40, height: Screen.width - 40 },
  words: { height: 140, marginHorizontal: 40, alignItems: 'center' },
  content: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', textAlign: 'center', color: Theme.common.fontColor },
  author: { marginTop: 20, fontSize: 12, color: Theme.common.fontColorLight },
  ring: { position: 'absolute', bottom: 10 },
});
