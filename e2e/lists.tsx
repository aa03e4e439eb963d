/** Pages for tests of long lists and of nested pagers, without the rest of the app. */
import '@/platform/system';

import { type ReactNode, useEffect, useState } from 'react';
import { AppRegistry, View } from 'react-native';

import { Text } from '@/kit/Text';
import { AppEventBus } from '@/services/events';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

globalThis.EventEmitter = new AppEventBus();

/** The events since the last call of `happened` in the tests. */
export const log: string[] = [];
/** The rows that the list reports as visible. */
export const seen = new Set<number>();
export const handles: { list?: RefreshableViewHandle | null; pager?: PagerHandle | null } = {};

const rowsPerPage = 500;
let answers = 0;

/**
 * Responses are delayed until this promise resolves. Tests call `holdAnswers` to check what the list shows before that.
 */
export const server = { isReady: Promise.resolve(), release() {} };

export function holdAnswers() {
  server.isReady = new Promise((resolve) => (server.release = resolve));
}

/**
 * Returns one of two pages of rows. Each response has a number, so that tests can distinguish old rows from new ones.
 */
async function fetchPage(page: number) {
  log.push(`page ${page}`);
  await new Promise((resolve) => setTimeout(resolve, 300));
  await server.isReady;
  const answer = ++answers;
  return Array.from({ length: page > 2 ? 0 : rowsPerPage }, (_, index) => {
    const id = (page - 1) * rowsPerPage + index;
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

/** A list whose rows arrive later, and which has no further pages. */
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
