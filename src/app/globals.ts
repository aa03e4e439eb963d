/**
 * Creates the global objects, which need no import (see `globals.d.ts`). `AppRoot` imports this file before any
 * component.
 */
import { feedName, readEarly } from '@/feed/list/keptPages';
import { hot } from '@/feed/recommend/categories';
import { User as UserModel } from '@/models/User';
import { IMClient as ChatClient } from '@/services/chat/IMClient';
import { AppEventBus } from '@/services/events';
import { Fonts } from '@/services/Fonts';
import { Post } from '@/services/Post';

globalThis.post = Post.post;
globalThis.upload = Post.upload;
globalThis.uploadMultiple = Post.uploadMultiple;
globalThis.User = new UserModel();
globalThis.IMClient = new ChatClient();
globalThis.EventEmitter = new AppEventBus();
EventEmitter.setMaxListeners(50);
User.checkLogin().catch(() => undefined);
void readEarly(feedName(hot.name));

globalThis.fontScale = 1;
globalThis.shareTempFiles = [];
Fonts.getFontScale();
