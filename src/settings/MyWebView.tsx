import { Base, type SceneProps } from '@/kit/Base';
import type { NavItems } from '@/kit/navItems';
import { WebPage } from '@/platform/WebPage';

interface Props extends SceneProps {
  url: string;
  /** The page's own title when absent. */
  title?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    webview: Props;
  }
}

/** Shows a page of the web inside the app. */
export default class MyWebView extends Base<Props> {
  override navItems: NavItems = { title: { text: this.props.title } };

  private onTitle = (text: string) => {
    if (this.props.title !== undefined) return;
    this.navItems = { title: { text } };
    this.setState({ idx: this.state.idx + 1 });
  };

  override getView() {
    return <WebPage uri={this.props.url} onTitle={this.onTitle} />;
  }
}
