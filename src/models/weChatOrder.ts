import type { WeChatPayParams } from '@/api/payments';
import type { WeChatOrder } from '@/platform/contracts';

/** Converts the signed payment parameters from the server to the format of WeChat's SDK. */
export const weChatOrder = ({
  partnerid,
  prepayid,
  noncestr,
  timestamp,
  package: bundle,
  sign,
}: WeChatPayParams): WeChatOrder => ({
  partnerId: partnerid,
  prepayId: prepayid,
  nonceStr: noncestr,
  timeStamp: String(timestamp),
  package: bundle,
  sign,
});
