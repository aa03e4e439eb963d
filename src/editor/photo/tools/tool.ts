import type { ComponentType } from 'react';
import type { ImageSourcePropType, ImageStyle, StyleProp, TextStyle, ViewStyle } from 'react-native';

import type { Navigator } from '@/services/navigation/Navigator';

import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument } from '../document/types';

/** What every tool works with. */
export interface ToolProps {
  navigator: Navigator;
  /** The document of the page on show. */
  page: PhotoDocument;
  /** Changes that page. */
  canvas: () => CanvasEditor;
}

export interface SheetProps extends ToolProps {
  isOpen: boolean;
  /** The sheet closes, also by its own button. */
  onHide: () => void;
}

export interface ToolButtonProps extends ToolProps {
  icon: ImageSourcePropType;
  containerStyle?: StyleProp<ViewStyle>;
  itemStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** It either does something at once (`use`) or opens a sheet, or it has a button of its own that does all. */
export interface Tool {
  title: string;
  icon: ImageSourcePropType;
  /** Has no place among the tools: others open it by its title, `bench.openTool(title)`. */
  isUnlisted?: boolean;
  /** The icon is never tinted. */
  hasOwnColors?: boolean;
  use?: (given: ToolProps) => void;
  /** Slides up from behind the tools. */
  Sheet?: ComponentType<SheetProps>;
  Button?: ComponentType<ToolButtonProps>;
}
