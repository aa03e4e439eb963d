import type { UserRecord } from '@/api/people';

/** The user name to display. Servers send content of deleted accounts without a user. */
export const nameOf = (person?: Pick<UserRecord, 'username'>): string => person?.username ?? '已注销用户';
