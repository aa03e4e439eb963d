import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import { Text } from '@/kit/Text';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';

import { WaitingRing } from './WaitingRing';

interface Options {
  navigator: Navigator;
  setSentence: (sentence: SentenceRecord) => void;
  /** Whether to search for sentences that match the photo. Otherwise the library opens without suggestions. */
  matches: boolean;
  /** The URI of the photo. */
  photo?: string;
}

/** Requests tags that describe the content of a photo. If this fails, the caller searches without tags. */
async function tagsOf(uri: string) {
  const { base64 = '' } = await Images.resizeImage({ uri, resizeSize: 600 });
  const { tags } = await post({ url: API.identify, data: { imageData: base64 }, timeout: 6000, alertOnError: false });
  return tags;
}

async function match(photo?: string): Promise<SentenceRecord[]> {
  const tags = photo ? await tagsOf(photo).catch(() => undefined) : undefined;
  const reply = await post({ url: API.sentences, data: { tags }, timeout: 5000, alertOnError: false }).catch(
    () => null,
  );
  return reply?.sentences ?? [];
}

/** Returns a function that opens the sentence library, with sentences that match the photo at the top. */
export function useSentenceSearch({ navigator, setSentence, matches, photo }: Options): () => Promise<void> {
  /** The sentences that match the photo, cached until the photo changes or the editor closes. */
  const [kept, keep] = useState<{ photo?: string; sentences: SentenceRecord[] }>({ sentences: [] });

  const show = (sentences: SentenceRecord[]) => navigator.push('sentenceSearch', { sentences, setSentence });

  return async () => {
    const matched = kept.photo === photo ? kept.sentences : [];
    if (matched.length > 0 || !matches) return show(matched);
    const overlay = Siblings.show(<Matching />, { backgroundColor: 'transparent' });
    const sentences = await match(photo);
    keep({ photo, sentences });
    // If the user has closed the loading overlay, the library doesn't open.
    if (Siblings.close(overlay)) show(sentences);
  };
}

function Matching() {
  return (
    <View style={styles.layer} pointerEvents="none">
      <View style={styles.box}>
        <WaitingRing />
        <Text maxScale={1} style={styles.text}>
          智能匹配中...
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  box: {
    width: 160,
    height: 160,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: '#000000c0',
  },
  text: { marginTop: 16, fontSize: 13, color: '#fff' },
});
