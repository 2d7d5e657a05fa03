import {at, book, box, cloud, dot, line, path, type Scene, star, withOpacity} from '../shapes';

/** Books side by side on a board. */
const spines = (left: number, foot: number, colours: string[], width: number, step: number) =>
  colours
    .map((colour, n) => {
      const height = 66 + ((n + step) % 3) * 10;
      const x = left + n * width;
      return (
        box(x, foot - height, width - 3, height, colour, 3) + box(x, foot - height + 12, width - 3, 6, '#ffffff80')
      );
    })
    .join('');

const leaning = (x: number, foot: number, colour: string) => at(x, foot, 14, box(0, -84, 24, 80, colour, 3));

export const things = {
  kitchen: {
    colours: [
      ['#ffe0bf', '#fff6ea', '#3f78b5', '#e8b07a'],
      ['#f9d3c8', '#fff3ee', '#c2573f', '#dba58f'],
      ['#dfe8c6', '#fafcef', '#4d8063', '#c3a878'],
    ],
    draw: (near, far) =>
      box(0, 300, 800, 100, far) +
      withOpacity(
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
  letter: {
    colours: [
      ['#a9d0f7', '#f0f8ff', '#e0604c', '#6f9fd0'],
      ['#f7c1c9', '#fff4f4', '#3f78b5', '#d98a98'],
      ['#c5e6d3', '#f6fdf8', '#e08a3c', '#7fb597'],
    ],
    draw: (near, far) =>
      withOpacity(0.85, cloud(70, 70, 1.5), cloud(600, 110, 1.3), cloud(500, 20, 0.9)) +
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
  shelf: {
    colours: [
      ['#f3e3cf', '#fffaf2', '#a8734c', '#3f78a8'],
      ['#dbe6f3', '#f8fbff', '#7d6a5c', '#d9694f'],
      ['#e0ecdf', '#fafdf9', '#94694a', '#5f8f6b'],
    ],
    draw: (near, far) =>
      box(206, 24, 388, 352, near, 10) +
      [40, 154, 268].map(y => box(222, y, 356, 98, '#fff6e6', 3)).join('') +
      spines(232, 138, [far, '#f0c35c', '#e0705c', '#7fb597', far], 24, 0) +
      leaning(386, 138, '#8577b3') +
      spines(446, 138, ['#e8a04c', far, '#6f9fd0', '#e0705c'], 28, 2) +
      spines(232, 252, ['#7fb597', '#6f9fd0', far], 30, 1) +
      at(
        372,
        252,
        0,
        path('M-20 0L-25 -38H25L20 0Z', '#e0705c'),
        path('M0 -38Q-36 -54 -28 -78Q2 -74 0 -38Q0 -80 30 -84Q36 -52 0 -38Z', '#6fae62'),
      ) +
      spines(420, 252, ['#f0c35c', '#8577b3', '#e0705c', far, '#7fb597'], 27, 3) +
      spines(232, 366, ['#e0705c', far, '#f0c35c', '#8577b3', '#6f9fd0', '#7fb597', far], 26, 2) +
      leaning(452, 366, '#e8a04c') +
      spines(506, 366, ['#7fb597', '#e0705c'], 30, 1),
  },
  pencil: {
    colours: [
      ['#ffe6b0', '#fffaec', '#e0604c', '#6fa8d6'],
      ['#cdeadb', '#f8fdfa', '#cf742e', '#5f9f87'],
      ['#d5e3f8', '#f9fbff', '#4b78b8', '#e59b7c'],
    ],
    draw: (near, far) =>
      at(
        386,
        204,
        -5,
        box(-138, -148, 290, 308, 'rgba(60,60,90,.12)', 12) + box(-146, -156, 290, 308, far, 12),
        box(-122, -156, 266, 308, '#fffdf8', 10),
        line('M-88 -96H104M-88 -56H104M-88 -16H60M-88 24H96M-88 64H20', '#d5dde6', 6),
        [-128, -80, -32, 16, 64, 112].map(y => line(`M-154 ${y}H-116`, '#fff', 9)).join(''),
      ) +
      at(
        470,
        232,
        38,
        box(-20, -150, 40, 210, near),
        box(-7, -150, 14, 210, 'rgba(255,255,255,.35)'),
        box(-20, -176, 40, 30, '#f4a6a0', 8) + box(-20, -156, 40, 14, '#d5dde6'),
        path('M-20 60H20L0 112Z', '#f3d9b4') + path('M-7.5 92H7.5L0 112Z', '#3b4552'),
      ),
  },
  telescope: {
    colours: [
      ['#5b7fc0', '#dbe8fb', '#e8a04c', '#33507f'],
      ['#7a6bb5', '#f3dff0', '#f0b85c', '#43407a'],
      ['#3f8f9c', '#def3ec', '#e8805c', '#245a68'],
    ],
    draw: (near, far) =>
      [
        [90, 80],
        [180, 150],
        [390, 60],
        [600, 150],
        [690, 70],
        [730, 180],
      ]
        .map(([x, y], n) => dot(x, y, 3 + (n % 3), '#fff'))
        .join('') +
      dot(282, 96, 34, '#ffe9a8') +
      `<ellipse cx="282" cy="96" rx="58" ry="12" fill="none" stroke="#fff6d8" stroke-width="6" transform="rotate(-18 282 96)"/>` +
      path('M0 340Q220 296 420 326T800 318V400H0Z', far) +
      line('M392 220L316 362M400 220V368M408 220L486 362', '#fffaf0', 11) +
      at(
        398,
        200,
        -33,
        box(-128, -20, 110, 40, '#fffaf0', 6),
        box(-34, -27, 108, 54, near, 6),
        box(66, -35, 66, 70, '#fffaf0', 8) + box(118, -40, 16, 80, near, 5),
        box(-146, -13, 24, 26, near, 5),
      ) +
      dot(400, 222, 15, near),
  },
  lamp: {
    colours: [
      ['#3f5f80', '#c9d9e6', '#f0b04c', '#a8734c'],
      ['#5a4f80', '#e6d9ec', '#f08a6c', '#8a6a8c'],
      ['#3c6f6a', '#d5e9de', '#f3c35c', '#8c7350'],
    ],
    draw: (near, far) =>
      path('M372 148L214 330H560L456 148Z', 'rgba(255,240,190,.55)') +
      box(0, 328, 800, 72, far) +
      line('M534 326V196L448 106', '#fffaf0', 12) +
      dot(534, 196, 12, near) +
      box(484, 316, 100, 16, '#fffaf0', 8) +
      at(
        414,
        118,
        0,
        path('M-26 -44H26Q66 -16 74 36H-74Q-66 -16 -26 -44Z', near),
        box(-12, -58, 24, 18, '#fffaf0', 5),
      ) +
      path('M362 154H466Q458 180 414 180Q370 180 362 154Z', '#fff6d0') +
      at(
        324,
        318,
        -3,
        box(-86, -8, 176, 12, '#e3dccd', 3),
        box(-82, -20, 176, 12, '#fffdf8', 3),
        box(-88, -32, 176, 12, '#fff', 3),
      ) +
      line('M284 280L372 258', '#d9644a', 9) +
      path('M284 275L268 285L287 286Z', '#3b4552'),
  },
  card: {
    colours: [
      ['#ffe3a8', '#fffaec', '#3f6fb0', '#f0b84c'],
      ['#f6cfd3', '#fff6f6', '#8a5aa0', '#f3c35c'],
      ['#c9e6dc', '#f7fdfa', '#2f7f73', '#f0c05c'],
    ],
    draw: (near, far) =>
      dot(400, 200, 166, 'rgba(255,255,255,.5)') +
      at(
        400,
        204,
        -7,
        box(-142, -84, 300, 192, 'rgba(60,60,90,.14)', 20) + box(-150, -94, 300, 192, near, 20),
        path('M-150 34Q-60 -10 30 30T150 10V78Q150 98 130 98H-130Q-150 98 -150 78Z', 'rgba(255,255,255,.14)'),
        path('M-52 -4L-66 -62L-30 -36L0 -76L30 -36L66 -62L52 -4Z', far),
        box(-52, 4, 104, 13, far, 5),
        [-66, 0, 66].map((x, n) => dot(x, n === 1 ? -80 : -66, 8, '#fff3c9')).join(''),
        line('M-118 64H-40M-20 64H20', 'rgba(255,255,255,.8)', 9),
      ) +
      [
        [212, 96],
        [592, 84],
        [616, 300],
        [196, 300],
      ]
        .map(([x, y]) => star(x, y, 17, far))
        .join(''),
  },
  scroll: {
    colours: [
      ['#e8ddc6', '#fbf7ec', '#8a4f3f', '#7d9a94'],
      ['#d3e0dc', '#f7fbf9', '#5c4a3f', '#8aa3b0'],
      ['#f0d9c6', '#fff9f2', '#6f3f3a', '#a3a07a'],
    ],
    draw: (near, far) =>
      line('M330 56L400 22L470 56', near, 5) +
      box(262, 52, 276, 16, near, 8) +
      box(282, 66, 236, 274, '#cbbd9c') +
      box(296, 82, 208, 242, '#fffdf4') +
      dot(450, 128, 21, '#e0705c') +
      withOpacity(0.45, path('M296 262L352 158L388 214L420 178L504 270V324H296Z', far)) +
      path('M296 296Q330 236 362 262T436 270T504 288V324H296Z', far) +
      line('M318 112V172M338 112V152', '#5a6470', 6, 'stroke-dasharray="9 11"') +
      line('M372 236q8 -8 16 0q8 -8 16 0', '#5a6470', 3) +
      box(256, 338, 288, 18, near, 9) +
      dot(256, 347, 12, near) +
      dot(544, 347, 12, near),
  },
} satisfies Record<string, Scene>;
