const longest = 20;

/**
 * Returns an error message for a new user name, or null if it is valid. Names with these characters couldn't be
 * mentioned or found.
 */
export function faultOfUsername(username: string): string | null {
  if (!username) return '请输入昵称';
  if (username.length > longest) return `昵称请不要超过${longest}个字`;
  const isFine = username.length >= 2 && !/[@<>/]/.test(username);
  return isFine ? null : `请输入2-${longest}个字符，不包括@<>/等无效字符`;
}
