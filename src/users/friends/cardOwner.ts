import { wait } from '@/platform/promises';
import type { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';

/** Milliseconds until the scanner has closed with its animation. No other screen can open before that. */
const LEAVING = 400;

/** Opens the page of the user whose name card contains this QR code text. */
export async function openCardOwner(navigator: Navigator, text: string): Promise<void> {
  if (!text) return;
  const hasLeft = wait(LEAVING);
  try {
    const user = await User.getUserByEncryptId({ encryptId: text });
    await hasLeft;
    navigator.push('userIndex', { _user: user });
  } catch {
    Tools.toast('没有找到该二维码的信息，请重新扫描', { position: 'center' });
  }
}
