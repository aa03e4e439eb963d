import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { BusyOverlay } from '@/kit/BusyOverlay';
import type { NavItems } from '@/kit/navItems';
import { Touchable } from '@/kit/Touchable';
import { TypingScroll } from '@/kit/TypingScroll';
import { keyboard } from '@/platform/keyboard';
import { Theme } from '@/theme/Theme';

import type { PublishForm } from './usePublishForm';

interface Props {
  form: PublishForm;
  navItems?: NavItems;
  /** Whether the author is dragging a picture. The page doesn't scroll meanwhile. */
  isDragging: boolean;
  /** The progress, which is shown while the work is being uploaded. */
  progress?: ReactNode;
  children: ReactNode;
}

function progressText(sent?: number): string {
  if (sent === undefined) return '正在保存';
  return sent < 1 ? `正在上传 ${Math.floor(sent * 100)}%` : '正在发布';
}

/** The page with the form for a work. While the work is being uploaded, an overlay covers the form. */
export function PublishPage({ form: { close, isPosting, sent }, navItems, isDragging, progress, children }: Props) {
  return (
    <BasePage statusBarStyle="default" navItems={{ onPop: close, ...navItems }} isLoading={isPosting}>
      <View style={styles.page}>
        <TypingScroll scrollEnabled={!isDragging} contentContainerStyle={styles.form}>
          <Touchable accessible={false} onPress={keyboard.dismiss}>
            {children}
          </Touchable>
        </TypingScroll>
        {isPosting && (
          <BusyOverlay text={progressText(sent)} style={styles.cover}>
            {progress}
          </BusyOverlay>
        )}
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  form: { paddingTop: 10, paddingBottom: 50 },
  cover: { backgroundColor: '#00000099' },
});
