import { RemarkTitles } from '@/comments/RemarkTitles';
import { useWorks } from '@/models/useRecords';

interface Props {
  worksId: number;
  /** The selected list: 0 for comments, 1 for likes. */
  segment: number;
  onChoose: (segment: number) => void;
}

/** The titles of the two lists below a work, with the numbers of comments and likes. */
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
