/*
 * Reads a stored flag once after mounting and either reports at once that the help is done or,
 * after a short delay, opens a sequence of tips over the editor. The component itself renders
 * nothing: it hands the tips to `useLayOver` while `isOpen` is true. The tips come from a fixed
 * table, and the layer keeps only the index of the current one. Closing the layer hides it and
 * calls `onDone`, so a parent can wait for that call in both cases.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Image, type ImageSourcePropType, type ImageStyle, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Settings } from '@/services/Settings';
import { Screen } from '@/theme/Screen';
import tap from '~assets/images/works_help_1.png';
import write from '~assets/images/works_help_2.png';
import drag from '~assets/images/works_help_3.png';
import pinch from '~assets/images/works_help_4.png';
import lowerRight from '~assets/images/works_help_5.png';
import upperRight from '~assets/images/works_help_6.png';
import lowerLeft from '~assets/images/works_help_7.png';

import { useLayOver } from '../../workbench/showTips';

/**
 * Under another key, users who have already seen the help would get it again.
 */
const storageKey = 'template-first';

/** The time until the editor has finished sliding in, in milliseconds. */
const startDelay = 500;

/**
 * Shows new users how to use the editor. `onDone` is called when they have closed the help, or immediately if they have
 * seen it before.
 */
export function FirstHelp({ onDone }: { onDone: () => void }) {
  const [isOpen, setOpen] = useState(false);
  // Lets the effect call the latest `onDone` although its dependency list is empty, so a new
  // callback from the parent doesn't start another read.
  const done = useEffectEvent(onDone);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let isHere = true;
    // A failed read counts as seen: the help stays closed and `onDone` is called.
    Settings.getItem(storageKey).then(
      (seen) => {
        // The read can finish after unmounting, when there is no timer yet for the cleanup to
        // clear.
        if (!isHere) return;
        if (seen) return done();
        timer = setTimeout(() => {
          setOpen(true);
          // Stored on opening, not on closing, so help that is left at the second tip doesn't
          // return. If storing fails, the help still shows.
          Settings.setItem(storageKey, 'true').catch(() => undefined);
        }, startDelay);
      },
      () => isHere && done(),
    );
    return () => {
      isHere = false;
      clearTimeout(timer);
    };
  }, []);

  function close() {
    setOpen(false);
    onDone();
  }
  useLayOver(isOpen, <HelpTips onClose={close} />, close);
  return null;
}

interface Tip {
  picture: ImageSourcePropType;
  size: { width: number; height: number };
  /** The corner of the screen that the picture points to. Without it, the tip is in the centre. */
  corner?: ImageStyle;
  /**
   * Each line is also its React key, so the lines of one tip must differ.
   */
  lines: string[];
}

const foot = Screen.isIPhoneX ? 100 : 85;
const picture = { width: 200, height: 150 };
const arrow = { width: 130, height: 200 };

/**
 * Shown in this order. The last entry gets the buttons for closing and starting again.
 */
const tips: Tip[] = [
  { picture: tap, size: picture, lines: ['单击文字或组件可以设置', '字体、颜色、大小等'] },
  { picture: write, size: picture, lines: ['双击文字可以编辑内容', '长按文字或组件可以删除'] },
  { picture: drag, size: picture, lines: ['可以拖拽移动文字或组件的位置'] },
  { picture: pinch, size: { width: 300, height: 200 }, lines: ['双指手势可以缩放图片', '双击图片可以更换图片'] },
  {
    picture: lowerLeft,
    size: arrow,
    corner: { left: 10, bottom: foot },
    lines: ['点击“图片”按钮，可以更换图片', '还有超强的专业图片编辑功能'],
  },
  {
    picture: lowerRight,
    size: arrow,
    corner: { right: 10, bottom: foot },
    lines: ['点击“组件”，可以添加二维码、', 'LOGO和各种丰富的个性贴纸'],
  },
  {
    picture: upperRight,
    size: { width: 100, height: 170 },
    corner: { right: 10, top: Screen.navBarHeight },
    lines: ['编辑完毕点击右上角“完成”', '可以保存到本地相册里'],
  },
];

function HelpTips({ onClose }: { onClose: () => void }) {
  const [step, setStep] = useState(0);
  // `step` stays within the table, because the button that raises it is missing on the last tip:
  // with seven tips, it ends at 6.
  const { picture: source, size, corner, lines } = tips[step];

  const button = (label: string, onPress: () => void) => (
    <Touchable style={styles.button} onPress={onPress}>
      <Text maxScale={1} style={styles.text}>
        {label}
      </Text>
    </Touchable>
  );
  return (
    <View style={styles.layer}>
      <Image source={source} resizeMode="contain" style={[size, corner && [styles.pointer, corner]]} />
      {lines.map((line) => (
        <Text key={line} maxScale={1} style={styles.text}>
          {line}
        </Text>
      ))}
      {step < tips.length - 1 ? (
        button('下一个', () => setStep(step + 1))
      ) : (
        <>
          {button('朕知道了', onClose)}
          {button('再看一遍', () => setStep(0))}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: '#000000b0',
  },
  pointer: { position: 'absolute' },
  text: { fontSize: 19, lineHeight: 28, color: '#fff' },
  button: {
    minWidth: 110,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 12,
    borderWidth: 1,
    borderColor: '#fff',
    borderRadius: 20,
  },
});
