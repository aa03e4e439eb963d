import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';

import { CardTouchable } from './CardTouchable';

interface Props {
  item: WorksRecord;
  /** The index of the picture that the button belongs to. Undefined if there is one button for the whole work. */
  index?: number;
  /**
   * "item": the button is in the corner of a picture on a card. "works-image": the button is on a page of the picture
   * viewer.
   */
  from?: 'item' | 'works-image';
}

export function hasTemplate({ templates, images }: WorksRecord, index?: number): boolean {
  if (Array.isArray(templates)) return index !== undefined && templates.includes(index);
  return Number(templates) > 0 && images?.length === 1;
}

/** Shows the service's error message if the service has rejected the request, and a general message otherwise. */
const tellFailure = ({ result, message }: { result?: string; message?: string }) =>
  Tools.toast((result !== undefined && message) || '获取模板失败了，请重试');

/**
 * The button 制作同款, which opens the editor with the template of a picture. Pictures without a template have no button.
 */
export function MakeSameButton({ item, index, from }: Props) {
  const isBusy = useRef(false);
  const [isLoading, setLoading] = useState(false);
  if (!hasTemplate(item, index)) return null;

  async function open() {
    if (isBusy.current) return;
    const navigator = new Navigator();
    if (!User.isLogin) return navigator.push('preLogin');
    isBusy.current = true;
    if (await isAllowed(Permissions.requestPhotos())) {
      Tools.UMeng.Event('UseTemplate');
      setLoading(true);
      await import('./sameTemplate')
        .then(({ openTemplate }) => openTemplate(navigator, item, index))
        .catch(tellFailure);
      setLoading(false);
    }
    isBusy.current = false;
  }

  const place = { item: styles.inCorner, 'works-image': styles.onPage, elsewhere: styles.elsewhere }[
    from ?? 'elsewhere'
  ];
  return (
    <CardTouchable style={[styles.button, place]} onPress={() => void open()}>
      {isLoading ? (
        <ActivityIndicator size="small" color={Colors.grey} />
      ) : (
        <Text maxScale={1.2} style={styles.text}>
          制作同款
        </Text>
      )}
    </CardTouchable>
  );
}

const styles = StyleSheet.create({
  button: {
    minWidth: 74,
    height: 26,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.greyishBrown,
  },
  text: { fontSize: 13, color: Colors.orangeyYellow },
  inCorner: { position: 'absolute', right: 0, bottom: 0, borderTopLeftRadius: 6 },
  onPage: { marginRight: 15, marginTop: -10, borderRadius: 6 },
  elsewhere: { marginBottom: 10, borderRadius: 6 },
});
