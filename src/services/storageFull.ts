import { toast } from './tools/feedback';

const fullStorage = '存储空间不足，请清理后重试';

/** What a failure to keep something tells the user: where there is no room, another file or try is no help. */
export const reasonOf = (failure: any, usual?: string): string | undefined =>
  failure?.name === 'QuotaExceededError' || /ENOSPC|no space left/i.test(failure?.message) ? fullStorage : usual;

export const toastUnkept = (failure: unknown, usual: string) => toast(reasonOf(failure, usual)!);
