import type { CustomItemComponentProps } from 'virtua';

/** Lays a row out as a view does: in a plain element of the browser a bare text would lose its height and its margins. */
export const RowBox = ({ ref, style, children }: CustomItemComponentProps) => (
  <div ref={ref} style={{ ...style, display: 'flex', flexDirection: 'column' }}>
    {children}
  </div>
);
