import type { Category } from '@/api/feed';
import { BasePage } from '@/kit/BasePage';

import FollowsFeed from './follows/FollowsFeed';
import { WorksFeed } from './list/WorksFeed';

interface Props {
  filter?: 'follows' | 'discover';
  category?: Category;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    discover: Props;
  }
}

/** A single feed of the home tab as a page of its own. */
export default function Discover({ filter, category }: Props) {
  const isFollows = filter === 'follows';
  return (
    <BasePage navItems={{ title: { text: isFollows ? '关注' : (category?.display_name ?? '发现') } }}>
      {isFollows ? <FollowsFeed isFocused /> : <WorksFeed name={category?.name} />}
    </BasePage>
  );
}
