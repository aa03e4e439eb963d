import { useEffect, useState } from 'react';
import { type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import { type HistoryPosition, TemplateData } from '@/templates/TemplateData';
import redo from '~assets/images/pe_toolbar_redo.png';
import undo from '~assets/images/pe_toolbar_undo.png';

const unchanged: HistoryPosition = { histories: 1, currentIndex: 1 };

/** Undo and redo for the page on show. */
export function UndoRedoBar() {
  const [{ histories, currentIndex }, setPosition] = useState(
    () => TemplateData.getTemplateHistoryItem(globalThis.templateSelectIndex ?? 0) ?? unchanged,
  );

  useEffect(() => {
    function update(position: HistoryPosition, page: number) {
      if (page === globalThis.templateSelectIndex) setPosition(position);
    }
    EventEmitter.addListener('pe-update-template-history', update);
    return () => EventEmitter.removeListener('pe-update-template-history', update);
  }, []);

  return (
    <View style={styles.bar}>
      <HistoryButton
        label="撤销"
        picture={undo}
        possible={currentIndex !== 1}
        onPress={() => EventEmitter.emit('pe-template-undo')}
      />
      <HistoryButton
        label="重做"
        picture={redo}
        possible={currentIndex < histories}
        onPress={() => EventEmitter.emit('pe-template-redo')}
      />
    </View>
  );
}

interface ButtonProps {
  label: string;
  picture: ImageSourcePropType;
  possible: boolean;
  onPress: () => void;
}

function HistoryButton({ label, picture, possible, onPress }: ButtonProps) {
  return (
    <Touchable aria-label={label} style={styles.button} onPress={onPress}>
      <TintedImage source={picture} tintColor={possible ? '#fff' : '#5f5f5f'} style={styles.picture} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  button: { width: 40, height: 42, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 18, height: 18 },
});
