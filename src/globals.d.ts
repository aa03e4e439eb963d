/**
 * The global objects, which need no import. `app/globals.ts` creates them, in this order, before any component exists.
 * They also prevent circular imports: a module that `User` or `IMClient` imports can use them without importing them in
 * turn.
 */
import type { User as UserModel } from '@/models/User';
import type { IMClient as ChatClient } from '@/services/chat/IMClient';
import type { AppEventBus } from '@/services/events';
import type { Post } from '@/services/Post';

declare global {
  var post: typeof Post.post;
  var upload: typeof Post.upload;
  var uploadMultiple: typeof Post.uploadMultiple;
  var User: UserModel;
  var IMClient: ChatClient;
  var EventEmitter: AppEventBus;
  /** The user's text scale, 0.9 to 1.25. */
  var fontScale: number;
  /** Files made for sharing, deleted when the home tab gains focus. */
  var shareTempFiles: string[];
  /** The layout of the discover feed. Undefined if no layout was ever stored. */
  var discoverListType: string | undefined;
  /** True in the pro edition. */
  var isAppPro: boolean | undefined;
  var SplashShowing: boolean | undefined;
  var privacyAccepted: boolean | undefined;
  /** Tags that a new work gets when it takes part in an event. The event's page sets them. */
  var defaultWorksPublishTags: string | undefined;
  /** The name of the visible messaging screen: "chat" or "messagesIndex", or an empty string. */
  var currentFocusComponent: string | undefined;
}
