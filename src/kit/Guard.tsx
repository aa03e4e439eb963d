import { Component, type ReactNode } from 'react';

interface Props {
  children: ReactNode;
  /** Rendered in place of the content after it has crashed. `retry` renders the content again. */
  instead?: (retry: () => void) => ReactNode;
  onBreak?: () => void;
}

/** An error boundary: when its content throws while rendering, the views around it stay. */
export class Guard extends Component<Props, { isBroken: boolean }> {
  static getDerivedStateFromError = () => ({ isBroken: true });
  override state = { isBroken: false };

  /** Browsers report the error like any uncaught error. On phones React writes it to the log. */
  override componentDidCatch(failure: Error) {
    globalThis.reportError?.(failure);
    this.props.onBreak?.();
  }

  override render() {
    if (!this.state.isBroken) return this.props.children;
    return this.props.instead?.(() => this.setState({ isBroken: false }));
  }
}
