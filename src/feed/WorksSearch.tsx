import { BasePage } from '@/kit/BasePage';

import { WorksFeed } from './list/WorksFeed';

interface Props {
  /** The tag whose works are shown: either a tag record of the service, or a string such as "#月亮#" in `tags`. */
  tag?: { name: string; display_name?: string };
  tags?: string;
  title?: string;
  /** The kind of tag: "search" for tags that users write themselves. */
  mode?: 'search';
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksSearch: Props;
  }
}

/** The works that have a tag. */
export default function WorksSearch({ tag, tags = '', title, mode }: Props) {
  const name = tag?.name ?? tags;
  return (
    <BasePage navItems={{ title: { text: title || name } }}>
      <WorksFeed name={name} mode="search" type={mode === 'search' ? 'tags' : 'system'} />
    </BasePage>
  );
}
