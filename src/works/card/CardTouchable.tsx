import { Touchable, type TouchableProps } from '@/kit/Touchable';

/** A touch target of a work's card. A tap also hides the keyboard of a text field on the same screen. */
export function CardTouchable({ onPress, ...props }: TouchableProps) {
  const press = () => {
    EventEmitter.emit('hide-keyboard');
    onPress?.();
  };
  return <Touchable {...props} onPress={press} />;
}
