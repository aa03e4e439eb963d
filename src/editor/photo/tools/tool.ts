import type { ComponentType } from 'react';
import type { ImageSourcePropType, ImageStyle, StyleProp, TextStyle, ViewStyle } from 'react-native';

import type { Navigator } from '@/services/navigation/Navigator';

import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';

/** The props of every tool. */
export interface ToolProps {
  navigator: Navigator;
  /** The document of the visible page. */
  page: PhotoDocument;
  /** Returns the canvas of the visible page, through which tools change it. */
  canvas: () => CanvasEditor;
}

export interface SheetProps extends ToolProps {
  isOpen: boolean;
  /** Called when the sheet closes, also by its own close button. */
  onHide: () => void;
}

export interface ToolButtonProps extends ToolProps {
  icon: ImageSourcePropType;
  containerStyle?: StyleProp<ViewStyle>;
  itemStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** A tool of the photo editor. It either has an immediate effect (`use`), opens a sheet, or provides its own button. */
export interface Tool {
  title: string;
  icon: ImageSourcePropType;
  /** The tool has no button in the toolbar. Other components open it with `bench.openTool(title)`. */
  isUnlisted?: boolean;
  /** The icon has its own colours and isn't tinted. */
  hasOwnColors?: boolean;
  use?: (given: ToolProps) => void;
  /** A sheet that slides up from behind the toolbar. */
  Sheet?: ComponentType<SheetProps>;
  Button?: ComponentType<ToolButtonProps>;
}
