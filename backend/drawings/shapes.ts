type Colours = [top: string, bottom: string, near: string, far: string];

export interface Scene {
  colours: Colours[];
  /** Draws on an area of 800 by 400, with the subject in the middle, so that a square thumbnail still shows it. */
  draw(near: string, far: string, isVariant?: boolean): string;
}

export interface Drawing {
  width: number;
  height: number;
  content: string;
}

export const pickByNumber = <T>(list: T[], number: number) => list[number % list.length];

/** A vertical gradient, used as `url(#id)`. */
export const gradient = (id: string, top: string, bottom: string) =>
  `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>`;
export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;
export const line = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;
export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;
export const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
export const at = (x: number, y: number, turn: number, ...parts: string[]) =>
  `<g transform="translate(${x} ${y}) rotate(${turn})">${parts.join('')}</g>`;
export const withOpacity = (opacity: number, ...parts: string[]) => `<g opacity="${opacity}">${parts.join('')}</g>`;
export const cloud = (x: number, y: number, scale: number) =>
  `<path transform="translate(${x} ${y}) scale(${scale})" fill="#fff" d="M18 60A18 18 0 0 1 16 24A26 26 0 0 1 62 14A22 22 0 0 1 80 60Z"/>`;

/** A book that lies flat. */
export const book = (x: number, y: number, width: number, colour: string) =>
  box(x, y, width, 40, colour, 6) +
  box(x + width - 16, y + 6, 16, 28, '#fffaf0') +
  box(x + 22, y, 12, 40, 'rgba(255,255,255,.4)');

export const star = (x: number, y: number, size: number, colour = '#ffe08a') =>
  at(
    x,
    y,
    0,
    path(
      `M0 ${-size}Q${size * 0.2} ${-size * 0.2} ${size} 0Q${size * 0.2} ${size * 0.2} 0 ${size}Q${-size * 0.2} ${size * 0.2} ${-size} 0Q${-size * 0.2} ${-size * 0.2} 0 ${-size}Z`,
      colour,
    ),
  );
