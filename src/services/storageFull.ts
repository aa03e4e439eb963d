import { ForbiddenStorage, RefusedFile } from '@/platform/failures';

import { toast } from './tools/feedback';

const fullStorage = '存储空间不足，请清理后重试';
const forbiddenStorage = '浏览器禁止保存数据，请在设置里允许Cookie';

/**
 * Matches the error messages of a full disk. iPhones translate the message but always include the code 640. If
 * Android's database can't even be opened, the message is only "Database Error".
 */
const isFull = /ENOSPC|no space left|out of space|disk is full|NSCocoaErrorDomain Code=640|^Database Error$/i;

/**
 * Returns what to tell the user when something couldn't be stored, if another attempt wouldn't help: the disk is full,
 * storage is forbidden or the file was refused.
 */
export function whyUnkept(failure: any): string | undefined {
  if (failure instanceof RefusedFile) return failure.message;
  if (failure instanceof ForbiddenStorage) return forbiddenStorage;
  return failure?.name === 'QuotaExceededError' || isFull.test(failure?.message) ? fullStorage : undefined;
}

export const toastUnkept = (failure: unknown, usual: string) => toast(whyUnkept(failure) ?? usual);
