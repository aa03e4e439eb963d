import { NavigationContext } from '@react-navigation/native';
import { useContext, useImperativeHandle, useRef, useState } from 'react';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Tools } from '@/services/Tools';

import { useCountdown } from '../useCountdown';
import { AuthFormStyles } from './AuthFormStyles';
import { type FieldHandle, FormField, type FormFieldProps } from './FormField';
import { digitsOf } from './mobileNumber';
import { formToast } from './notices';
import { requestCode } from './requestCode';
import { useSend } from './useSend';

interface Props extends Omit<FormFieldProps, 'placeholder' | 'control'> {
  /** The endpoint that sends the SMS code. */
  url: string;
  /** The mobile number as the form shows it, with spaces. */
  mobile: string;
  /** The purpose of the SMS code. Only set for endpoints that need this parameter. */
  purpose?: 'change-mobile';
  /** The number of seconds until another code can be requested, if one was sent before the field appeared. */
  wait?: number;
  /**
   * Called after a code was sent, unless the user has already gone on to another screen. If the response contained
   * `timeCheck`, the field already shows a countdown of that many seconds.
   */
  onSent: (timeCheck?: number) => void;
}

/**
 * A text field for an SMS code, with a button that requests the code. The form can be submitted during this request,
 * because the SMS may arrive before the response.
 */
export function CodeField({ ref, url, mobile, purpose, wait = 0, onSent, ...props }: Props) {
  const screen = useContext(NavigationContext);
  const field = useRef<FieldHandle>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const { send, isSending } = useSend(field);
  const [left, startCountdown] = useCountdown(wait);
  const number = digitsOf(mobile);
  /**
   * The mobile number to which the countdown applies. If the user corrects the number, a code can be requested
   * immediately.
   */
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
    // On phones a tap on the button leaves the focus in the field for the number.
    field.current?.focus();
    send(async () => {
      try {
        const answer = await requestCode(url, number, purpose);
        if (!answer) return;
        waitFor(answer.timeCheck);
        if (screen?.isFocused() ?? true) onSent(answer.timeCheck);
        field.current?.focusIfIdle();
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
      // Selects the previous code when the field gets the focus, so that typing replaces a wrong code.
      selectTextOnFocus
      {...props}
      ref={field}
      placeholder="输入验证码"
      control={
        <Touchable style={AuthFormStyles.verifyButton} aria-disabled={isWaiting || isSending} onPress={sendVerify}>
          <Text withoutScale style={AuthFormStyles.verifyText}>
            {isSending ? '正在发送' : isWaiting ? `${left}秒` : isAgain ? '重新获取' : '获取验证码'}
          </Text>
        </Touchable>
      }
    />
  );
}
