import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import type { Category } from '@/api/feed';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { alerts } from '@/platform/alerts';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { SortableGrid } from '@/widgets/sortable/SortableGrid';

import { feedCategories, hot, useCategories, withoutRepeats } from './recommend/categories';

declare module '@/services/navigation/routes' {
  interface Routes {
    customWorksCategory: NoParams;
  }
}

const fewest = 3;
const most = 20;

/** Whether the user can move and remove a category. Preset categories and 热门 have fixed positions. */
const isFree = ({ id, name }: Category) => id > 0 && name !== hot.name;

/** The page where users choose and sort the categories of their home feed. */
export default function CustomWorksCategory() {
  const { own, choice = [] } = useCategories();
  const mine = own.filter(isFree);
  /** Categories that were removed on this page. They are listed first among the categories to add. */
  const [removed, setRemoved] = useState<Category[]>([]);
  const others = withoutRepeats([...removed, ...choice.filter(isFree)]).filter(
    ({ id }) => !mine.some((category) => category.id === id),
  );
  const [isEditing, setEditing] = useState(false);
  const [isDragging, setDragging] = useState(false);
  const page = useRef<ScrollView>(null);

  function add(category: Category) {
    if (mine.length >= most) Tools.alert(`您最多可设置${most}个分类`);
    else feedCategories.choose([category, ...mine]);
  }
  function remove(category: Category) {
    if (mine.length <= fewest) {
      Tools.alert(`最少保留${fewest}个分类`);
      return;
    }
    const take = () => {
      setRemoved([category, ...removed]);
      feedCategories.choose(mine.filter(({ id }) => id !== category.id));
    };
    alerts.show('删除确认', '您确信要删除该分类吗？', [{ text: '取消' }, { text: '确定', onPress: take }]);
  }
  function toggleEditing() {
    setEditing(!isEditing);
    if (!isEditing) page.current?.scrollTo({ y: 0 });
  }
  return (
    <BasePage navItems={{ title: { text: '设置分类' } }}>
      <ScrollView ref={page} style={styles.page} contentContainerStyle={styles.content} scrollEnabled={!isDragging}>
        <View style={styles.header}>
          <Text style={styles.title}>我的分类</Text>
          <Touchable hitSlop={10} onPress={toggleEditing}>
            <Text style={styles.edit}>{isEditing ? '完成' : '编辑'}</Text>
          </Touchable>
        </View>
        <SortableGrid
          items={mine}
          keyOf={({ id }) => String(id)}
          columns={columns}
          side={width}
          height={height}
          onDragStart={() => setDragging(true)}
          onDragRelease={(sorted) => {
            setDragging(false);
            feedCategories.choose(sorted);
          }}
          renderItem={(category) => (
            <>
              <Cell name={category.display_name} />
              {isEditing && (
                <Touchable
                  style={styles.remove}
                  aria-label={`删除${category.display_name}`}
                  onPress={() => remove(category)}
                >
                  <Icons.Ionicons name="md-close" size={13} color="#fff" />
                </Touchable>
              )}
            </>
          )}
        />
        <Tip />
        {others.length > 0 && (
          <>
            <Text style={[styles.title, styles.second]}>推荐分类</Text>
            <View style={styles.others}>
              {others.map((category) => (
                <Touchable
                  key={category.id}
                  style={styles.other}
                  onPress={() => add(category)}
                  onLongPress={() => setEditing(true)}
                >
                  <Cell name={category.display_name} isNew />
                </Touchable>
              ))}
            </View>
          </>
        )}
      </ScrollView>
    </BasePage>
  );
}

function Cell({ name, isNew }: { name: string; isNew?: boolean }) {
  return (
    <View style={[styles.cell, isNew && styles.new]}>
      {isNew && <Icons.Ionicons name="md-add" size={15} color={Colors.grey} />}
      <Text style={styles.name} numberOfLines={1}>
        {name}
      </Text>
    </View>
  );
}

/** Explains how to sort categories. Visible for the first three seconds. */
function Tip() {
  const [isSeen, setSeen] = useState(true);
  useEffect(() => {
    const end = setTimeout(() => setSeen(false), 3000);
    return () => clearTimeout(end);
  }, []);
  if (!isSeen) return null;
  return (
    <View style={styles.tip} pointerEvents="none">
      <Text style={styles.tipText}>按住分类可以拖动调整顺序</Text>
      <View style={styles.arrow} />
    </View>
  );
}

const columns = 3;
const width = Math.floor((Screen.width - 20) / columns);
const height = 50;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  content: { padding: 10, paddingBottom: 40 },
  header: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 5, paddingVertical: 12 },
  title: { fontSize: 15, fontWeight: 'bold', color: Theme.common.fontColor },
  edit: { fontSize: 15, color: Colors.goldenYellow },
  second: { marginTop: 24, marginBottom: 12, marginLeft: 5 },
  cell: {
    flexDirection: 'row',
    height: 40,
    margin: 5,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    borderWidth: 1,
    borderColor: Theme.common.borderColor,
    backgroundColor: '#2b2d30',
  },
  new: { backgroundColor: Theme.background },
  name: { marginHorizontal: 3, fontSize: 13, color: Theme.common.fontColor },
  remove: {
    position: 'absolute',
    top: -2,
    right: -2,
    width: 18,
    height: 18,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.darkGrey,
  },
  others: { flexDirection: 'row', flexWrap: 'wrap' },
  other: { width },
  tip: { position: 'absolute', top: 20, left: 90, alignItems: 'center' },
  tipText: {
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 12,
    color: '#fff',
    backgroundColor: '#5c5e63',
  },
  arrow: { width: 8, height: 8, marginTop: -4, transform: [{ rotate: '45deg' }], backgroundColor: '#5c5e63' },
});
