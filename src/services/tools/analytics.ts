import { nativeTools } from '@/platform/nativeTools';
import { system } from '@/platform/system';

const isIOS = system.os === 'ios';

/** Sends usage statistics to the analytics SDK. Page views are only recorded on iOS. */
export const UMeng = {
  ProfileLogin(id: string, provider: string): void {
    nativeTools.UMengProfileLogin?.(id, provider);
  },
  Event(name: string, params?: unknown): void {
    nativeTools.UMengEvent?.(name, isIOS ? { params: params ?? name } : (params ?? name));
  },
  BeginLogPageView(page: string): void {
    if (isIOS) nativeTools.UMengBeginLogPageView?.(page);
  },
  EndLogPageView(page: string): void {
    if (isIOS) nativeTools.UMengEndLogPageView?.(page);
  },
};
