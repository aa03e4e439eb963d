import { useRef, useState } from 'react';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Tools } from '@/services/Tools';

import { useCountdown } from '../useCountdown';
import { AuthFormStyles } from './AuthFormStyles';
import { FormField, type FormFieldProps } from './FormField';
import { digitsOf } from './mobileNumber';
import { formToast, tellFailure } from './notices';
import { requestCode } from './requestCode';

interface Props extends Omit<FormFieldProps, 'placeholder' | 'control'> {
  /** Sends the codes. */
  url: string;
  /** As shown, with its blanks. */
  mobile: string;
  /** A code has just been sent: seconds until the next one may be asked for. */
  wait?: number;
}

/** Takes the code of an SMS, and has one sent. */
export function CodeField({ url, mobile, wait = 0, ...field }: Props) {
  const [left, startCountdown] = useCountdown(wait);
  const [hasSent, setSent] = useState(wait > 0);
  const isSending = useRef(false);

  async function sendVerify() {
    if (left > 0 || isSending.current) return;
    if (!Tools.isMobileValid(digitsOf(mobile))) return formToast('请输入正确的手机号码');
    isSending.current = true;
    try {
      const answer = await requestCode(url, digitsOf(mobile));
      if (!answer) return;
      setSent(true);
      startCountdown(answer.timeCheck ?? 0);
      formToast('手机验证码已发送');
    } catch (failure: any) {
      if (failure?.timeCheck) startCountdown(failure.timeCheck);
      tellFailure(failure);
    } finally {
      isSending.current = false;
    }
  }

  return (
    <FormField
      keyboardType="number-pad"
      autoComplete="one-time-code"
      // A wrong code is typed over.
      selectTextOnFocus
      {...field}
      placeholder="输入验证码"
      control={
        <Touchable style={AuthFormStyles.verifyButton} aria-disabled={left > 0} onPress={sendVerify}>
          <Text withoutScale style={AuthFormStyles.verifyText}>
            {left > 0 ? `${left}秒` : hasSent ? '重新获取' : '获取验证码'}
          </Text>
        </Touchable>
      }
    />
  );
}
