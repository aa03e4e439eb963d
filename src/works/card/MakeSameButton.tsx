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
  /** The picture that the button belongs to; absent where one button stands for the whole work. */
  index?: number;
  /** Where it stands: in the corner of a card's picture, on a picture page, or anywhere else. */
  from?: 'item' | 'works-image';
}

export function hasTemplate({ templates, images }: WorksRecord, index?: number): boolean {
  if (Array.isArray(templates)) return index !== undefined && templates.includes(index);
  return Number(templates) > 0 && images?.length === 1;
}

/** In the service's words when it has refused. */
const tellFailure = ({ result, message }: { result?: string; message?: string }) =>
  Tools.toast((result !== undefined && message) || '获取模板失败了，请重试');

/** Opens the editor on the template that a picture was made with. Pictures without one have no button. */
export function MakeSameButton({ item, index, from }: Props) {
  const isBusy = useRef(false);
  const [isLoading, setLoading] = useState(false);
  if (!hasTemplate(item, index)) return null;

  async function open() {
    if (isBusy.current) return;
    if (!User.isLogin) {
      new Navigator().push('preLogin');
      return;
    }
    isBusy.current = true;
    if (await isAllowed(Permissions.requestPhotos())) {
      Tools.UMeng.Event('UseTemplate');
      setLoading(true);
      await import('./sameTemplate').then(({ openTemplate }) => openTemplate(item, index)).catch(tellFailure);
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
