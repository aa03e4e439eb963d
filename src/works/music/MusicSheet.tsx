import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Icons } from '@/kit/Icons';
import { RisingPanel } from '@/kit/RisingPanel';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { MusicItem } from './MusicItem';

/** A sheet with the music of a work. The viewer can add it to the favourites or use it for a new work. */
function MusicSheet({ music }: { music: Media }) {
  const [shown, setShown] = useState(music);
  function use() {
    Siblings.destroy();
    new Navigator().push('worksPublishImages', { music: shown });
  }
  return (
    <View style={styles.layer}>
      <RisingPanel isOpen style={styles.panel}>
        <Touchable aria-label="关闭" style={styles.close} onPress={() => Siblings.destroy()}>
          <Icons.Ionicons name="md-close" size={22} color={Colors.grey} />
        </Touchable>
        <MusicItem item={shown} mode="detail" onChange={setShown} />
        <Touchable style={styles.button} onPress={use}>
          <Text style={styles.buttonText}>立即使用</Text>
        </Touchable>
      </RisingPanel>
    </View>
  );
}

export const showMusic = (music: Media) => Siblings.show(<MusicSheet music={music} />);

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end' },
  panel: {
    paddingBottom: 24,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
    backgroundColor: Theme.backgroundLight,
  },
  close: { alignSelf: 'flex-end', width: 44, height: 40, alignItems: 'center', justifyContent: 'center' },
  button: {
    height: 44,
    marginTop: 6,
    marginHorizontal: 15,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 16, fontWeight: 'bold', color: Theme.editor.button.fontColor },
});
