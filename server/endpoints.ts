/** The paths this service answers: the app's endpoint tables with every server on this one host. */
import { makeBases, makeEndpoints, makeExtraEndpoints } from '@/services/endpointTable';

const here = makeBases({ api: '', events: '', member: '', media: '' });

export const api = makeEndpoints(here);
export const extraApi = makeExtraEndpoints(here);
