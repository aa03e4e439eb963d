import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { ElementRecord } from '@/api/catalogue';
import type { ElementTab } from '@/api/elements';
import type { OwnPicture } from '@/api/ownPictures';
import { ElementGrid, LatestGrid } from '@/content/elements/ElementGrid';
import { getLatest, keepLatest } from '@/content/elements/elementLists';
import { Reload } from '@/kit/Reload';
import { pictures } from '@/platform/pictures';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { CategoryTabs } from '@/widgets/CategoryTabs';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SearchField } from '@/widgets/SearchField';

import { EditorSheet } from '../../../workbench/EditorSheet';
import type { DocumentComponent } from '../../document/types';
import { createImage } from '../../kinds/image/record';
import type { SheetProps } from '../tool';
import { coveredBelow, useToolSheet } from '../useToolSheet';
import { componentOf } from './elementComponent';

interface Props extends SheetProps {
  /** Adds a category with the elements that the user chose last. */
  offersLatest?: boolean;
}

const latest: ElementTab = { id: 0, name: '最近使用', displayName: '最近使用' };

/** Signatures are offered by the tool 水印 instead. */
const isOffered = ({ id, name }: ElementTab) => id !== 18524 && name !== '英文签名';

const rise = 445;

/**
 * The service's elements, by category or search results. The sheet stays open, so that the user can add several
 * elements.
 */
export function ElementSheet(props: Props) {
  const { navigator, canvas, offersLatest } = props;
  const pager = useRef<PagerHandle>(null);
  const [categories, setCategories] = useState<ElementTab[]>([]);
  const [hasFailed, setFailed] = useState(false);
  const [activeId, setActiveId] = useState<number>();
  const [keyword, setKeyword] = useState('');
  const active = Math.max(
    categories.findIndex(({ id }) => id === activeId),
    0,
  );
  const activate = (index: number) => setActiveId(categories[index].id);

  async function load() {
    const hasLatest = offersLatest && (await getLatest('photo')).length > 0;
    const { categories: offered = [] } = await post({ url: API.elements.categories });
    setCategories([...(hasLatest ? [latest] : []), ...offered.filter(isOffered)]);
  }
  function open() {
    setFailed(false);
    load().catch(() => setFailed(true));
  }

  const { sheet, hide } = useToolSheet(props, rise, open);

  const add = (component: DocumentComponent) => canvas().onAddComponent(component);

  function select(element: ElementRecord) {
    const component = componentOf(element);
    if (!component) return;
    add(component);
    keepLatest('photo', element).catch(() => undefined);
  }

  async function addSticker({ url: uri }: OwnPicture, list: Navigator) {
    try {
      const viewbox = await pictures.measure(uri);
      // If the user has left the list while the picture was loading, nothing is added.
      if (list.pop()) add(createImage({ uri, viewbox }));
    } catch {
      toast('获取图片信息出错了，请重试');
    }
  }
  const openCustomStickers = () => navigator.push('customStickers', { onChoose: addSticker });

  return (
    <EditorSheet
      ref={sheet}
      showHeader
      // Raises the sheet above the keyboard, so that its header and one row of search results are visible.
      textInputOffset={250}
      onHide={hide}
      headerMain={<KeywordSearchBar onSearch={setKeyword} />}
    >
      <View style={styles.body}>
        <CategoryTabs
          categories={categories}
          active={active}
          onSelect={(index) => {
            pager.current?.turnTo(index, false);
            activate(index);
          }}
        />
        {categories.length === 0 &&
          (hasFailed ? <Reload onReload={open} /> : <ActivityIndicator color="#bbb" style={styles.waiting} />)}
        {categories.length > 0 && (
          // The category of recent elements can be added later. Thanks to the `key`, the pager is then created again
          // and starts at the category that was visible.
          <Pager key={categories[0].id} ref={pager} startPage={active} style={styles.pages} onPageChange={activate}>
            {categories.map(({ id, name }) =>
              id === latest.id ? (
                <LatestGrid key={id} onSelect={select} />
              ) : (
                <ElementGrid
                  key={id}
                  tag={name}
                  onSelect={select}
                  onCustom={name === '组件工具' ? openCustomStickers : undefined}
                />
              ),
            )}
          </Pager>
        )}
        {keyword !== '' && (
          <View style={styles.results}>
            <ElementGrid key={keyword} tag={keyword} onSelect={select} />
          </View>
        )}
      </View>
    </EditorSheet>
  );
}

export const StickerPanel = (props: SheetProps) => <ElementSheet {...props} offersLatest />;

/**
 * Calls `onSearch` with the keyword when the user submits it, and with an empty string when the user clears the field.
 */
function KeywordSearchBar({ onSearch }: { onSearch: (keyword: string) => void }) {
  const [text, setText] = useState('');

  function submit() {
    const keyword = text.trim();
    if (keyword) onSearch(keyword);
  }

  function clear() {
    setText('');
    onSearch('');
  }

  return (
    <SearchField
      value={text}
      aria-label="搜索贴纸"
      placeholder="请输入关键词"
      style={{ width: Screen.width - 150, height: 32 }}
      onChangeText={setText}
      onSubmitEditing={submit}
      onClear={clear}
    />
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, marginBottom: coveredBelow(rise) },
  pages: { flex: 1 },
  waiting: { marginTop: 50 },
  results: { ...StyleSheet.absoluteFill, backgroundColor: Theme.backgroundLight },
});
