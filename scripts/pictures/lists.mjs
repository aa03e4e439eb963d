/** The pictures of lists: the refresh indicator with the app's logo, and the default avatars. */
import { brush, text } from './ink.mjs';
import { avatar } from './served.mjs';

/** Two brush strokes in a circle. The drawing has a single colour because the app tints it. */
const ring = `
  <g fill="none" stroke="#000" stroke-linecap="round">
    ${strokeRound(17.5, 15.2, 20, 168)}
    ${strokeRound(17.5, 15.2, 200, 348)}
  </g>`;

/** An arc that gets thicker, like a brush that is pressed down. */
function strokeRound(middle, radius, from, to) {
  const steps = 24;
  const at = (step) => {
    const angle = ((from + ((to - from) * step) / steps) * Math.PI) / 180;
    return `${(middle + radius * Math.cos(angle)).toFixed(2)} ${(middle + radius * Math.sin(angle)).toFixed(2)}`;
  };
  return Array.from(
    { length: steps },
    (_, step) => `<path d="M${at(step)}L${at(step + 1)}" stroke-width="${(0.5 + (step / steps) * 2.2).toFixed(2)}"/>`,
  ).join('');
}

const logo = text('句', 10, 16.6, 19, { font: brush, anchor: 'middle', colour: '#000' });

/** A small seal with a tick, for verified accounts. */
const verified = `
  <path d="M12 1.2 15 3.1l3.5.2 1.2 3.3 2.8 2.1-1 3.4 1 3.4-2.8 2.1-1.2 3.3-3.5.2-3 1.9-3-1.9-3.5-.2-1.2-3.3-2.8-2.1 1-3.4-1-3.4 2.8-2.1 1.2-3.3 3.5-.2z"
    fill="#FED714" stroke="#191a1d" stroke-width="1.4" stroke-linejoin="round"/>
  <path d="M7.8 12.4l3 3 5.6-6" fill="none" stroke="#191a1d" stroke-width="2.2" stroke-linecap="round" stroke-linejoin="round"/>`;

export const lists = [
  { name: 'refreshing', width: 35, height: 35, colours: 32, drawing: ring },
  { name: 'logo_100', width: 20, height: 20, colours: 32, drawing: logo },
  { name: 'empty', width: 60, height: 60, colours: 64, drawing: `<g transform="scale(0.15)">${avatar}</g>` },
  { name: 'icon_vip', width: 24, height: 24, colours: 32, drawing: verified },
];
