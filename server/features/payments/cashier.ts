/**
 * Simulates the payment pages of Alipay and WeChat Pay. The user chooses the outcome of the payment, and no real money
 * is moved. The app opens this page with the payment data of an order, and the page returns the outcome to the app.
 */
import type { FastifyInstance } from 'fastify';

import type { PaymentEnd } from '@/platform/contracts';
import { escapeMarkup as escape } from '@/templates/markup/tree';

import type { Service } from '../../contracts';
import { atOnce, sql } from '../../database';
import { inYuan } from './money';
import { isClosed, type Order, settle, settleArrived } from './orders';

/** The delay in seconds after which a pending payment arrives. */
const way = 10;

interface Choice {
  label: string;
  note?: string;
  /** The outcome that the page returns to the app; "error" simulates a failure of the payment SDK. */
  tells: PaymentEnd | 'error';
  /** Changes the state of the order according to the outcome. */
  does(service: Service, order: Order): void;
}

const become =
  (state: Order['state'], after = 0) =>
  ({ db, now }: Service, { id }: Order) =>
    void sql(db, "UPDATE orders SET state = ?, paidAt = ? WHERE id = ? AND state = 'open'").run(
      state,
      after && now() + after,
      id,
    );
const pay = (service: Service, { id }: Order) => settle(service, id);

const choices: Record<string, Choice> = {
  paid: { label: '支付成功', tells: 'paid', does: pay },
  late: { label: '处理中', note: `钱在${way}秒后到账`, tells: 'pending', does: become('pending', way) },
  unheard: { label: '支付成功，但App没有收到结果', tells: 'error', does: pay },
  unknown: { label: '结果未知', note: '钱一直没有到账', tells: 'pending', does: become('unknown') },
  failed: { label: '支付失败', tells: 'failed', does: become('closed') },
  cancelled: { label: '取消支付', tells: 'cancelled', does: become('closed') },
};

const kits: Record<string, { name: string; ways: string[] }> = {
  alipay: { name: '支付宝', ways: Object.keys(choices) },
  wechat: { name: '微信支付', ways: ['paid', 'failed', 'cancelled'] },
};

const frame = (body: string) => `<!doctype html>
<html lang="zh-CN">
<head>
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <title>收银台</title>
  <link rel="stylesheet" href="/pages/page.css">
</head>
<body class="cashier">
  ${body}
  <script src="/pages/cashier.js"></script>
</body>
</html>
`;

const button = (name: string, { label, note = '' }: Choice) =>
  `<button type="button" value="${name}">${label}${note && `<small>${note}</small>`}</button>`;

function page(kit: (typeof kits)[string], { kind, cents, sign, toUserId }: Order, service: Service) {
  const receiver =
    kind === 'tip' ? `打赏给${(toUserId && service.person(toUserId)?.username) || '作者'}` : '捐赠给Quillet社区';
  return frame(`<h1>${kit.name}</h1>
  <p class="date">${escape(receiver)}</p>
  <p class="amount"><small>¥</small> ${inYuan(cents).toFixed(2)}</p>
  <p class="short">这里还没有接入${kit.name}，不会扣款。请选择这笔支付的结果：</p>
  <form data-sign="${sign}" hidden>${kit.ways.map((name) => button(name, choices[name])).join('\n    ')}</form>
  <p role="status"></p>`);
}

export function serveCashier(app: FastifyInstance, service: Service): void {
  const { db } = service;
  const find = (sign: unknown) => {
    const order = sql<Order>(db, 'SELECT * FROM orders WHERE sign = ?').get(String(sign));
    return order && !isClosed(order, service) ? order : undefined;
  };

  app.get<{ Params: { kit: string }; Querystring: { sign?: string } }>('/cashier/:kit', ({ params, query }, reply) => {
    const order = find(query.sign);
    void reply.type('text/html; charset=utf-8').header('Cache-Control', 'no-store');
    if (order?.state === 'open' && Object.hasOwn(kits, params.kit))
      return reply.send(page(kits[params.kit], order, service));
    return reply.code(404).send(frame('<h1>订单不能支付</h1><p>它不存在，已经付过，或者已经关闭。</p>'));
  });

  app.post<{ Params: { sign: string; choice: string } }>('/cashier/:sign/:choice', ({ params }, reply) => {
    const order = find(params.sign);
    if (!order || !Object.hasOwn(choices, params.choice)) return reply.code(409).send({});
    // The first tap was processed, but its response was lost. "pending" makes the app request the state of the order.
    if (order.state !== 'open') return reply.send({ tells: 'pending' });
    const { tells, does } = choices[params.choice];
    atOnce(db, () => does(service, order));
    return reply.send({ tells });
  });

  const watch = setInterval(() => {
    try {
      atOnce(db, () => settleArrived(service));
    } catch (error) {
      console.error(error);
    }
  }, 1000).unref();
  app.addHook('onClose', async () => clearInterval(watch));
}
