import { ActivityIndicator, View } from 'react-native';

import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

interface Props {
  height?: number;
  /** Further pages may come. */
  isOpen: boolean;
  isLoading: boolean;
}

export function ListFooter({ height, isOpen, isLoading }: Props) {
  return (
    <View style={{ width: isOpen ? Screen.width : undefined, height: height ?? (isOpen ? 30 : 0), alignItems: 'center' }}>
      {isOpen && isLoading && <ActivityIndicator size="small" color={Colors.grey} />}
    </View>
  );
}
