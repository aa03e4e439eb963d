import { BasePage } from '@/kit/BasePage';
import type { WorksRecord } from '@/models/records';

import { LikesList, useLikes } from './LikesList';

interface Props {
  item: WorksRecord;
  _parent?: object;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksLikes: Props;
  }
}

/** Who likes a work, alone. */
export default function WorksLikes({ item }: Props) {
  return (
    <BasePage navItems={{ title: { text: '点赞' } }}>
      <LikesList likes={useLikes(item.id)} />
    </BasePage>
  );
}
