import { BasePage } from '@/kit/BasePage';

import { WorksFeed } from './list/WorksFeed';

interface Props {
  /** A tag of the service, or `tags` as text: "#月亮#". */
  tag?: { name: string; display_name?: string };
  tags?: string;
  title?: string;
  /** "search" for the tags that people write. */
  mode?: 'search';
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksSearch: Props;
  }
}

/** The works of a tag. */
export default function WorksSearch({ tag, tags = '', title, mode }: Props) {
  const name = tag?.name ?? tags;
  return (
    <BasePage navItems={{ title: { text: title || name } }}>
      <WorksFeed name={name} mode="search" type={mode === 'search' ? 'tags' : 'system'} />
    </BasePage>
  );
}
