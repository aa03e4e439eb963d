import type { ReactNode } from 'react';

import { WorkingOverlay } from '@/kit/WorkingOverlay';

/** A work is on its way. `sent`: how much of its files has gone out, from 0 to 1. */
export const PostingOverlay = ({ sent, children }: { sent: number; children?: ReactNode }) => (
  <WorkingOverlay
    text={sent < 1 ? `正在上传 ${Math.floor(sent * 100)}%` : '正在发布'}
    style={{ backgroundColor: '#00000099' }}
  >
    {children}
  </WorkingOverlay>
);
