import type { CustomItemComponentProps } from 'virtua';

/**
 * The element in which browsers render each row. It has the same layout as a React Native `View`. In a plain `div`,
 * text would lose its height and margins.
 */
export const RowBox = ({ ref, style, children }: CustomItemComponentProps) => (
  <div ref={ref} style={{ ...style, display: 'flex', flexDirection: 'column' }}>
    {children}
  </div>
);
