/*
 * The script of the simulated payment page. Sends the outcome that the user has chosen to the service, and then to the
 * app that has opened this page.
 */
const form = document.querySelector('form');
const status = document.querySelector('[role=status]');
const tell = (payment) => parent !== window && parent.postMessage({ payment }, location.origin);

/** Some browsers only open the app's URL when the user taps a link, so the page also shows one. */
function goBack(address) {
  location.href = address;
  status.replaceChildren(Object.assign(document.createElement('a'), { href: address, textContent: '已完成，返回Quillet' }));
}

async function choose(choice) {
  form.inert = true;
  // From now on the payment may have gone through even if the response is lost.
  tell('chosen');
  try {
    const reply = await fetch(`/cashier/${form.dataset.sign}/${choice}`, { method: 'POST' });
    if (reply.status === 409) {
      status.textContent = '订单已经关闭，没有扣款。';
      return;
    }
    const { tells } = await reply.json();
    status.textContent = '已完成，请回到Quillet。';
    tell(tells);
    // Phone apps open this page in the device's browser, so the result is returned with a URL that opens the app.
    const wayBack = 'quillet://paid';
    if (new URLSearchParams(location.search).get('back') === wayBack) goBack(`${wayBack}?payment=${tells}`);
  } catch {
    form.inert = false;
    status.textContent = '没有成功，请重试。';
  }
}

// The page has no form if the order can't be paid.
if (form) {
  form.addEventListener('click', ({ target }) => {
    const button = target.closest('button');
    if (button) void choose(button.value);
  });
  form.hidden = false;
}
