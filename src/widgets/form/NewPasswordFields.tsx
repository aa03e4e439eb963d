/*
 * Shows two linked password fields and checks what was typed into them. The parent owns both
 * values and gets them back as a pair on each change; it can pass the same pair to the check,
 * which returns a message or null.
 */
import { type Ref, useRef } from 'react';

import { type FieldHandle, FormField } from './FormField';

/** A new password and its confirmation, as the user has typed them. */
export interface NewPassword {
  txtPassword: string;
  txtConfirmPassword: string;
}

interface Props extends NewPassword {
  ref?: Ref<FieldHandle>;
  placeholders: [first: string, second: string];
  onChange: (typed: NewPassword) => void;
  onSubmit: () => void;
}

export function NewPasswordFields({ ref, txtPassword, txtConfirmPassword, placeholders, onChange, onSubmit }: Props) {
  // Links the fields: "next" on the keyboard moves from the first to this one, where "done" calls
  // `onSubmit`.
  const confirmation = useRef<FieldHandle>(null);
  const [first, second] = placeholders;
  return (
    <>
      <FormField
        ref={ref}
        isSecret
        autoComplete="new-password"
        placeholder={first}
        value={txtPassword}
        onChangeText={(text) => onChange({ txtPassword: text, txtConfirmPassword })}
        next={confirmation}
      />
      <FormField
        ref={confirmation}
        isSecret
        autoComplete="new-password"
        placeholder={second}
        value={txtConfirmPassword}
        onChangeText={(text) => onChange({ txtPassword, txtConfirmPassword: text })}
        onSubmit={onSubmit}
      />
    </>
  );
}

/** Returns the error message for an invalid new password, or null if the password is valid. */
export function faultOfNewPassword({ txtPassword, txtConfirmPassword }: NewPassword): string | null {
  // Spaces at the ends don't count, so " abc123 " has 6 characters and matches "abc123". The
  // caller gets only the message, not the trimmed password.
  const password = txtPassword.trim();
  if (!password) return '请输入密码';
  if (password.length < 6 || password.length > 24) return '密码请设置6-24位的英文字母和数字';
  return txtConfirmPassword.trim() === password ? null : '两次输入的密码不一致';
}
