/**
 * The paths of all endpoints. They are the app's own endpoint table, with every company server replaced by this
 * service.
 */
import { makeBases } from '@/api/endpoint';
import { makeEndpoints } from '@/api/endpoints';

export const api = makeEndpoints(makeBases({ api: '', events: '', member: '', media: '' }));
