/** The pictures for payments: the donors' medal, a purse of coins, and the payment methods. */
import { boat, brush, chance, cinnabar, ink, mountains, seal, text, wash } from './ink.mjs';

/**
 * The gradient runs from corner to corner of the box of whichever shape it fills, so each shape
 * gets its own bright upper left. The id must be unique within a drawing, because fills refer to
 * it by name.
 */
const gold = (id) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#ffe89a"/><stop offset="0.55" stop-color="#e3b53a"/><stop offset="1" stop-color="#a77a17"/></linearGradient>`;

/** A ring of twelve petals around a seal, on a ribbon. */
const petals = Array.from({ length: 12 }, (_, index) => `<ellipse cx="39.5" cy="26" rx="7.5" ry="12" transform="rotate(${index * 30} 39.5 52)"/>`).join('');
/**
 * The order makes the layers. A petal reaches from 14 to 38 units from the top before it is
 * turned, and the disc of radius 25 around y 52 starts at 27, so it covers the inner ends of the
 * petals and the tails of the ribbon.
 */
const donorMedal = `
  ${gold('petals')}${gold('disc')}
  <path d="M22 0h14l10 30-12 8z" fill="#8e2b20"/><path d="M57 0H43L33 30l12 8z" fill="${cinnabar}"/>
  <g fill="url(#petals)" stroke="#7a560c" stroke-opacity="0.35" stroke-width="0.6">${petals}</g>
  <circle cx="39.5" cy="52" r="25" fill="url(#disc)" stroke="#7a560c" stroke-opacity="0.5"/>
  <circle cx="39.5" cy="52" r="21.5" fill="none" stroke="#fff6d0" stroke-opacity="0.85" stroke-width="1"/>
  ${seal('善', 26.5, 39, 26, { worn: false })}`;

/** An old Chinese coin with a square hole. */
const coin = (x, y, size, id) => `
  ${gold(id)}
  <circle cx="${x}" cy="${y}" r="${size}" fill="url(#${id})" stroke="#7a560c" stroke-opacity="0.55"/>
  <circle cx="${x}" cy="${y}" r="${size * 0.84}" fill="none" stroke="#fff6d0" stroke-opacity="0.8"/>
  <rect x="${x - size * 0.24}" y="${y - size * 0.24}" width="${size * 0.48}" height="${size * 0.48}" fill="#2b2410" stroke="#7a560c" stroke-opacity="0.5"/>`;

/**
 * Both coins reach down to y 38 and the bag starts at 36, so painting the bag after them makes
 * them look half put in. Their ids differ to keep the two gradients apart.
 */
const purse = `
  ${coin(27, 24, 14, 'left')}${coin(52, 22, 16, 'right')}
  <path d="M12 36h56c6 9 8 19 6 28-1.500 8-6 12-13 12H19c-7 0-11.500-4-13-12-2-9 0-19 6-28z" fill="${cinnabar}"/>
  <path d="M12 36h56l-3 7H15z" fill="#8e2b20"/>
  <path d="M15 43c8 4 42 4 50 0" fill="none" stroke="#ffe89a" stroke-width="1.6"/>
  ${text('福', 40, 68, 24, { font: brush, anchor: 'middle', colour: '#ffe89a' })}`;

/** Our own icons for the payment companies. */
const plate = (width, height, colour, drawing) => `
  <rect width="${width}" height="${height}" rx="6" fill="${colour}"/>
  <g fill="none" stroke="#fffffe" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;
/**
 * The path is in the plate's own units and isn't scaled. Width and height must agree with the
 * entry in payments, which repeats them.
 */
const alipay = plate(28, 28, '#2f6fb5', '<path d="M8.5 7.500 14 14l5.500-6.500M14 14v7.500M9 15h10M9 18.500h10"/>');
const wechatPay = plate(28, 24, '#4f7f66', '<path d="m8 12.500 4.200 4.200L20.500 7.500"/>');

/** Coins above water, like moons. */
function floating() {
  // One generator serves all the coins. Made inside the callback, it would start again from the
  // same seed and give each coin the same height and size.
  const random = chance(7);
  // The centres are 32 apart, from 214 to 342. For random numbers from 0 to 1 the radius stays
  // below 16, so neighbours don't overlap. The height is drawn before the size, and swapping them
  // changes the picture.
  return Array.from({ length: 5 }, (_, index) => coin(214 + index * 32, 28 + random() * 40, 8 + random() * 8, `float${index}`)).join('');
}
/**
 * Painted from back to front in 380 by 120 units: the coins hang in front of the mountains, and
 * the boat and the text come last.
 */
const walletSlide = `
  <linearGradient id="wallet" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#3a2a1c"/><stop offset="0.6" stop-color="#8a5a34"/><stop offset="1" stop-color="#d9a262"/></linearGradient>
  <rect width="380" height="120" fill="url(#wallet)"/>
  ${wash(300, 46, 100, 50, '#ffe89a', 0.35)}
  ${mountains({ seed: 12, y: 66, width: 380, height: 44, strength: 0.8, colour: '#2a1c14', peaks: 4 })}
  ${floating()}
  ${boat(196, 106, 12, ink)}
  ${text('我的钱包', 22, 54, 34, { font: brush, colour: '#fffaf0' })}${text('读者的心意，都在这里', 24, 76, 11, { colour: '#fffaf0' })}`;

/**
 * The banner's inner svg maps its 380 by 120 units to 760 by 240, which doubles everything in it.
 * The flat plates ask for 16 colours, the pictures with gold gradients for 96 or more.
 */
export const payments = [
  { name: 'donor_medal', width: 79, height: 91, colours: 96, drawing: donorMedal },
  { name: 'purse', width: 80, height: 80, colours: 96, drawing: purse },
  { name: 'alipay', width: 28, height: 28, colours: 16, drawing: alipay },
  { name: 'wechat_pay', width: 28, height: 24, colours: 16, drawing: wechatPay },
  {
    name: 'banner-wallet', folder: 'service/feed', width: 760, height: 240, scales: [1], colours: 128,
    drawing: `<svg width="760" height="240" viewBox="0 0 380 120">${walletSlide}</svg>`,
  },
];
