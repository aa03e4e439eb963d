import { Base, type SceneProps } from '@/kit/Base';
import type { NavItems } from '@/kit/navItems';
import type { SelectorOption, SelectorParams, SelectorResult } from '@/models/selector';

import { cancelItem } from './cancelItem';
import { firstResult, SelectorList, withTap } from './SelectorList';

declare module '@/services/navigation/routes' {
  interface Routes {
    selector: SelectorParams;
  }
}

/** Lets the user choose from lists of options, for whatever screen asks. */
export default class Selector extends Base<SelectorParams, { result: SelectorResult }> {
  private isSingle = this.props.options.length === 1;

  override navItems: NavItems = {
    title: { text: this.props.title ?? '请选择' },
    ...(!this.isSingle && { leftItem: cancelItem, rightItem: { text: '完成' } }),
  };

  constructor(props: SelectorParams & SceneProps) {
    super(props, { result: firstResult(props.options) });
  }

  override onRight() {
    this.handOver(this.state.result);
  }

  private handOver(result: SelectorResult) {
    this.props.onSelectOption(result);
    this.navigator.pop();
  }

  private choose = (section: number, option: SelectorOption) => {
    const result = withTap(this.state.result, section, option);
    this.setState({ result });
    if (this.isSingle && result[0]) this.handOver(result);
  };

  override getView() {
    return <SelectorList sections={this.props.options} result={this.state.result} onPress={this.choose} />;
  }
}
