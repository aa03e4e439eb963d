import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { SentenceRecord } from '@/api/sentences';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';
import { Siblings } from '@/services/Siblings';

import { WaitingRing } from '../../controls/WaitingRing';
import type { ToolButtonProps } from './tool';

/** What the picture shows. Without an answer sentences are found all the same. */
async function tagsOf(uri: string) {
  const { base64 = '' } = await Images.resizeImage({ uri, resizeSize: 600 });
  const { tags } = await post({ url: API.identify, data: { imageData: base64 }, timeout: 6000, alertOnError: false });
  return tags;
}

/** The tool that finds sentences for the photo, and writes the one that is chosen on it. */
export function AiTextTool({ page, canvas, navigator, icon, containerStyle, itemStyle, textStyle }: ToolButtonProps) {
  /** Kept as long as the editor is open. */
  const [matched, setMatched] = useState<SentenceRecord[]>([]);
  const isBusy = useRef(false);

  async function match(): Promise<SentenceRecord[]> {
    const photo = page.components.findLast((component) => component?.type === 'image' && component.isDefault);
    const tags = photo?.data.uri ? await tagsOf(photo.data.uri).catch(() => undefined) : undefined;
    const reply = await post({ url: API.sentences, data: { tags }, timeout: 5000, alertOnError: false }).catch(() => null);
    return reply?.sentences ?? [];
  }

  function showSentences(sentences: SentenceRecord[]) {
    navigator.push('sentenceSearch', {
      sentences,
      isAIText: sentences.length > 0,
      setSentence: (sentence: SentenceRecord) => canvas().onAddSentence(sentence),
    });
  }

  async function showAIText() {
    if (isBusy.current || page.components.length === 0) return;
    if (matched.length > 0 || !page.isDefaultTemplate) return showSentences(matched);
    isBusy.current = true;
    Siblings.show(<Matching />, { backgroundColor: 'transparent' });
    const sentences = await match();
    isBusy.current = false;
    // Whoever has closed the notice no longer waits for them.
    const isAwaited = Siblings.hasSiblings();
    setMatched(sentences);
    Siblings.destroy();
    if (isAwaited) showSentences(sentences);
  }

  return (
    <Touchable style={containerStyle} onPress={() => void showAIText()}>
      <Image source={icon} style={itemStyle} />
      <Text maxScale={1} style={textStyle}>
        AI加字
      </Text>
    </Touchable>
  );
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
  box: { width: 160, height: 160, alignItems: 'center', justifyContent: 'center', borderRadius: 10, backgroundColor: '#000000c0' },
  text: { marginTop: 16, fontSize: 13, color: '#fffffe' },
});
