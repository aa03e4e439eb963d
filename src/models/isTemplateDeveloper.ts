import { deployment } from '@/platform/deployment';

/** Whether the signed-in person makes the templates. The service checks it again. */
export const isTemplateDeveloper = () => User.isLogin && String(User.user_id) === deployment.get('templateDeveloper');
