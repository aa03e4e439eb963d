/*
 * The script of a page that simulates signing in at another company. The user allows or refuses that the app learns the
 * account, and the page sends the result to the app.
 */
const query = new URLSearchParams(location.search);
const company = query.get('company');
const state = query.get('state');
const name = { wechat: '微信', qq: 'QQ', weibo: '微博', apple: 'Apple' }[company];
const form = document.querySelector('form');
const status = document.querySelector('[role=status]');

document.querySelector('h1').textContent = `${name}登录`;
document.querySelector('.short span').textContent = name;
form.username.value = localStorage.getItem(`${company}-name`) ?? `${name}用户`;

/** Returns the secret that identifies the user's account at this company. It is stored in the browser. */
function account() {
  const key = `${company}-account`;
  if (!localStorage.getItem(key)) {
    localStorage.setItem(key, Array.from(crypto.getRandomValues(new Uint32Array(6)), (part) => part.toString(16).padStart(8, '0')).join(''));
  }
  return localStorage.getItem(key);
}

/** Some browsers only open the app's URL when the user taps a link, so the page also shows one. */
function goBack(address) {
  location.href = address;
  status.replaceChildren(Object.assign(document.createElement('a'), { href: address, textContent: '返回Quillet' }));
}

function tell(answer) {
  const told = { ...answer, state };
  // Phone apps open this page in the device's browser. The result is returned with a URL that only the app can open.
  if (query.get('back') === 'quillet://signed-in') goBack(`quillet://signed-in?${new URLSearchParams(told)}`);
  else if (parent !== window) parent.postMessage(told, location.origin);
}

form.addEventListener('submit', async (event) => {
  event.preventDefault();
  form.inert = true;
  const username = form.username.value.trim();
  localStorage.setItem(`${company}-name`, username);
  try {
    const reply = await fetch(`/other-companies/${company}/agree?${new URLSearchParams({ account: account(), username })}`, { method: 'POST' });
    if (!reply.ok) throw new Error('The service has refused the request');
    tell(await reply.json());
  } catch {
    form.inert = false;
    status.textContent = '没有成功，请重试。';
  }
});

form.addEventListener('click', ({ target }) => {
  if (target.value === 'refused' || target.value === 'failed') tell({ error: target.value });
  if (target.value !== 'other') return;
  localStorage.removeItem(`${company}-account`);
  form.username.value = '';
  form.username.focus();
  status.textContent = '已换成新的试用账号。';
});

form.hidden = false;
