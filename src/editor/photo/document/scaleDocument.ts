import { divideLengths } from '../../layout/lengths';
import { kindOf } from '../kinds/kinds';
import type { DocumentComponent, PhotoDocument } from './types';

/** Scales a whole document: the picture looks the same but has more or fewer pixels. */
export function scaleDocument(document: PhotoDocument, factor: number): PhotoDocument {
  const { width, height, originWidth = width, originHeight = height } = document;
  return {
    ...document,
    width: width * factor,
    height: height * factor,
    originWidth: originWidth * factor,
    originHeight: originHeight * factor,
    components: document.components.map((component) => component && scaleComponent(component, factor)),
  };
}

export function scaleComponent(component: DocumentComponent, factor: number): DocumentComponent {
  const scaled = <Value extends object>(record?: Value) => record && (divideLengths(record, 1 / factor) as Value);
  const standing = ({ position, style }: Pick<DocumentComponent, 'position' | 'style'>) => ({
    ...scaled({ position }),
    style: { ...scaled(style), ...kindOf(component)?.scaledStyle?.(style, factor) },
  });
  const { data, containerStyle, textStyle } = component;
  const fitted = component.type === 'art-text' ? component.data.fitted : undefined;
  return {
    ...component,
    ...standing(component),
    ...(containerStyle && { containerStyle: scaled(containerStyle) }),
    ...(textStyle && { textStyle: scaled(textStyle) }),
    // `fitted` contains the font size that the user chose, from which the size for new words is calculated. It has to
    // be scaled with the text.
    ...(fitted && {
      data: { ...data, fitted: { ...standing(fitted), before: { ...fitted.before, ...standing(fitted.before) } } },
    }),
  } as DocumentComponent;
}
