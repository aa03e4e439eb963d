import { alerts } from './alerts';
import type { Payments } from './contracts';
import { nativeLog } from './nativeLog';

const names = { wechat: '微信支付', alipay: '支付宝' };

/**
 * The payment kits of other companies can't be had here, and no money moves: the user sees what would be
 * paid with, and chooses how it is to end.
 */
export const payments: Payments = {
  pay(kit, order) {
    nativeLog.record('payments', kit, order);
    return new Promise((resolve, reject) => {
      alerts.show(`这里还没有接入${names[kit]}`, '不会扣款。请选择要试的结果：', [
        { text: '支付成功', onPress: resolve },
        { text: '支付失败', onPress: () => reject(new Error('The payment failed')) },
        { text: '取消', onPress: () => reject(new Error('The user cancelled')) },
      ]);
    });
  },
};
