import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import type { ComponentDefinition, ElementRecord } from '@/api/catalogue';
import type { OwnPicture } from '@/api/ownPictures';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { useLoad } from '@/kit/useLoad';
import { Element } from '@/models/Element';
import type { PictureReference } from '@/models/pickedPictures';
import { pictures } from '@/platform/pictures';
import { Config } from '@/services/Config';
import type { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { pictureAddress } from '@/templates/pictures';
import { entryOf } from '@/templates/plainRecords';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { getLatest, keepLatest } from './elementLists';
import { ElementRow, LatestRow } from './ElementRow';
import { fillElement, ownPictureValues } from './fillElement';
import { showListTip } from './ListTip';

interface Props {
  /**
   * Called with the chosen element. If the element has a placeholder for a picture, the user has already chosen one for
   * it. Without this callback, the element starts a new picture.
   */
  onChoose?: (element: ComponentDefinition) => void;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    elementList: Props;
  }
}

/**
 * Returns the full definition of an element. The service may send only the name or type of elements that the app
 * renders itself.
 */
function definitionOf({ content = {} }: ElementRecord): ComponentDefinition {
  if (content.name === '印章') return ElementRegistry.Yinzhangs!;
  if (content.type === 'watermark') return { ...ElementRegistry.Watermark, name: '水印' };
  if (content.type === 'image') return ElementRegistry.Image!;
  return content.html ? content : (entryOf(ElementRegistry, content.name ?? '') ?? content);
}

/**
 * Enables the user's signature when the user adds it to a picture, because a disabled signature would stay invisible.
 */
async function showSignature() {
  const settings = await Config.getWaterMark();
  if (!settings.enabled) await Config.setWaterMark({ ...settings, enabled: true });
  EventEmitter.emit('watermark-update');
}

/**
 * Starts a new picture with an element, and opens the album so that the user can choose a photo for it. If the user has
 * just chosen a picture for the element in another list (`chosenIn`), the album replaces that list.
 */
function beginWith(element: ComponentDefinition, navigator: Navigator, chosenIn?: Navigator) {
  const onPicture = (image: PictureReference, picker: Navigator) =>
    picker.replace('photoWorking', { image, elements: [element] });
  const params = { _parent: { onPicture } };
  if (chosenIn) chosenIn.replace('imagePicker', params);
  else navigator.push('imagePicker', params);
}

/** A screen with the elements that can be added to a picture in the markup editor, by category. */
export default function ElementList({ onChoose }: Props) {
  const navigator = useNavigator();
  const { categories, latest, isLoading, hasFailed, reload } = useElements();
  const hasChosen = useRef(false);

  /**
   * Passes on the chosen element and closes this screen, together with the list of pictures that was opened from it.
   */
  function hand(record: ElementRecord, element: ComponentDefinition, last = navigator) {
    if (hasChosen.current) return;
    const chosenIn = last === navigator ? undefined : last;
    if (!onChoose) {
      beginWith(element, navigator, chosenIn);
    } else {
      // If the user has left the list while the chosen picture was loading, nothing is added.
      if (!last.popN(chosenIn ? 2 : 1)) return;
      hasChosen.current = true;
      onChoose(element);
    }
    void keepLatest('markup', record).catch(() => undefined);
  }

  function choose(record: ElementRecord) {
    const element = definitionOf(record);
    const fill = async (picture: OwnPicture, list: Navigator) => {
      const { width, height } = await pictures
        .measure(pictureAddress(picture.url))
        .catch(() => ({ width: 1, height: 1 }));
      hand(record, fillElement(element, { ...ownPictureValues(picture), ratio: height / width }), list);
    };
    const fillPicture = ({ uri, width, height }: PictureReference, picker: Navigator) =>
      hand(record, fillElement(element, { componentImage: uri, ratio: height / width }), picker);

    if (element.type === 'qr') return navigator.push('qrList', { onChoose: fill });
    if (element.type === 'logo') return navigator.push('logoList', { onChoose: fill });
    if (element.type === 'custom') return navigator.push('customStickers', { onChoose: fill });
    if (element.type === 'image')
      return navigator.push('imagePicker', { from: 'component-image', _parent: { onPicture: fillPicture } });
    if (element.type === 'watermark') void showSignature();
    if (element.type === 'yinzhang') Tools.UMeng.Event('Yinzhang');
    hand(record, element);
  }

  return (
    <BasePage navItems={{ title: { text: '组件' } }} isLoading={isLoading}>
      <FlatList
        data={categories}
        keyExtractor={({ name }) => `elements-${name}`}
        initialNumToRender={3}
        windowSize={5}
        contentContainerStyle={styles.list}
        ListHeaderComponent={
          <>
            <View style={styles.header}>
              <Text style={styles.heading}>组件补给站</Text>
              <Text style={styles.line}>试试更多的设计元素</Text>
            </View>
            {latest.length > 0 && <LatestRow elements={latest} onChoose={choose} />}
            {hasFailed && <Reload onReload={reload} />}
          </>
        }
        renderItem={({ item: { name, display_name: title, total, elements = [] } }) => (
          <ElementRow
            title={title || name}
            elements={elements}
            total={total}
            load={async (page) => (await Element.getElements({ tag: name, page: page + 1 })).elements}
            onChoose={choose}
          />
        )}
      />
    </BasePage>
  );
}

/**
 * Loads the categories of elements. The categories in local storage are shown until the service responds. The app
 * requests them only once per session.
 */
function useElements() {
  const { value: latest = [] } = useLoad(() => getLatest('markup'));
  const { value: known = [] } = useLoad(() => Element.knownCategories());
  const fresh = useLoad(async () => Element.componentsList?.category ?? (await Element.update()).category);
  const categories = fresh.value?.length ? fresh.value : known;

  const isShown = categories.length > 0;
  const isVisible = useIsFocused();
  useEffect(() => {
    if (isShown && isVisible) void showListTip();
  }, [isShown, isVisible]);
  return {
    categories,
    latest,
    isLoading: !isShown && fresh.isLoading,
    hasFailed: !isShown && fresh.hasFailed,
    reload: fresh.reload,
  };
}

const styles = StyleSheet.create({
  list: { paddingBottom: 60 },
  header: { paddingHorizontal: 20, paddingTop: 20, paddingBottom: 8 },
  heading: { fontSize: 18, fontWeight: 'bold', color: Colors.goldenYellow },
  line: { marginTop: 4, fontSize: 10, opacity: 0.6, color: Theme.common.fontColor },
});
