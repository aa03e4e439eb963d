import { deepFreeze } from '../plainRecords';
import type { TemplateBody } from '../records';

/** The template that a bare picture starts from. It is shared: an editor works on a copy. */
export const template0: TemplateBody = deepFreeze({ name: 'template0', type: 'default-template' });
