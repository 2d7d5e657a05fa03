import outlines from '@/scripts/pictures/letters.json';

/** Letters drawn beforehand, so that no machine needs a Chinese font. */
const OUTLINES: Record<string, string> = outlines;

/** What a picture can be about, with the words that tell it from a text. */
const WORDS = {
  night: /[星月夜]|影子|宇宙|天文/g,
  sea: /[海潮浪帆船雨]|鲁滨逊/g,
  garden: /[叶花树草春虫蚁]|蜗牛|植物/g,
  kitchen: /[菜锅饭碗秤糖葱]|厨房|馒头|食堂/g,
  letter: /[信寄邮]|写给/g,
  books: /[书读]|论语|故事/g,
  school: /[课班学]|教室|作文|老师|操场|开头/g,
  street: /[路街车]|钥匙|门外/g,
} satisfies Record<string, RegExp>;

export type Motif = keyof typeof WORDS;
export const MOTIFS = Object.keys(WORDS) as Motif[];

/** A word in the name counts as much as ten in the text. */
export function motifOf(name: string, text = ''): Motif | undefined {
  const weight = (motif: Motif) =>
    (name.match(WORDS[motif])?.length ?? 0) * 10 + (text.match(WORDS[motif])?.length ?? 0);
  const best = MOTIFS.reduce((most, next) => (weight(next) > weight(most) ? next : most));
  return weight(best) ? best : undefined;
}

type Colours = [top: string, bottom: string, near: string, far: string];

interface Scene {
  colours: Colours[];
  /** What it is about stands in the middle, so that a square cut out of it still shows it. */
  draw(near: string, far: string, isOther?: boolean): string;
}

const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;
const line = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;
const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;
const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
const at = (x: number, y: number, turn: number, ...parts: string[]) =>
  `<g transform="translate(${x} ${y}) rotate(${turn})">${parts.join('')}</g>`;
const faint = (opacity: number, ...parts: string[]) => `<g opacity="${opacity}">${parts.join('')}</g>`;
const cloud = (x: number, y: number, scale: number) =>
  `<path transform="translate(${x} ${y}) scale(${scale})" fill="#fff" d="M18 60A18 18 0 0 1 16 24A26 26 0 0 1 62 14A22 22 0 0 1 80 60Z"/>`;

const leaf = (x: number, y: number, turn: number, length: number, colour: string) =>
  at(
    x,
    y,
    turn,
    path(
      `M0 0C${length * 0.34} ${-length * 0.3} ${length * 0.2} ${-length * 0.8} 0 ${-length}C${-length * 0.2} ${-length * 0.8} ${-length * 0.34} ${-length * 0.3} 0 0Z`,
      colour,
    ),
    line(`M0 0V${-length * 0.82}`, 'rgba(255,255,255,.45)', 3),
  );

const star = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    0,
    path(
      `M0 ${-size}Q${size * 0.2} ${-size * 0.2} ${size} 0Q${size * 0.2} ${size * 0.2} 0 ${size}Q${-size * 0.2} ${size * 0.2} ${-size} 0Q${-size * 0.2} ${-size * 0.2} 0 ${-size}Z`,
      '#ffe08a',
    ),
  );

const house = (x: number, y: number, wall: string) =>
  path(`M${x} ${y}V${y - 40}L${x + 34} ${y - 68}L${x + 68} ${y - 40}V${y}Z`, wall) +
  box(x + 24, y - 38, 20, 20, '#ffe08a', 2);

const book = (x: number, y: number, width: number, colour: string) =>
  box(x, y, width, 40, colour, 6) +
  box(x + width - 16, y + 6, 16, 28, '#fffaf0') +
  box(x + 22, y, 12, 40, 'rgba(255,255,255,.4)');

