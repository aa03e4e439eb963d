import { useImperativeHandle, useRef, useState } from 'react';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Tools } from '@/services/Tools';

import { useCountdown } from '../useCountdown';
import { AuthFormStyles } from './AuthFormStyles';
import { type FieldHandle, FormField, type FormFieldProps } from './FormField';
import { digitsOf } from './mobileNumber';
import { formToast } from './notices';
import { requestCode } from './requestCode';

interface Props extends Omit<FormFieldProps, 'placeholder' | 'control'> {
  /** Sends the codes. */
  url: string;
  /** As shown, with its blanks. */
  mobile: string;
  /** What the code is for, where the server is told. */
  purpose?: 'change-mobile';
  /** A code has just been sent: seconds until the next one may be asked for. */
  wait?: number;
  /** Runs the request for the screen, which allows one at a time and tells of failures. */
  send: (request: () => Promise<void>) => Promise<void>;
  /** Another code is on its way. With `timeCheck` the field counts down already. */
  onSent: (timeCheck?: number) => void;
}

/** Takes the code of an SMS, and has one sent. */
export function CodeField({ ref, url, mobile, purpose, wait = 0, send, onSent, ...props }: Props) {
  const field = useRef<FieldHandle>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const [left, startCountdown] = useCountdown(wait);
  const number = digitsOf(mobile);
  /** The number that has to wait: whoever has mistyped it needn't, once it is right. */
  const [lastNumber, setLastNumber] = useState(wait > 0 ? number : undefined);
  const isAgain = number === lastNumber;
  const isWaiting = isAgain && left > 0;

  function waitFor(timeCheck?: number) {
    if (!timeCheck) return;
    setLastNumber(number);
    startCountdown(timeCheck);
  }

  function sendVerify() {
    if (isWaiting) return;
    if (!Tools.isMobileValid(number)) return formToast('请输入正确的手机号码');
    send(async () => {
      try {
        const answer = await requestCode(url, number, purpose);
        if (!answer) return;
        waitFor(answer.timeCheck);
        onSent(answer.timeCheck);
        field.current?.focus();
      } catch (failure: any) {
        waitFor(failure?.timeCheck);
        throw failure;
      }
    });
  }

  return (
    <FormField
      keyboardType="number-pad"
      autoComplete="one-time-code"
      // A wrong code is typed over.
      selectTextOnFocus
      {...props}
      ref={field}
      placeholder="输入验证码"
      control={
        <Touchable style={AuthFormStyles.verifyButton} aria-disabled={isWaiting} onPress={sendVerify}>
          <Text withoutScale style={AuthFormStyles.verifyText}>
            {isWaiting ? `${left}秒` : isAgain ? '重新获取' : '获取验证码'}
          </Text>
        </Touchable>
      }
    />
  );
}
