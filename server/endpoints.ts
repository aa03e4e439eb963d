/** The paths this service answers: the app's endpoints with every server on this one host. */
import { makeBases } from '@/api/endpoint';
import { makeEndpoints } from '@/api/endpoints';

export const api = makeEndpoints(makeBases({ api: '', events: '', member: '', media: '' }));
