/**
 * The buttons to like, favour, comment on and share a work, with their counts. Each button re-renders when its work
 * changes.
 */
import { Text } from '@/kit/Text';
import { useWorks } from '@/models/useRecords';
import { Works } from '@/models/Works';
import { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';
import { useSend } from '@/widgets/form/useSend';

import { CountButton, type CountLook } from './CountButton';

interface Props extends CountLook {
  worksId: number;
}

/**
 * Returns a function that runs a change of the work, such as a like, for signed-in users. Only one change runs at a
 * time. The model shows the change immediately and reverts it if the request fails; this function then shows the error.
 */
function useChange(worksId: number) {
  const { send } = useSend();
  return (change: (works: Works) => Promise<void>) => {
    if (!User.isLogin) return new Navigator().push('preLogin');
    const works = Works.getWorksItem(worksId);
    if (works) void send(() => change(works));
  };
}

interface LikeProps extends Props {
  /** Called with true when the viewer likes the work, to start the animation `AnimatedHearts`. */
  onAnimatedLike?: (isShown: boolean) => void;
}

export function LikeButton({ worksId, onAnimatedLike, ...look }: LikeProps) {
  const works = useWorks(worksId);
  const change = useChange(worksId);
  const like = () =>
    change(async (current) => {
      if (!current.isDigg) onAnimatedLike?.(true);
      await current.doLike();
    });
  return <CountButton {...look} label="点赞" count={works?.digg} isActive={works?.isDigg} onPress={like} />;
}

interface FavoriteProps extends Props {
  /** "detach" shows the text 收藏 or 已收藏 beside the button instead of the count. */
  textMode?: 'detach';
}

export function FavoriteButton({ worksId, textMode, ...look }: FavoriteProps) {
  const works = useWorks(worksId);
  const change = useChange(worksId);
  const favor = () =>
    change(async (current) => {
      const { message } = await current.setFavorite(!current.isFavorite);
      if (message) Tools.toast(message);
    });
  const isDetached = textMode === 'detach';
  return (
    <>
      <CountButton
        {...look}
        label="收藏"
        count={works?.favorites}
        isActive={works?.isFavorite}
        text={isDetached ? null : undefined}
        onPress={favor}
      />
      {isDetached && <Text style={look.textStyle}>{works?.isFavorite ? '已收藏' : '收藏'}</Text>}
    </>
  );
}

interface PressProps extends Props {
  onPress?: () => void;
}

export function CommentCountButton({ worksId, ...look }: PressProps) {
  const works = useWorks(worksId);
  return <CountButton {...look} label="评论" count={works?.comments?.total} isActive={works?.isCommented} />;
}

export function ShareCountButton({ worksId, iconOnly, ...look }: PressProps & { iconOnly?: boolean }) {
  const works = useWorks(worksId);
  return <CountButton {...look} label="分享" count={works?.shares} text={iconOnly ? null : undefined} />;
}
