import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import type { ListedSentence, SentenceRecord } from '@/api/sentences';
import { SentenceList } from '@/content/sentences/SentenceList';
import { SegmentTabs } from '@/editor/controls/SegmentTabs';
import { ValueSlider } from '@/editor/controls/ValueSlider';
import { tellNoPicture } from '@/editor/workbench/useHandOver';
import { BasePage } from '@/kit/BasePage';
import { BusyOverlay } from '@/kit/BusyOverlay';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { nothingToCome, ToCome } from '@/platform/ComingPicture';
import { pictureShades } from '@/platform/pictureShades';
import type { Shades } from '@/platform/pictureShades.types';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import { useUnsaved } from '@/widgets/form/useUnsaved';

import { HintsShown } from '../StampFrame';
import { BadgeStrip } from './BadgeStrip';
import { type ComposedPhoto, type Composition, newComposition, type TextLayout, type TextName } from './composition';
import { ImageSentence } from './ImageSentence';
import { keepComposition, takeComposition } from './saveComposition';
import { TextLook, TextWords } from './TextTools';

interface Props {
  /** The arrangement of photo and sentence, see `Composition`. */
  imageStyle?: number;
  image: ComposedPhoto;
  /** The first sentence is placed on the photo, and the others are offered as alternatives. */
  sentences?: SentenceRecord[];
  /**
   * The initial positions of the texts. If they are given, the texts also keep their positions when the user chooses
   * another sentence.
   */
  layout?: TextLayout;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    photoAddSentence: Props;
  }
}

const textTabs = ['样式', '文本'].map((label, value) => ({ label, value }));
const tabs = ['句子', '徽章', '明暗'].map((label, value) => ({ label, value }));

const panelHeight = 260;

/** The screen on which the user adds a sentence and badges to a photo. */
export default function PhotoAddSentence({ imageStyle = 0, image, sentences = [], layout }: Props) {
  const navigator = useNavigator();
  const room = { width: Screen.width, height: Screen.bodyHeight - panelHeight };
  const [composition, setComposition] = useState(() =>
    newComposition({ imageStyle, photo: image, sentence: sentences[0] }, room, layout),
  );
  const [selected, setSelected] = useState<string>();
  const [tab, setTab] = useState(0);
  const picture = useRef<View>(null);
  const [toCome] = useState(nothingToCome);
  const { send, isSending } = useSend();

  const text: TextName | undefined = selected === 'content' || selected === 'author' ? selected : undefined;
  const [changes, setChanges] = useState(0);
  /** The number of changes that the last published picture contains. */
  const [published, setPublished] = useState(0);
  const onPop = useUnsaved(changes !== published);
  function onChange(make: (before: Composition) => Composition) {
    setComposition(make);
    setChanges((count) => count + 1);
  }
  const change = (changed: Partial<Composition>) => onChange((before) => ({ ...before, ...changed }));

  useEffect(() => {
    const keep = (shades: Shades) => setComposition((before) => ({ ...before, shades }));
    // If the photo can't be analysed, the text stays white.
    pictureShades(image.uri).then(keep, () => undefined);
  }, [image.uri]);

  /**
   * The new sentence can be longer, so its texts return to their default positions, unless `layout` specifies others.
   */
  function setSentence(sentence: SentenceRecord) {
    const { content, author } = composition;
    if (layout) return change({ sentence });
    change({ sentence, content: { ...content, at: undefined }, author: { ...author, at: undefined } });
  }

  /** Selects a text or a badge. The panel then shows its tools. */
  function select(name?: string, toTab = 0) {
    if (text || name === 'content' || name === 'author') setTab(toTab);
    setSelected(name);
  }

  async function save() {
    if (!User.isLogin) return navigator.push('preLogin');
    setSelected(undefined);
    const taken = await takeComposition(picture.current!, toCome, composition).catch((failure: unknown) => {
      // If the user has left the screen meanwhile, there is nothing to capture any more.
      if (!navigator.componentUnmount) tellNoPicture(failure);
    });
    if (!taken) return;
    await keepComposition(taken.request);
    navigator.push('worksPublishImages', {
      image: { ...taken.image, type: 'works-photo' },
      hasWorksPhoto: true,
      onFinished: () => setPublished(changes),
    });
  }

  const more = () => navigator.push('sentenceSearch', { setSentence, sentences });
  const tools = { composition, onChange };
  return (
    <BasePage
      navItems={{
        rightItem: { text: '下一步' },
        // If a request fails, `post` has already shown an alert.
        onRight: () => void send(save, () => undefined),
        onPop,
      }}
    >
      <ToCome value={toCome}>
        <HintsShown value={!isSending}>
          <ImageSentence
            {...tools}
            room={room}
            selected={selected}
            onSelect={select}
            onEdit={(name) => select(name, 1)}
            pictureRef={picture}
          />
        </HintsShown>
      </ToCome>
      <View style={styles.panel}>
        <View style={styles.tabs}>
          <SegmentTabs segments={text ? textTabs : tabs} active={tab} onSelect={setTab} />
          {!text && tab === 0 && (
            <Touchable style={styles.more} onPress={more}>
              <Text style={styles.moreText}>句子库</Text>
            </Touchable>
          )}
        </View>
        {text && (
          <ScrollView keyboardShouldPersistTaps="handled">
            {tab === 0 ? <TextLook {...tools} name={text} /> : <TextWords {...tools} name={text} />}
          </ScrollView>
        )}
        {!text && tab === 0 && sentences.length > 0 && (
          <SentenceList data={sentences as ListedSentence[]} onSelect={setSentence} />
        )}
        {!text && tab === 0 && sentences.length === 0 && (
          <Touchable style={styles.none} onPress={more}>
            <Text style={styles.moreText}>从句子库里选一句</Text>
          </Touchable>
        )}
        {!text && tab === 1 && <BadgeStrip {...composition} onChange={(badges) => change({ badges })} />}
        {!text && tab === 2 && (
          <ValueSlider
            name="shade"
            subject="变暗"
            maxValue={100}
            step={1}
            value={composition.shade * 100}
            onChange={({ shade }) => change({ shade: shade / 100 })}
          />
        )}
      </View>
      {isSending && <BusyOverlay text="正在保存…" />}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  panel: { height: panelHeight, backgroundColor: Theme.backgroundLight },
  tabs: { height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  more: { position: 'absolute', right: 5, height: 44, paddingHorizontal: 10, justifyContent: 'center' },
  none: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  moreText: { fontSize: 13, color: Theme.common.fontColorLight },
});
