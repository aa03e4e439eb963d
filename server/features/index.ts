/** All features of the service. Their tables are created and their sample content is added in this order. */
import type { Feature } from '../contracts';
import { accounts } from './accounts';
import { applications } from './accounts/applications';
import { personalDetails } from './accounts/details';
import { outsideAccounts } from './accounts/outsideAccounts';
import { profiles } from './accounts/profiles';
import { security } from './accounts/security';
import { artGallery } from './artGallery';
import { chat } from './chat';
import { checkIn } from './checkIn';
import { comments } from './comments';
import { compositions } from './compositions';
import { configuration } from './configuration';
import { elements } from './elements';
import { events } from './events';
import { feed } from './feed';
import { feedback } from './feedback';
import { fonts } from './fonts';
import { media } from './media';
import { moods } from './moods';
import { notices } from './notices';
import { ownPictures } from './ownPictures';
import { payments } from './payments';
import { photoLibrary } from './photoLibrary';
import { places } from './places';
import { push } from './push';
import { pushDevices } from './push/devices';
import { reports } from './reports';
import { search } from './search';
import { sentences } from './sentences';
import { talks } from './talks';
import { templates } from './templates';
import { uploads } from './uploads';
import { users } from './users';
import { works } from './works';
import { forwarding } from './works/forwarding';
import { provenance } from './works/provenance';
import { publishing } from './works/publishing';
import { topics } from './works/topics';

export const features: Feature[] = [
  configuration,
  accounts,
  outsideAccounts,
  profiles,
  personalDetails,
  applications,
  security,
  feedback,
  users,
  works,
  publishing,
  forwarding,
  provenance,
  comments,
  moods,
  topics,
  feed,
  events,
  talks,
  elements,
  fonts,
  sentences,
  photoLibrary,
  artGallery,
  media,
  templates,
  checkIn,
  places,
  search,
  pushDevices,
  uploads,
  ownPictures,
  compositions,
  push,
  chat,
  notices,
  payments,
  reports,
];
