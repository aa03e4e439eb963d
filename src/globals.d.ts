/**
 * The objects that every screen and service reaches without an import. `app/globals.ts` makes them,
 * in this order, before any component exists. They are also what keeps the import graph free of
 * rings: a module that is imported by its own imports reaches the other one here.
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
  /** How the discover feed lists its works; unset until a choice was stored. */
  var discoverListType: string | undefined;
  /** True in the pro edition. */
  var isAppPro: boolean | undefined;
  var SplashShowing: boolean | undefined;
  var privacyAccepted: boolean | undefined;
  /** Tags for works that take part in an event; the event's page sets them. */
  var defaultWorksPublishTags: string | undefined;
  /** The messaging screen in front: "chat", "messagesIndex" or "". */
  var currentFocusComponent: string | undefined;
}
