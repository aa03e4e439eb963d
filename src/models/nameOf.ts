import type { UserRecord } from '@/api/people';

/** The name under which words stand: servers keep those of people who have closed their accounts. */
export const nameOf = (person?: Pick<UserRecord, 'username'>): string => person?.username ?? '已注销用户';
