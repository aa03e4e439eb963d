import { Component } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import type { PictureSize } from '@/platform/contracts';
import { FingerArea } from '@/widgets/zoom/FingerArea';
import type { FingerListener } from '@/widgets/zoom/FingerArea.types';
import type { Point } from '@/widgets/zoom/placement';

import { dragFrame, type Frame, type Hold, holdAt } from './cropFrame';

interface Props {
  /** The size of the rotated picture, in pixels. */
  picture: PictureSize;
  /** The scale at which the picture is displayed: points per pixel. */
  scale: number;
  frame: Frame;
  /** The fixed ratio of width to height; undefined if the user can choose any. */
  aspect?: number;
  onChange: (frame: Frame) => void;
}

/**
 * The touchable margin around the picture, in points, so that the user can also drag a crop frame at the picture's
 * edge.
 */
export const CROP_MARGIN = 24;
/** The distance from an edge of the crop frame at which a touch still drags that edge, in points. */
const REACH = 28;

/** The crop frame over a picture. The user moves it by its middle and resizes it by its edges and corners. */
export class CropArea extends Component<Props> implements FingerListener {
  private hold: Hold = { x: 0, y: 0 };
  /**
   * The crop frame when the drag started. The frame is always calculated from there, so that a finger that has moved
   * beyond the picture's edge doesn't lose the frame on its way back.
   */
  private start = this.props.frame;
  private moved: Point = { x: 0, y: 0 };

  touch({ x, y }: Point) {
    const { frame, scale } = this.props;
    this.hold = holdAt(frame, { x: (x - CROP_MARGIN) / scale, y: (y - CROP_MARGIN) / scale }, REACH / scale);
    this.start = frame;
    this.moved = { x: 0, y: 0 };
  }

  pan(dx: number, dy: number) {
    const { picture, scale, aspect, onChange } = this.props;
    this.moved = { x: this.moved.x + dx / scale, y: this.moved.y + dy / scale };
    onChange(dragFrame(this.start, this.hold, this.moved, picture, aspect));
  }

  pinch() {}
  release() {}

  override render() {
    const { picture, scale, frame } = this.props;
    const place = {
      left: frame.x * scale,
      top: frame.y * scale,
      width: frame.width * scale,
      height: frame.height * scale,
    };
    return (
      <FingerArea listener={this} style={styles.area}>
        <View style={{ width: picture.width * scale, height: picture.height * scale }}>
          <View style={styles.shade}>
            <View style={[styles.window, place]} />
          </View>
          <View role="img" aria-label="裁剪框" style={[styles.frame, place]}>
            <View style={styles.columns} />
            <View style={styles.rows} />
            {corners.map((corner, index) => (
              <View key={index} style={[styles.corner, corner]} />
            ))}
          </View>
        </View>
      </FingerArea>
    );
  }
}

const THICK = 3;

const corners: ViewStyle[] = [
  { left: -THICK, top: -THICK, borderLeftWidth: THICK, borderTopWidth: THICK },
  { right: -THICK, top: -THICK, borderRightWidth: THICK, borderTopWidth: THICK },
  { left: -THICK, bottom: -THICK, borderLeftWidth: THICK, borderBottomWidth: THICK },
  { right: -THICK, bottom: -THICK, borderRightWidth: THICK, borderBottomWidth: THICK },
];

const line = { position: 'absolute', borderColor: '#ffffff90' } as const;

const styles = StyleSheet.create({
  area: { position: 'absolute', left: -CROP_MARGIN, top: -CROP_MARGIN, padding: CROP_MARGIN },
  /** Darkens the part of the picture that will be cut off. */
  shade: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  window: { position: 'absolute', boxShadow: '0 0 0 2000px rgba(9, 10, 11, 0.65)' },
  frame: { position: 'absolute', borderWidth: 1, borderColor: '#fff' },
  columns: { ...line, top: 0, bottom: 0, left: '33.3%', right: '33.3%', borderLeftWidth: 1, borderRightWidth: 1 },
  rows: { ...line, left: 0, right: 0, top: '33.3%', bottom: '33.3%', borderTopWidth: 1, borderBottomWidth: 1 },
  corner: { position: 'absolute', width: 20, height: 20, borderColor: '#fff' },
});
