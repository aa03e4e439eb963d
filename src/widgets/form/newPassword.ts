/** What is wrong with a new password, typed twice; null when it is fine. */
export function faultOfNewPassword(password: string, confirmation: string): string | null {
  if (!password) return '请输入密码';
  if (password.length < 6 || password.length > 24) return '密码请设置6-24位的英文字母和数字';
  return confirmation === password ? null : '两次输入的密码不一致';
}
