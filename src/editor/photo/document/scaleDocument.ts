import { divideLengths } from '../../layout/lengths';
import { kindOf } from '../kinds/kinds';
import type { DocumentComponent, PhotoDocument } from './types';

/** The same picture in other pixels. */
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
  const { style } = component;
  return {
    ...component,
    ...scaled({ position: component.position }),
    style: { ...scaled(style), ...kindOf(component)?.scaledStyle?.(style, factor) },
    containerStyle: scaled(component.containerStyle),
    textStyle: scaled(component.textStyle),
  } as DocumentComponent;
}
