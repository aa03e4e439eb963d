/** The rows between the works on the first page of a feed, such as banners and topics. */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { monthInChina } from '../../chinaTime';
import type { Viewer } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql } from '../../database';
import { latestComments } from '../comments/records';
import { currentEvent } from '../events/records';
import { hasUnreadMoods } from '../moods/records';
import { currentTalk } from '../talks/records';
import { andNotBlocked, showWorks } from '../works/records';

const feedPictures = '/feed/';

interface Slide {
  image: string;
  subject: string;
  type: string;
  url: string;
  params?: string;
  /** The file name of the header picture on the screen that the banner opens. */
  header?: string;
  /** The months in which the banner is shown, from 1 to 12. By default it is always shown. */
  months?: number[];
}

// prettier-ignore
const banners: Slide[] = [
  { image: 'banner-wallet.png', subject: '我的钱包', type: 'app-page', url: 'walletIndex', params: JSON.stringify({ requireLogin: true }) },
  { image: 'banner-picks.png', subject: '每周精选', type: 'app-page', url: 'worksFeatures' },
  { image: 'banner-templates.png', subject: '换一种样子', type: 'app-page', url: 'templateList', params: JSON.stringify({ startFromTemplate: true }) },
  {
    image: 'banner-new-year.png', subject: '新年头像', type: 'template', url: '新年头像', header: 'new-year-header@3x.png',
    months: [12, 1, 2],
  },
  { image: 'banner-ranking.png', subject: '点赞榜', type: 'app-page', url: 'userRank' },
  {
    image: 'banner-verse.png', subject: '一日一诗', type: 'app-page', url: 'worksSearch',
    params: JSON.stringify({ tags: '#一日一诗#', mode: 'search' }),
  },
];

const moodWall = { image: 'banner-moods.png', subject: '心情墙', type: 'app-page', url: 'moodWallIndex' };

/** Banners for the current event and for this week's picture of 一图一句. */
const running = (viewer: Viewer) => {
  const event = currentEvent(viewer);
  const talk = currentTalk(viewer);
  return [
    { image: 'banner-events.png', subject: event.name, type: 'works-topics', url: `${event.id}` },
    {
      image: 'banner-talks.png',
      subject: talk.title,
      type: 'app-page',
      url: 'vellumoraDetail',
      params: JSON.stringify({ item: { id: talk.id } }),
    },
  ];
};

/** Returns the rows above the recommended works. Rows that aren't works have a `type` and a negative id. */
export function topRows(viewer: Viewer) {
  const {
    service: { db, now },
    address,
  } = viewer;
  const topics = sql<{ id: number; name: string }>(
    db,
    'SELECT id, name FROM tags WHERE isHot = 1 AND works > 0 ORDER BY works DESC, id LIMIT 4',
  );
  const eventTags = topics.all().map(({ id, name }) => ({ id, name, display_name: name }));
  // The banner of the mood wall comes first for users whose own moods have new likes or comments.
  const current = hasUnreadMoods(viewer) ? [moodWall, ...running(viewer)] : [...running(viewer), moodWall];
  const month = monthInChina(now());
  const isShown = ({ months }: Slide) => !months || months.includes(month);
  const slides = [...current, ...banners].filter(isShown).map(({ header, months: _, ...banner }: Slide) => ({
    ...banner,
    image: address(feedPictures + banner.image),
    ...(header && { image1: address(feedPictures + header), image2: address(feedPictures + header) }),
  }));
  return [
    { id: -1, type: 'banner', banners: slides },
    ...(eventTags.length > 0 ? [{ id: -2, type: 'event-tags', eventTags }] : []),
  ];
}

/** Returns a featured work of the current event, presented as a post about the event. */
export function eventRow(viewer: Viewer) {
  const { name, tag } = currentEvent(viewer);
  const picked = sql<{ id: number }>(
    viewer.service.db,
    `SELECT w.id FROM tags CROSS JOIN worksTags AS t ON t.tagId = tags.id CROSS JOIN works AS w ON w.id = t.worksId
     WHERE tags.name = @tag AND w.isPublic = 1 AND w.featured = 1 AND w.userId <> @viewer ${andNotBlocked(viewer)}
     ORDER BY t.worksId DESC LIMIT 1`,
  ).get({ tag, viewer: viewer.userId });
  const [works] = picked ? showWorks(viewer, [picked.id]) : [];
  if (!works?.user) return undefined;
  const user = { ...works.user, subject: `${name} · 本期入选`, introduction: `${works.user.username}的作品` };
  return { ...works, type: 'event', user, latestComments: latestComments(viewer, [works.id], 5).get(works.id) };
}

/** Returns large cover cards, which the app inserts at the positions `show_location` in the feed. */
export function listCovers({ address }: Viewer) {
  const photo = address('/samples/photos/lotus.jpg');
  const small = smallerCopy(photo, 600);
  const sections = ['国风', '日签', '电影', '手账', '晨昏'];
  const topics = ['一日一诗', '春日来信', '城市漫游', '晚安好梦'];
  const drawn = (image: string) => ({
    cover_image: address(`${feedPictures}banner-${image}.png`),
    cover_image_w: 760,
    cover_image_h: 240,
    cover_image_s: address(`${feedPictures}cover-${image}.png`),
    cover_image_s_w: 561,
    cover_image_s_h: 750,
  });
  return [
    {
      id: 1,
      show_location: 6,
      type: 'works-features' as const,
      title: '每周精选',
      ...drawn('picks'),
    },
    {
      id: 5,
      show_location: 10,
      type: 'templates' as const,
      title: '今天用哪个模板',
      cover_image: address(`${feedPictures}banner-templates.png`),
      cover_image_w: 760,
      cover_image_h: 240,
      cover_image_s: smallerCopy(address('/samples/photos/paper-gold.jpg'), 600),
      cover_image_s_w: 600,
      cover_image_s_h: 800,
      tags: sections.map((section) => ({ tag_type: 'templates', title: section, tags: section })),
    },
    {
      id: 2,
      show_location: 13,
      type: 'works' as const,
      title: '大家正在写',
      cover_image: photo,
      cover_image_w: 1080,
      cover_image_h: 600,
      cover_image_s: small,
      cover_image_s_w: 600,
      cover_image_s_h: 800,
      tags: topics.map((topic) => ({ tag_type: 'works', title: topic, tags: topic })),
    },
    {
      id: 3,
      show_location: 16,
      type: 'app-page' as const,
      title: '一图一句',
      open_url: 'vellumoraIndex',
      ...drawn('talks'),
    },
    {
      id: 4,
      show_location: 19,
      type: 'app-page' as const,
      title: '话题活动',
      open_url: 'eventTopicsIndex',
      ...drawn('events'),
    },
    {
      id: 6,
      show_location: 22,
      type: 'app-page' as const,
      title: '今日心情',
      open_url: 'moodWallStatistics',
      ...drawn('moods'),
    },
  ];
}

/**
 * Returns an announcement that the app shows to each user once. It is read from `promotion.json` in the data folder.
 */
export function readPromotion({ service: { dataFolder } }: Viewer): object | undefined {
  const file = join(dataFolder, 'promotion.json');
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : undefined;
}
