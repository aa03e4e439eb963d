/** The toolbar at the bottom of the markup editor. */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { OwnPicture } from '@/api/ownPictures';
import type { SentenceRecord } from '@/api/sentences';
import { fillElement, ownPictureValues } from '@/content/elements/fillElement';
import { Icons } from '@/kit/Icons';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { Navigator } from '@/services/navigation/Navigator';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { pictureAddress } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import aiText from '~assets/images/ai_text.png';
import artText from '~assets/images/art_text.png';

import { useSentenceSearch } from '../../controls/useSentenceSearch';
import { showTips } from '../../workbench/showTips';
import { useMarkupBench, useMarkupState, type MarkupBench } from '../MarkupBench';
import { authorLine } from '../moment';
import { SwipeTip } from '../panels/SwipeTip';
import { addElement } from './componentTools';
import { FirstHelp } from './FirstHelp';
import { keptLetterings, LetteringPanel } from './LetteringPanel';
import { askAboutPicture } from './picture';

/**
 * If a tool has both a picture and a glyph, the picture is drawn.
 */
interface Tool {
  title: string;
  glyph?: 'picture' | 'grid' | 'minimize' | 'qr' | 'logo';
  /** The tool's icon as a picture, if it isn't a glyph of the icon font. */
  picture?: ImageSourcePropType;
  start: () => void;
}

/**
 * Makes the `onChoose` handler for the lists of QR codes and logos. The list passes its navigator
 * along with the chosen picture, and `pop` then leaves the list, so that the user is back at the
 * page with the new element.
 */
const adder = (bench: MarkupBench, kind: 'QR' | 'Logo') => (picture: OwnPicture, list: Navigator) => {
  bench.addElement(fillElement(ElementRegistry[kind]!, ownPictureValues(picture)));
  list.pop();
};

interface Props {
  navigator: Navigator;
  /** Whether the user started with a photo. Suggested sentences then have to match the photo. */
  beganWithPhoto: boolean;
}

export function ToolStrip({ navigator, beganWithPhoto }: Props) {
  const bench = useMarkupBench();
  const photo = useMarkupState((state) => state.document.picture?.uri);
  // React calls `keptLetterings` itself as the initialiser, and the state is the loading function
  // that it returns. This keeps one cache for as long as the strip is mounted. Calling it directly
  // in the render would start an empty cache each time.
  const [loadLetterings] = useState(keptLetterings);
  // Becomes true when `FirstHelp` is done, so that the swipe tip doesn't appear before that.
  const [isHelped, setHelped] = useState(false);

  const setSentence = (sentence: SentenceRecord) =>
    bench.addElement(fillElement(ElementRegistry.Sentence!, { text: sentence.content, source: authorLine(sentence) }));
  // Without a photo on the page, `photo` stays undefined and no address is computed.
  const searchSentence = useSentenceSearch({
    navigator,
    setSentence,
    matches: beganWithPhoto,
    photo: photo && pictureAddress(photo),
  });

  // Each opening passes the same loading function, so letterings that were fetched before aren't
  // requested again. The inner `choose` hides the one further down. It adds the element directly
  // to the bench, so the text panel doesn't open as it does with `addElement`.
  function showLetterings() {
    function choose(element: ComponentDefinition) {
      bench.closePanel();
      bench.addElement(element);
    }
    bench.openPanel({ draw: () => <LetteringPanel load={loadLetterings} onChoose={choose} /> });
  }

  // Reads the template when the help is done, not when the strip is drawn, so the tips belong to
  // the template that is on the page at that moment.
  function startTips() {
    setHelped(true);
    void showTips('template', bench.state.document.template);
  }

  // Every tool of the strip starts through here. `lookAtPage` isn't awaited, so the tool opens
  // without waiting for it to finish.
  function choose(start: Tool['start']) {
    void bench.lookAtPage();
    start();
  }

  const setTemplate = (template: TemplateBody) => bench.setTemplate(template);
  // Without a promotion, both icons are undefined and the tools fall back to their glyphs.
  const { qrIcon, logoIcon } = User.promotion ?? {};
  // The titles are also the React keys, so no two tools may have the same one.
  const tools: Tool[] = [
    { title: '图片', glyph: 'picture', start: () => askAboutPicture(bench) },
    { title: '智能加字', picture: aiText, start: () => void searchSentence() },
    { title: '花字', picture: artText, start: showLetterings },
    {
      title: '模板',
      glyph: 'grid',
      start: () => navigator.push('templateList', { _parent: { setTemplate }, poemMode: true }),
    },
    {
      title: '组件',
      glyph: 'minimize',
      // Goes through `addElement` of the component tools, which also opens the text panel for a
      // text, or the shapes page if the element has a list of shapes.
      start: () =>
        navigator.push('elementList', { onChoose: (element: ComponentDefinition) => addElement(bench, element) }),
    },
    {
      title: '二维码',
      glyph: 'qr',
      picture: qrIcon ? { uri: qrIcon } : undefined,
      start: () => navigator.push('qrList', { onChoose: adder(bench, 'QR') }),
    },
    {
      title: 'LOGO',
      glyph: 'logo',
      picture: logoIcon ? { uri: logoIcon } : undefined,
      start: () => navigator.push('logoList', { onChoose: adder(bench, 'Logo') }),
    },
  ];
  return (
    <View style={styles.strip}>
      <Strip contentContainerStyle={styles.tools}>
        {tools.map(({ title, glyph, picture, start }) => (
          <Touchable key={title} style={styles.tool} onPress={() => choose(start)}>
            {picture ? (
              <Image source={picture} style={styles.icon} />
            ) : (
              glyph && <Icons.IconFonts name={glyph} size={24} color={Theme.common.fontColor} />
            )}
            <Text maxScale={1.1} style={styles.title}>
              {title}
            </Text>
          </Touchable>
        ))}
      </Strip>
      <FirstHelp onDone={startTips} />
      {isHelped && <SwipeTip name="workings-menu-tips-first2" text="左右滑动查看更多选项" />}
    </View>
  );
}

/**
 * A tool is a little narrower than a quarter of the screen, so part of the fifth one shows that
 * there is more to swipe to. At a width of 390, each takes 390 / 4 - 11 = 86.5, and four leave 44
 * for the next. From a width of 444, the limit of 100 applies.
 */
const styles = StyleSheet.create({
  strip: { height: Screen.isIPhoneX ? 90 : 80, backgroundColor: Theme.background },
  tools: { flexGrow: 1, justifyContent: 'space-evenly' },
  tool: {
    width: Math.min(Screen.width / 4 - 11, 100),
    height: 75,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  icon: { width: 24, height: 24 },
  title: { fontSize: 13, color: Theme.common.fontColor },
});
