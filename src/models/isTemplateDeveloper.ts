import { deployment } from '@/platform/deployment';

/** Whether the signed-in user develops the templates. The service checks this, too. */
export const isTemplateDeveloper = () => User.isLogin && String(User.user_id) === deployment.get('templateDeveloper');
