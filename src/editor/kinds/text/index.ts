import type { Kind } from '../../component';
import type { TextRecord } from './record';
import { TextComponent } from './TextComponent';

export const text: Kind<TextRecord> = { Component: TextComponent };
