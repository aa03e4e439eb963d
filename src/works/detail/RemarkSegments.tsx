import { RemarkTitles } from '@/comments/RemarkTitles';
import { useWorks } from '@/models/useRecords';

interface Props {
  worksId: number;
  /** 0 the comments, 1 the likes. */
  segment: number;
  onChoose: (segment: number) => void;
}

/** How many comments and likes a work has, as the titles of the two lists. */
export function RemarkSegments({ worksId, ...view }: Props) {
  const works = useWorks(worksId);
  return (
    <RemarkTitles
      {...view}
      counts={[
        ['评论', works?.comments?.total],
        ['赞', works?.digg],
      ]}
    />
  );
}
