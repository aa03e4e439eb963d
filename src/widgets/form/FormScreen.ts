import { Base } from '@/kit/Base';
import type { NavItems } from '@/kit/navItems';

import { tellFailure } from './notices';

/** A screen that asks for something: a bar with nothing but the way back, and one request at a time. */
export class FormScreen<Props = object, State = object> extends Base<Props, State> {
  override navItems: NavItems = {};
  override statusBarStyle = 'default' as const;

  private isBusy = false;

  /** Runs a request, unless one is running, and says why it failed. */
  send = async (request: () => Promise<void>): Promise<void> => {
    if (this.isBusy) return;
    this.isBusy = true;
    this.setLoading();
    try {
      await request();
    } catch (failure) {
      tellFailure(failure);
    } finally {
      this.isBusy = false;
      this.resetLoading();
    }
  };
}
