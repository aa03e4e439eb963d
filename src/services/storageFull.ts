import { ForbiddenStorage, RefusedFile } from '@/platform/failures';

import { toast } from './tools/feedback';

const fullStorage = '存储空间不足，请清理后重试';
const forbiddenStorage = '浏览器禁止保存数据，请在设置里允许Cookie';

/** iPhones say it in their own language, with this number. Android's store says no more than the last when it can't even open. */
const isFull = /ENOSPC|no space left|out of space|disk is full|NSCocoaErrorDomain Code=640|^Database Error$/i;

/** What a failure to keep something tells the user: where there is no room, another file or try is no help. */
export function whyUnkept(failure: any): string | undefined {
  if (failure instanceof RefusedFile) return failure.message;
  if (failure instanceof ForbiddenStorage) return forbiddenStorage;
  return failure?.name === 'QuotaExceededError' || isFull.test(failure?.message) ? fullStorage : undefined;
}

export const toastUnkept = (failure: unknown, usual: string) => toast(whyUnkept(failure) ?? usual);
