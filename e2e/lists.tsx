/** A long list and a pager with another one inside, each on an otherwise empty page. */
import '@/platform/system';

import { type ReactNode, useEffect, useState } from 'react';
import { AppRegistry, View } from 'react-native';

import { Text } from '@/kit/Text';
import { AppEventBus } from '@/services/events';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

globalThis.EventEmitter = new AppEventBus();

/** What has happened since a test looked last. */
export const log: string[] = [];
/** The rows that the list reports as visible. */
export const seen = new Set<number>();
export const handles: { list?: RefreshableViewHandle | null; pager?: PagerHandle | null } = {};

const rowsPerPage = 500;
let answers = 0;

/** Answers come when this does; a test that looks at the time before holds them back. */
export const server = { isReady: Promise.resolve(), release() {} };

export function holdAnswers() {
  server.isReady = new Promise((resolve) => (server.release = resolve));
}

/** Two pages of rows. Answers are numbered, so that old rows can be told from new ones. */
async function fetchPage(page: number) {
  log.push(`page ${page}`);
  await new Promise((resolve) => setTimeout(resolve, 300));
  await server.isReady;
  const answer = ++answers;
  return Array.from({ length: page > 2 ? 0 : rowsPerPage }, (_, place) => {
    const id = (page - 1) * rowsPerPage + place;
    return { id, answer, height: 60 + ((id * 37) % 90) };
  });
}

function List({ columns }: { columns: number }) {
  const { props } = usePagedList(fetchPage);
  return (
    <RefreshableView
      {...props}
      ref={(handle) => void (handles.list = handle)}
      enableGrid
      numColumns={columns}
      onViewableItemsChanged={({ changed }) => {
        for (const { item, isViewable } of changed) seen[isViewable ? 'add' : 'delete'](item.id);
      }}
      renderItem={({ item }) => (
        <View style={{ width: 390 / columns - 3, height: item.height }}>
          <Text>{`${item.id} #${item.answer}`}</Text>
        </View>
      )}
    />
  );
}

/** Rows that were asked for without a page to come after them. */
function LateRows() {
  const [data, setData] = useState<{ id: number }[]>([]);
  useEffect(() => {
    setTimeout(() => setData([{ id: 0 }, { id: 1 }]), 100);
  }, []);
  return (
    <RefreshableView data={data} renderItem={({ item }) => <Text style={{ height: 600 }}>{`${item.id} #1`}</Text>} />
  );
}

function Page({ name, children }: { name: string; children?: ReactNode }) {
  useEffect(() => {
    log.push(`+${name}`);
    return () => void log.push(`-${name}`);
  }, [name]);
  return (
    <View style={{ height: 200 }}>
      <Text>{name}</Text>
      {children}
    </View>
  );
}

function Pages({ canSwipe }: { canSwipe: boolean }) {
  return (
    <Pager
      ref={(handle) => void (handles.pager = handle)}
      startPage={1}
      canSwipe={canSwipe}
      onPageChange={(page) => log.push(`outer ${page}`)}
    >
      {['甲', '乙', '丙', '丁', '戊'].map((name) => (
        <Page key={name} name={name}>
          {name === '乙' && (
            <Pager style={{ height: 100 }} onPageChange={(page) => log.push(`inner ${page}`)}>
              <Text>一</Text>
              <Text>二</Text>
            </Pager>
          )}
        </Page>
      ))}
    </Pager>
  );
}

const scenes = { List, LateRows, Pages };

export function show<Scene extends keyof typeof scenes>(
  scene: Scene,
  initialProps: Parameters<(typeof scenes)[Scene]>[0],
) {
  document.getElementById('root')?.remove();
  const rootTag = document.createElement('div');
  rootTag.id = 'root';
  document.body.append(rootTag);
  AppRegistry.registerComponent(scene, () => scenes[scene] as React.ComponentType);
  AppRegistry.runApplication(scene, { rootTag, initialProps });
}
