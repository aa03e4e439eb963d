/** Serves the browser app with its settings, and the web pages and pictures that come with the service. */
import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';

import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';

import { deploymentSettings } from '@/services/deploymentSettings';

import type { Service } from './contracts';
import { smallerCopy } from './copies';
import { galleryFolder } from './features/artGallery';
import { supportUser } from './features/feedback';
import { cardLetters } from './nameCards';
import { servePictures } from './pictures';
import { isOnThisMachine, originOf } from './requests';
import { listPhotos, samplesFolder } from './samples/pictures';

const root = join(__dirname, '..');

/** The screens of the app that web pages and notices can open. */
// prettier-ignore
const pageRoutes = [
  'worksDetail', 'userIndex', 'search', 'worksFeatures', 'userRank', 'recommendUsers', 'photoLibrary', 'calligraphyIndex',
  'feedback', 'userSettings', 'messages', 'webview', 'templateList', 'templateTag', 'moodWallIndex', 'moodWallStatistics',
  'walletIndex', 'donateList',
];

/**
 * The address book that browsers show in place of a phone's contacts: some sample people under nicknames, and somebody
 * without an account.
 */
function contactsOf({ settings: { testMobile } }: Service) {
  const known = ['小苏', '老顾', '青禾姐', '江江'].map((name, index) => ({
    name,
    mobiles: [`+86 ${Number(testMobile) + 2 + index}`],
  }));
  return [...known, { name: '物业前台', mobiles: ['0571-88886666'] }];
}

/**
 * Returns the settings with which an app connects to this service. `origin` is the URL under which the app reaches it.
 */
export function appSettings(origin: string, service: Service): Record<string, string> {
  const known: Record<string, string | undefined> = {
    apiHost: origin,
    eventsHost: origin,
    memberHost: origin,
    mediaHost: origin,
    siteHost: `${origin}/pages`,
    worksSite: origin,
    supportUserId: String(supportUser(service)),
    contactEmail: 'hello@quillet.example',
    companyName: 'Quillet 工作室',
    ownPageHosts: new URL(origin).host,
    allowedPageRoutes: pageRoutes.join(','),
    photoEditorPage: `${origin}/pages/photo-editor`,
    shopHost: `${origin}/pages/shop.html`,
    shopOrders: `${origin}/pages/shop-orders.html`,
    aesKey: service.settings.aesKey,
    signingConstant: service.settings.signingConstant,
    chatHost: origin,
    defaultUserAvatar: `${origin}/pages/user-default-avatar.png`,
    browserContacts: JSON.stringify(contactsOf(service)),
    imageHost: `${origin}/images`,
    nameCardDigits: cardLetters.digits,
    nameCardFillers: cardLetters.fillers,
    starIcons: `${origin}/stars`,
    moodWallResources: `${origin}/moods`,
    polaroidPhoto: `${origin}/samples/photos/lotus.jpg`,
    newYearPage: `${origin}/pages/new-year-avatar.html`,
    newYearThumbnail: smallerCopy(`${origin}/samples/templates/177.jpg`, 200),
    newYearInvitation: `${origin}/feed/new-year-invitation@3x.png`,
    shareThumbnail: `${origin}/pages/share-thumbnail.png`,
    wantsVideoStills: 'true',
    watermark: `${origin}/pages/watermark.png`,
    storePage: `${origin}/pages/store.html`,
    templateDeveloper: service.settings.templateDeveloper?.toString(),
  };
  return Object.fromEntries(deploymentSettings.flatMap(({ name }) => (known[name] ? [[name, known[name]]] : [])));
}

export async function serveSite(app: FastifyInstance, service: Service) {
  const dist = process.env.QUILLET_APP ?? join(root, 'dist');
  const copies = join(service.dataFolder, 'copies');
  servePictures(app, { prefix: '/uploads/', folder: join(service.dataFolder, 'uploads'), copies, fixed: true });
  servePictures(app, { prefix: '/gallery/', folder: galleryFolder, copies, fixed: false });
  servePictures(app, { prefix: '/samples/', folder: samplesFolder, copies, fixed: false });
  // Earlier versions had some photos of the album in the library, and vice versa. Works and drafts still contain their
  // old URLs.
  const redirect = (file: string, from: string, to: string) =>
    app.get(`/samples/${from}/${file}`, ({ url }, reply) =>
      reply.header('Access-Control-Allow-Origin', '*').redirect(url.replace(`/${from}/`, `/${to}/`)),
    );
  const library = listPhotos().map(({ file }) => file);
  for (const file of library) redirect(file, 'album', 'photos');
  for (const file of readdirSync(join(samplesFolder, 'album')))
    if (file.endsWith('.jpg') && !library.includes(file)) redirect(file, 'photos', 'album');

  app.get('/settings.js', (request, reply) => {
    // The settings include the encryption keys, without which nobody can use the API, so only browsers on this computer
    // get them. Phone apps contain the keys in their build.
    if (!isOnThisMachine(request.raw))
      return reply.code(403).send('Quillet only opens in browsers on the computer that runs it.\n');
    return reply
      .type('text/javascript')
      .headers({ 'Cache-Control': 'no-store', 'Cross-Origin-Resource-Policy': 'same-site' })
      .send(`window.__QUILLET_SETTINGS__ = ${JSON.stringify(appSettings(originOf(request), service))};\n`);
  });

  // Shared works link to the app at "/", which only opens in browsers on this computer. Other devices are redirected to
  // a page with the week's best works.
  app.addHook('onRequest', async (request, reply) => {
    if (request.url === '/' && !isOnThisMachine(request.raw)) return reply.redirect('/features');
  });

  app.get('/images/resources/calligraphy/:name', (request, reply) =>
    reply.redirect(`/gallery/banners/${encodeURIComponent((request.params as { name: string }).name)}`),
  );
  app.get('/images/resources/versions/index.html', (_request, reply) => reply.redirect('/pages/introduction.html'));
  app.get('/ql_app/help/', (_request, reply) => reply.redirect('/pages/help.html'));
  app.get('/web/events/', (_request, reply) => reply.redirect('/pages/event-rules.html'));

  // Registers `reply.sendFile` without a route. Its callers set their own headers.
  await app.register(fastifyStatic, { serve: false });
  for (const name of ['feed', 'images', 'moods', 'pages', 'stars']) {
    await app.register(fastifyStatic, {
      root: join(root, 'assets/service', name),
      prefix: `/${name}/`,
      decorateReply: false,
    });
  }
  // Shared templates refer to the pictures of the app's built-in components at this URL.
  await app.register(fastifyStatic, {
    root: [join(root, 'assets/elements'), join(root, 'assets/service/elements')],
    prefix: '/images/app/elements/',
    decorateReply: false,
  });
  await app.register(fastifyStatic, {
    root: [dist, join(dist, 'leads')],
    decorateReply: false,
    // The build creates a compressed copy of each script and font.
    preCompressed: true,
    // Files in `app` have a hash in their names and can be cached forever. The browser must check for a new version of
    // all other files, such as the page itself.
    setHeaders: (reply, path) => {
      const isFixed = path.startsWith(join(dist, 'app'));
      reply.header('Cache-Control', isFixed ? 'public, max-age=31536000, immutable' : 'no-cache');
      reply.header('Vary', 'Accept-Encoding');
    },
    cacheControl: false,
  });
  if (!existsSync(join(dist, 'index.html'))) {
    app.get('/', (_request, reply) => reply.code(503).send('The browser app has not been built. Run npm start.\n'));
  }
}
