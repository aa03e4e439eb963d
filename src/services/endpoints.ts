/** The endpoint tables of this deployment. */
import { deployment } from '@/platform/deployment';
import { makeBases, makeEndpoints, makeExtraEndpoints } from './endpointTable';

const bases = makeBases({
  api: deployment.get('apiHost'),
  events: deployment.get('eventsHost'),
  member: deployment.get('memberHost'),
  media: deployment.get('mediaHost'),
});

export const API = makeEndpoints(bases);
export const ExtraAPI = makeExtraEndpoints(bases);
