import { type Ref, useEffect, useState } from 'react';
import { TextInput as PlatformTextInput, type TextInputProps as PlatformTextInputProps } from 'react-native';

import { Screen } from '@/theme/Screen';

export interface TextInputProps extends PlatformTextInputProps {
  ref?: Ref<PlatformTextInput>;
}

/**
 * A text field that takes typing shortly after it appeared, when the screen that holds it has come to
 * rest. `editable` false skips the wait: such a field takes typing at once.
 */
export function TextInput({ editable = true, ...props }: TextInputProps) {
  const [isEditable, setEditable] = useState(!editable);
  useEffect(() => {
    const timer = setTimeout(() => setEditable(true), Screen.isAndroid ? 300 : 200);
    return () => clearTimeout(timer);
  }, []);

  return <PlatformTextInput allowFontScaling={false} {...props} editable={isEditable} />;
}
