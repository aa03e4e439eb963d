/** The URLs of all endpoints, with the hosts of this deployment. */
import { makeBases } from '@/api/endpoint';
import { makeEndpoints } from '@/api/endpoints';
import { deployment } from '@/platform/deployment';

export const API = makeEndpoints(
  makeBases({
    api: deployment.get('apiHost'),
    events: deployment.get('eventsHost'),
    member: deployment.get('memberHost'),
    media: deployment.get('mediaHost'),
  }),
);
