/** What is wrong with a new name; null when it is fine. */
export function faultOfUsername(username: string): string | null {
  if (!username) return '请输入昵称';
  return username.length > 12 ? '昵称请不要超过12个字' : null;
}
