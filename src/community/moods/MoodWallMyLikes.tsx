import { useRef } from 'react';

import { BasePage } from '@/kit/BasePage';
import type { NoParams } from '@/services/navigation/routes';
import { Screen } from '@/theme/Screen';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';

import { SympathyList } from './SympathyList';

declare module '@/services/navigation/routes' {
  interface Routes {
    moodWallMyLikes: NoParams;
  }
}

const titleStyles = { textStyle: { active: { fontSize: 18 } }, lineStyle: { active: { width: 40 } } };

/** Two lists: likes for the user's moods, and moods that the user has liked. */
export default function MoodWallMyLikes() {
  const title = useRef<SegmentTitleHandle>(null);
  const pager = useRef<PagerHandle>(null);
  const titles = (
    <SegmentTitle
      ref={title}
      items={['收到的同感', '我的同感'].map((text) => ({ title: text, ...titleStyles }))}
      itemWidth={120}
      switchSegment={(page) => pager.current?.turnTo(page)}
    />
  );
  return (
    <BasePage navItems={{ title: { component: titles } }} statusBarStyle="default">
      <Pager
        ref={pager}
        style={{ height: Screen.bodyHeight }}
        onPageChange={(page) => title.current?.onSegmentFocus(page)}
      >
        <SympathyList side="got" />
        <SympathyList side="given" />
      </Pager>
    </BasePage>
  );
}
