/*
 * Ties art text records to their renderer, without a `fit`.
 */
import type { Kind } from '../../component';
import { ArtTextComponent } from './ArtTextComponent';
import type { ArtTextRecord } from './record';

export const artText: Kind<ArtTextRecord> = { Component: ArtTextComponent };
