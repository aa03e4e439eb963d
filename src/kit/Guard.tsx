import { Component, type ReactNode } from 'react';

interface Props {
  children: ReactNode;
  /** Stands there from then on. `retry` draws the content again. */
  instead?: (retry: () => void) => ReactNode;
  onBreak?: () => void;
}

/** What breaks while it is drawn takes nothing around it with it. */
export class Guard extends Component<Props, { isBroken: boolean }> {
  static getDerivedStateFromError = () => ({ isBroken: true });
  override state = { isBroken: false };

  /** Browsers tell of it as of any error that nobody caught. On phones it is in the log. */
  override componentDidCatch(failure: Error) {
    globalThis.reportError?.(failure);
    this.props.onBreak?.();
  }

  override render() {
    if (!this.state.isBroken) return this.props.children;
    return this.props.instead?.(() => this.setState({ isBroken: false }));
  }
}
