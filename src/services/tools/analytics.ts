import { nativeTools } from '@/platform/nativeTools';
import { system } from '@/platform/system';

const isIOS = system.os === 'ios';

/** Counts what people do in the app. Page times are kept on iOS alone. */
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