const SCENES: Record<Motif, Scene> = {
  night: {
    colours: [
      ['#22336b', '#7d8fd0', '#1a2550', '#31457f'],
      ['#3b2f6b', '#b394c9', '#2a2150', '#54458a'],
      ['#163a5c', '#6fa3b8', '#102a44', '#2a5878'],
    ],
    draw: (near, far, isNewMoon) =>
      (isNewMoon
        ? path('M452 60A76 76 0 1 0 498 186A88 88 0 0 1 452 60Z', '#fff3c9') +
          line('M478 40V112', '#fff3c9', 2) +
          star(478, 128, 20)
        : dot(440, 138, 78, 'rgba(255,246,214,.16)') +
          dot(440, 138, 58, '#fff3c9') +
          faint(0.5, dot(420, 122, 11, '#ecd9a0'), dot(460, 156, 15, '#ecd9a0'), dot(452, 106, 7, '#ecd9a0'))) +
      [
        [70, 70],
        [150, 150],
        [235, 60],
        [300, 128],
        [330, 44],
        [560, 70],
        [610, 170],
        [690, 60],
        [740, 140],
      ]
        .map(([x, y], n) => dot(x, y, 2.5 + (n % 3), '#fff'))
        .join('') +
      line('M232 190L318 158', 'rgba(255,255,255,.7)', 4) +
      path('M0 310Q180 220 400 290T800 250V400H0Z', far) +
      house(318, 322, '#0f1836') +
      path('M0 350Q240 290 470 340T800 320V400H0Z', near),
  },
  sea: {
    colours: [
      ['#8fd8f0', '#eafaff', '#2f7fb3', '#5fb0d6'],
      ['#f7b58f', '#fff0da', '#3b6f9c', '#7fa3c4'],
      ['#9fc5f2', '#eef5ff', '#2c6f8f', '#5fa0b5'],
    ],
    draw: (near, far) =>
      dot(300, 120, 40, '#fff6d8') +
      faint(0.8, cloud(560, 60, 1.3), cloud(90, 90, 1)) +
      path('M0 262Q100 240 200 262T400 262T600 262T800 262V400H0Z', far) +
      at(
        418,
        286,
        -4,
        path('M-8 -18V-178L-92 -18Z', '#fff') + path('M6 -18V-150L78 -18Z', '#ffe3c4'),
        line('M-1 -8V-186', '#7a5a48', 6),
        path('M-98 -6H88Q72 40 40 40H-56Q-86 40 -98 -6Z', '#d9644a'),
      ) +
      path('M0 306Q80 282 160 306T320 306T480 306T640 306T800 306V400H0Z', near) +
      faint(0.35, line('M150 352H230M330 366H440M540 348H600', '#fff', 5)),
  },
  garden: {
    colours: [
      ['#d6efd0', '#f8fbe9', '#4f8f5b', '#8cc08a'],
      ['#ffe7b8', '#fffaf0', '#b0683c', '#e0a44e'],
      ['#cdeee6', '#f5fffb', '#2f7f73', '#6fb8a6'],
    ],
    draw: (near, far) =>
      dot(400, 190, 150, 'rgba(255,255,255,.55)') +
      line('M400 340Q392 220 404 110', near, 9) +
      leaf(397, 306, -62, 140, near) +
      leaf(397, 300, 60, 150, far) +
      leaf(396, 246, -54, 136, far) +
      leaf(397, 236, 52, 132, near) +
      leaf(398, 184, -44, 112, near) +
      leaf(400, 174, 46, 108, far) +
      leaf(403, 124, 4, 96, far) +
      [
        [296, 84],
        [506, 74],
        [250, 150],
        [552, 160],
      ]
        .map(([x, y]) => dot(x, y, 9, '#f08a7a') + dot(x, y, 4, '#fff3c9'))
        .join('') +
      path('M0 340Q200 300 400 324T800 330V400H0Z', near),
  },
  kitchen: {
    colours: [
      ['#ffe0bf', '#fff6ea', '#3f78b5', '#e8b07a'],
      ['#f9d3c8', '#fff3ee', '#c2573f', '#dba58f'],
      ['#dfe8c6', '#fafcef', '#4d8063', '#c3a878'],
    ],
    draw: (near, far) =>
      box(0, 300, 800, 100, far) +
      faint(
        0.5,
        line('M350 120q-18 -24 0 -46t0 -46M400 126q-18 -24 0 -46t0 -46M450 120q-18 -24 0 -46t0 -46', '#fff', 10),
      ) +
      line('M470 150L590 66M486 160L612 84', '#8a5a3c', 9) +
      `<ellipse cx="400" cy="168" rx="136" ry="26" fill="#f4efe6"/><ellipse cx="400" cy="170" rx="118" ry="18" fill="#f2c46a"/>` +
      dot(360, 166, 12, '#6fae62') +
      dot(424, 172, 14, '#fff7e6') +
      dot(446, 164, 9, '#6fae62') +
      path('M264 168Q272 300 350 318H450Q528 300 536 168Q400 222 264 168Z', '#fff') +
      line('M282 216Q400 268 518 216', near, 12) +
      path('M350 318H450L442 336H358Z', '#e9e3d8'),
  },
  books: {
    colours: [
      ['#f3e3cf', '#fffaf2', '#3f78a8', '#d9694f'],
      ['#d9e2f5', '#f8faff', '#6a62a8', '#e59b4c'],
      ['#dcebdc', '#f9fdf8', '#3f8070', '#d98a5c'],
    ],
    draw: (near, far) =>
      dot(400, 170, 140, 'rgba(255,255,255,.6)') +
      box(0, 326, 800, 74, 'rgba(120,84,56,.28)') +
      book(276, 286, 250, near) +
      book(300, 246, 214, far) +
      book(284, 206, 226, '#f0c35c') +
      path('M400 206Q350 172 284 184V80H516V184Q450 172 400 206Z', near) +
      path('M400 196Q350 160 290 172V72Q350 60 400 94Q450 60 510 72V172Q450 160 400 196Z', '#fff') +
      line('M400 98V194', '#d8cfc2', 4) +
      line(
        'M312 102Q350 96 380 112M312 126Q350 120 380 136M488 102Q450 96 420 112M488 126Q450 120 420 136',
        '#cfd6dc',
        5,
      ),
  },
  letter: {
    colours: [
      ['#a9d0f7', '#f0f8ff', '#e0604c', '#6f9fd0'],
      ['#f7c1c9', '#fff4f4', '#3f78b5', '#d98a98'],
      ['#c5e6d3', '#f6fdf8', '#e08a3c', '#7fb597'],
    ],
    draw: (near, far) =>
      faint(0.85, cloud(70, 70, 1.5), cloud(600, 110, 1.3), cloud(500, 20, 0.9)) +
      line('M40 340Q190 370 262 292', '#fff', 5, 'stroke-dasharray="2 16"') +
      at(
        404,
        206,
        -8,
        box(-142, -92, 284, 192, 'rgba(40,60,90,.12)', 12) + box(-146, -98, 284, 192, '#fffdf8', 12),
        line('M-140 -88L-4 14L132 -88', far, 6),
        line('M-138 86L-46 -16M130 86L38 -16', '#e6e0d4', 5),
        dot(-4, 18, 30, near),
        path('M-4 34C-26 18 -18 4 -4 12C10 4 18 18 -4 34Z', '#fff'),
      ),
  },
  school: {
    colours: [
      ['#fbe6c8', '#fffaf1', '#3f7a66', '#c98f5c'],
      ['#d5e5f5', '#f7fbff', '#35608a', '#b98a62'],
      ['#f6dad2', '#fff7f4', '#4b6a58', '#bb7f5a'],
    ],
    draw: (near, far) =>
      box(212, 56, 376, 214, far, 10) +
      box(226, 70, 348, 186, near, 4) +
      faint(
        0.85,
        dot(292, 124, 20, '#ffe9a8'),
        line(
          'M292 88v-8M292 160v8M256 124h-8M328 124h8M267 99l-6 -6M317 99l6 -6M267 149l-6 6M317 149l6 6',
          '#ffe9a8',
          5,
        ),
        line('M372 112H530M372 142H530M372 172H470', '#fff', 6),
        line('M252 222Q300 192 348 222T444 222', '#bfe3ff', 5),
      ) +
      box(330, 262, 44, 10, '#fff', 4) +
      box(390, 262, 26, 10, '#ffb3a8', 4) +
      box(0, 340, 800, 60, far) +
      faint(0.25, box(0, 340, 800, 8, '#fff')) +
      book(296, 300, 130, '#e8b04a') +
      line('M486 336L470 268M500 336L508 262M512 336L540 276', '#d9644a', 8) +
      path('M470 296H530L522 342H478Z', '#fff'),
  },
  street: {
    colours: [
      ['#fcd0a8', '#fff3e3', '#3b82c4', '#e3a98a'],
      ['#b9d6f2', '#f3f9ff', '#e08a3c', '#93b4d1'],
      ['#cbc3e8', '#f7f5ff', '#43907a', '#a79cc9'],
    ],
    draw: (near, far) =>
      faint(
        0.7,
        [
          [30, 120, 90],
          [130, 170, 80],
          [222, 90, 84],
          [320, 140, 110],
          [444, 70, 80],
          [538, 150, 100],
          [650, 100, 110],
        ]
          .map(([x, y, width]) => box(x, y, width, 320 - y, far, 4))
          .join(''),
      ) +
      box(0, 316, 800, 84, '#6d7482') +
      line('M40 362H760', '#fff', 6, 'stroke-dasharray="46 38"') +
      box(246, 168, 316, 150, near, 22) +
      box(246, 262, 316, 14, 'rgba(255,255,255,.75)') +
      [268, 336, 404].map(x => box(x, 192, 54, 52, '#eaf6ff', 8)).join('') +
      box(476, 192, 66, 96, '#eaf6ff', 8) +
      [316, 492].map(x => dot(x, 320, 27, '#333b48') + dot(x, 320, 11, '#dfe4ea')).join(''),
  },
};

