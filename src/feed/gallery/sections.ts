/** The sections of the gallery: how each loads its pictures, and which screens it opens. */
import { ask } from '@/models/ask';
import { Works } from '@/models/Works';
import { copyOf } from '@/platform/pictureCopies';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';

export interface GalleryPicture {
  thumb: string;
  width: number;
  height: number;
  open(navigator: Navigator): void;
}

export interface GallerySection {
  title: string;
  load(): Promise<GalleryPicture[]>;
  openAll(navigator: Navigator): void;
}

const most = 10;

/**
 * Returns a gallery section with works that have all of the given tags. The service assigns these tags, not the author.
 */
function worksOf(title: string, ...names: string[]): GallerySection {
  const tags = `SYSTEMTAG-${names.join(' AND ')}`;
  return {
    title,
    async load() {
      const { works } = await Works.search({ type: 'system', tags });
      return works.slice(0, most).flatMap((item) => {
        const { image, width, height } = item;
        if (!image || !width || !height) return [];
        const open = (navigator: Navigator) => navigator.push('fullScreenWorks', { item, type: 'system', tags });
        return { thumb: copyOf(image, { height: 450 }), width, height, open };
      });
    },
    openAll: (navigator) => navigator.push('worksSearch', { title, tags }),
  };
}

/** Returns a gallery section with photos of the photo library: those with the given tag, or else the newest. */
function photosOf(title: string, tag?: string): GallerySection {
  return {
    title,
    async load() {
      const { photos = [] } = await ask(API.getPhotoLibrary, { tag });
      return photos.slice(0, most).map((image) => {
        const { imageThumb: thumb, width, height } = image;
        return { thumb, width, height, open: (navigator) => navigator.push('photoDetail', { image }) };
      });
    },
    openAll(navigator) {
      if (tag) navigator.push('photoTags', { tags: tag, subject: title, from: 'explore' });
      else navigator.push('photoLibrary', { from: 'explore' });
    },
  };
}

const oldMasters: GallerySection = {
  title: '历代高清文物图片',
  async load() {
    const { data } = await ask(API.artPhotos.search);
    return (data.photo ?? []).slice(0, most).map((item) => {
      const { img_path: image, width, height } = item;
      const thumb = copyOf(image, { width: 200, quality: 90 });
      return { thumb, width, height, open: (navigator) => navigator.push('calligraphyDetail', { item }) };
    });
  },
  openAll: (navigator) => navigator.push('calligraphyIndex'),
};

const wallpapers = (title: string, tag: string) => worksOf(title, '手机壁纸', tag);

export const sections: GallerySection[] = [
  wallpapers('动漫壁纸', '动漫'),
  worksOf('情侣头像', '头像'),
  photosOf('可商用图库'),
  oldMasters,
  photosOf('中国色背景', '中国色'),
  photosOf('传统老海报', '老海报'),
  photosOf('表情包底图', '表情包'),
  worksOf('搞笑动图', '趣图', '搞笑gif图'),
  wallpapers('城市壁纸', '城市'),
  wallpapers('汽车壁纸', '汽车'),
  wallpapers('猫咪壁纸', '猫'),
  wallpapers('汪星人壁纸', '狗'),
  wallpapers('战机壁纸', '战斗机'),
  wallpapers('NBA壁纸', 'nba'),
  wallpapers('手表壁纸', '手表'),
  wallpapers('经典专辑封面', '专辑封面'),
  wallpapers('经典电影海报', '电影海报'),
];
