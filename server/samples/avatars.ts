/** Draws the avatars of the sample people. */
import sharp from 'sharp';

export interface Look {
  /** The colours at the top and the bottom of the background gradient. */
  ground: [string, string];
  skin: string;
  hair: string;
  clothes: string;
  style: 'bob' | 'long' | 'bun' | 'short' | 'parted' | 'curly';
  glasses?: true;
}

/** The paths of each hairstyle: the hair behind the head, and the hair over the forehead. */
const hairstyles: Record<Look['style'], { back: string; front: string }> = {
  bob: {
    back: '<path d="M104 190c0-66 42-106 96-106s96 40 96 106v66c0 18-14 26-30 26H134c-16 0-30-8-30-26z"/>',
    front: '<path d="M122 196c-6-62 30-98 78-98s84 36 78 98c-14-10-22-26-24-44-26 16-86 18-112 2-2 18-8 32-20 42z"/>',
  },
  long: {
    back: '<path d="M102 190c0-70 42-108 98-108s98 38 98 108c0 60 8 110 22 150H80c14-40 22-90 22-150z"/>',
    front: '<path d="M122 206c-10-66 26-108 78-108s88 42 78 108c-8-46-34-68-66-82-28 18-78 34-90 82z"/>',
  },
  bun: {
    back: '<circle cx="200" cy="70" r="36"/><path d="M112 196c-4-70 36-110 88-110s92 40 88 110z"/>',
    front: '<path d="M122 190c-4-58 30-92 78-92s82 34 78 92c-16-34-40-54-78-54s-62 20-78 54z"/>',
  },
  short: {
    back: '<path d="M116 190c-6-64 32-104 84-104s90 40 84 104z"/>',
    front:
      '<path d="M120 196c-10-60 24-104 82-104 60 0 88 42 78 104-6-20-10-32-14-46-40 8-90 6-122-10-10 16-18 30-24 56z"/>',
  },
  parted: {
    back: '<path d="M116 190c-6-66 32-106 84-106s90 40 84 106z"/>',
    front: '<path d="M118 200c-12-66 26-110 84-110s92 44 80 110c-6-34-28-62-66-74 4 8 4 12 2 18-34-4-86 8-100 56z"/>',
  },
  curly: {
    back: '<path d="M114 190c-6-64 34-104 86-104s92 40 86 104z"/>',
    front: [
      [124, 158, 26],
      [136, 122, 28],
      [168, 100, 30],
      [206, 94, 32],
      [242, 108, 28],
      [268, 134, 26],
      [278, 166, 20],
    ]
      .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}"/>`)
      .join(''),
  },
};

function portrait({ ground, skin, hair, clothes, style, glasses }: Look): string {
  const { back, front } = hairstyles[style];
  return `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400">
    <defs><linearGradient id="ground" x2="0" y2="1">
      <stop stop-color="${ground[0]}"/><stop offset="1" stop-color="${ground[1]}"/>
    </linearGradient></defs>
    <rect width="400" height="400" fill="url(#ground)"/>
    <g fill="${hair}">${back}</g>
    <path d="M60 400c4-74 62-108 140-108s136 34 140 108z" fill="${clothes}"/>
    <path d="M170 248h60v50c0 18-14 30-30 30s-30-12-30-30z" fill="${skin}"/>
    <path d="M170 262c18 16 42 16 60 0v14c-18 14-42 14-60 0z" fill="#000" opacity=".1"/>
    <ellipse cx="124" cy="204" rx="12" ry="18" fill="${skin}"/><ellipse cx="276" cy="204" rx="12" ry="18" fill="${skin}"/>
    <path d="M124 184c0-54 32-80 76-80s76 26 76 80c0 56-32 92-76 92s-76-36-76-92z" fill="${skin}"/>
    <g fill="#e8705f" opacity=".28"><ellipse cx="150" cy="226" rx="15" ry="9"/><ellipse cx="250" cy="226" rx="15" ry="9"/></g>
    <g fill="#2a2226"><circle cx="168" cy="202" r="6.5"/><circle cx="232" cy="202" r="6.5"/></g>
    <g fill="none" stroke="#2a2226" stroke-width="4" stroke-linecap="round">
      <path d="M186 240c9 8 19 8 28 0"/>
      ${
        glasses
          ? '<circle cx="168" cy="204" r="22"/><circle cx="232" cy="204" r="22"/><path d="M190 202c6-4 14-4 20 0"/>'
          : '<path d="M156 182c7-5 16-5 23-1M221 181c7-4 16-4 23 1"/>'
      }
    </g>
    <g fill="${hair}">${front}</g>
  </svg>`;
}

export const drawAvatar = (look: Look): Promise<Buffer> =>
  sharp(Buffer.from(portrait(look)))
    .jpeg({ quality: 88 })
    .toBuffer();
