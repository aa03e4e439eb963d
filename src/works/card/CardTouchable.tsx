import { Touchable, type TouchableProps } from '@/kit/Touchable';

/** A tap target of a card. A message input on the same screen drops its keyboard. */
export function CardTouchable({ onPress, ...props }: TouchableProps) {
  const press = () => {
    EventEmitter.emit('hide-keyboard');
    onPress?.();
  };
  return <Touchable {...props} onPress={press} />;
}
