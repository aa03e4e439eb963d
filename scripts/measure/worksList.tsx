/** A list as the feed has it: works in two columns, each with its photo, title and author. */
import '@/platform/system';

import { AppRegistry, View } from 'react-native';

import { Text } from '@/kit/Text';
import { ScaledPicture } from '@/platform/ScaledPicture';
import { AppEventBus } from '@/services/events';
import { RefreshableView } from '@/widgets/RefreshableView';
import { UserAvatar } from '@/widgets/UserAvatar';

// Imports are evaluated before this line, so the imported modules can use this global only later,
// for example while rendering. It has to be set before `showWorks` runs.
globalThis.EventEmitter = new AppEventBus();

const width = 187;

function WorksList({ photos, count }: { photos: string[]; count: number }) {
  const works = Array.from({ length: count }, (_, id) => {
    // The heights vary from 180 to 299, so the two columns don't line up, but they are the same in
    // each run. For example, id 4 gives 180 + 148 % 120 = 208, and its item is 288 high. The
    // heights repeat after 120 works.
    const photoHeight = 180 + ((id * 37) % 120);
    return { id, photo: photos[id % photos.length], photoHeight, height: photoHeight + 80 };
  });
  return (
    <RefreshableView
      data={works}
      enableGrid
      numColumns={2}
      renderItem={({ item: { id, photo, photoHeight, height } }) => (
        <View style={{ width, height }}>
          <ScaledPicture
            source={{ uri: photo }}
            resizeMode="cover"
            pixels={{ width, height: photoHeight }}
            style={{ width, height: photoHeight, borderRadius: 8 }}
          />
          <Text>{`${id} 行到水穷处，坐看云起时`}</Text>
          <View style={{ flexDirection: 'row' }}>
            <UserAvatar user={{ avatar: photos[id % photos.length] }} width={24} />
            <Text>王维</Text>
          </View>
        </View>
      )}
    />
  );
}

/**
 * The root element has to be in the document before `runApplication` renders into it.
 * `initialProps` become the props of `WorksList`. `photos` needs at least one entry, as the works
 * take them in rotation.
 */
export function showWorks(initialProps: { photos: string[]; count: number }) {
  const rootTag = document.createElement('div');
  rootTag.id = 'root';
  document.body.append(rootTag);
  AppRegistry.registerComponent('WorksList', () => WorksList as React.ComponentType);
  AppRegistry.runApplication('WorksList', { rootTag, initialProps });
}
