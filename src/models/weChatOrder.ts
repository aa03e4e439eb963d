import type { WeChatPayParams } from '@/api/payments';
import type { WeChatOrder } from '@/platform/contracts';

/** What the server signed, as WeChat's kit takes it. */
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
