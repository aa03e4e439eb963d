import { wait } from '@/platform/promises';
import type { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';

/** The scanner slides away meanwhile; until then no other screen opens. */
const LEAVING = 400;

/** Opens the page of the person on whose name card a code stands. */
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