const WIDTH = 800;
const HEIGHT = 400;

const picture = (top: string, bottom: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}">
    <linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#sky)"/>${content}</svg>`;

const moved = (x: number, content: string, scale = 1) =>
  `<g transform="translate(${x} 0) scale(${scale} 1)">${content}</g>`;

/** Twice as wide as high; the numbers choose its colours, and which way it looks. */
export function cover(motif: Motif, [hue, side, other]: number[]): string {
  const {colours, draw} = SCENES[motif];
  const [top, bottom, near, far] = colours[hue % colours.length];
  const scene = draw(near, far, other % 2 === 1);
  return picture(top, bottom, side % 2 ? moved(WIDTH, scene, -1) : scene);
}

const ASIDE = 196;
const LETTER = 47;
const LINE = 68;

/** A cover with a title, its lines parted by blanks. What it is about makes room and goes on mirrored at the left. */
export function banner(title: string, [hue]: number[]): string {
  const {colours, draw} = SCENES[motifOf(title) ?? 'books'];
  const [top, bottom, near, far] = colours[hue % colours.length];
  const scene = draw(near, far);
  const lines = title.replace('： ', ' ').split(' ');
  const written = lines.map((line, n) =>
    [...line].map((letter, place) => {
      const y = HEIGHT / 2 + (n - lines.length / 2) * LINE + (LINE - LETTER) / 2;
      return `<path transform="translate(${38 + place * LETTER} ${y}) scale(${LETTER / 1000})" d="${OUTLINES[letter] ?? ''}"/>`;
    }),
  );
  return picture(
    top,
    bottom,
    `${moved(ASIDE, scene)}${moved(ASIDE, scene, -1)}
    <linearGradient id="shade" x2=".76"><stop offset=".3" stop-color="${near}"/><stop offset=".62" stop-color="${near}" stop-opacity=".86"/><stop offset="1" stop-color="${near}" stop-opacity="0"/></linearGradient>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#shade)"/>
    <g fill="#fff" stroke="#fff" stroke-width="26" stroke-linejoin="round">${written.flat().join('')}</g>`,
  );
}
