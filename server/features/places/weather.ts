/** Simulated weather: plausible values for the city and the season, which stay the same all day. */
import sharp from 'sharp';

import type { City } from './cities';

/** SVG paths for a view box of 24 × 24. */
const sun =
  '<circle cx="12" cy="12" r="4.2"/><path d="M12 2.5v2.6M12 18.9v2.6M2.5 12h2.6M18.9 12h2.6M5.3 5.3l1.8 1.8M16.9 16.9l1.8 1.8M5.3 18.7l1.8-1.8M16.9 7.1l1.8-1.8"/>';
const cloud = '<path d="M7 15.5a3.6 3.6 0 0 1 .4-7.2 5 5 0 0 1 9.5 1 3.2 3.2 0 0 1-.3 6.2z"/>';
const drops = (count: number) =>
  Array.from({ length: count }, (_, index) => `<path d="M${12 + (index - (count - 1) / 2) * 4} 18l-1.1 3"/>`).join('');

const drawings: Record<string, string> = {
  晴: sun,
  多云: `<path d="M9 5.2a3.6 3.6 0 0 1 6.2-.6M4.6 6.6l1.3 1M11.6 1.8v1.4M18 4.6l-1.2.9"/>${cloud}`,
  阴: cloud,
  小雨: cloud + drops(2),
  中雨: cloud + drops(3),
  雪: `${cloud}<path d="M8 18.5v2.6M6.9 19.1l2.2 1.4M9.1 19.1l-2.2 1.4M15 18.5v2.6M13.9 19.1l2.2 1.4M16.1 19.1l-2.2 1.4"/>`,
  雾: '<path d="M4 7h13M7 11h13M4 15h13M8 19h10"/>',
};

/**
 * Returns the mean temperature in °C for a latitude and a date, interpolated between the values for January and July.
 */
function meanAt({ latitude }: City, date: Date): number {
  const north = Math.max(latitude - 18, 0);
  const [january, july] = [21 - north * 1.15, 29 - north * 0.25];
  const summer = (1 - Math.cos(((date.getMonth() + date.getDate() / 31 - 0.5) / 12) * 2 * Math.PI)) / 2;
  return january + (july - january) * summer;
}

export function weatherOf(city: City, date: Date): { temp: string; text: string } {
  const chance = (((Number(city.adcode) + date.getMonth() * 31 + date.getDate()) * 2654435761) % 2 ** 32) / 2 ** 32;
  const temp = Math.round(meanAt(city, date) + (chance - 0.5) * 8);
  const text = ['晴', '晴', '多云', '多云', '阴', '小雨', '中雨', '雾'][Math.floor(chance * 8)];
  return { temp: String(temp), text: temp < 0 && text.endsWith('雨') ? '雪' : text };
}

/** Returns the icon for a kind of weather as a black PNG, which the app tints. Unknown kinds get the sun. */
export function weatherIcon(weather: string): Promise<Buffer> {
  const drawing = Object.hasOwn(drawings, weather) ? drawings[weather] : sun;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 24 24" fill="none" stroke="#000" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">${drawing}</svg>`;
  return sharp(Buffer.from(svg)).png().toBuffer();
}
