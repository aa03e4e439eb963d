import { type ReactNode, useEffect, useState } from 'react';

import { useUserId } from '@/models/useRecords';
import { Siblings } from '@/services/Siblings';

interface Props {
  /** True if everybody may see the content. The overlay then stays open. */
  unless?: boolean;
  children: ReactNode;
}

/** Renders an overlay with private content. It closes when the user signs out, or when another user signs in. */
export function PrivateOverlay({ unless = false, children }: Props) {
  const userId = useUserId();
  const [ownerId] = useState(userId);
  const isOver = !unless && userId !== ownerId;
  useEffect(() => {
    if (isOver) Siblings.destroy();
  }, [isOver]);
  return isOver ? null : children;
}
