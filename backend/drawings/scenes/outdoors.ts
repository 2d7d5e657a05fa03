import {at, box, cloud, dot, line, path, type Scene, star, withOpacity} from '../shapes';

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

const house = (x: number, y: number, wall: string) =>
  path(`M${x} ${y}V${y - 40}L${x + 34} ${y - 68}L${x + 68} ${y - 40}V${y}Z`, wall) +
  box(x + 24, y - 38, 20, 20, '#ffe08a', 2);

export const outdoors = {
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
          withOpacity(0.5, dot(420, 122, 11, '#ecd9a0'), dot(460, 156, 15, '#ecd9a0'), dot(452, 106, 7, '#ecd9a0'))) +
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
      withOpacity(0.8, cloud(560, 60, 1.3), cloud(90, 90, 1)) +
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
      withOpacity(0.35, line('M150 352H230M330 366H440M540 348H600', '#fff', 5)),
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
  street: {
    colours: [
      ['#fcd0a8', '#fff3e3', '#3b82c4', '#e3a98a'],
      ['#b9d6f2', '#f3f9ff', '#e08a3c', '#93b4d1'],
      ['#cbc3e8', '#f7f5ff', '#43907a', '#a79cc9'],
    ],
    draw: (near, far) =>
      withOpacity(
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
  tree: {
    colours: [
      ['#c9e8f5', '#f6fcff', '#4f8f5b', '#a8cf8f'],
      ['#ffe3b8', '#fffaf0', '#d98a3c', '#e8c47a'],
      ['#d5eedd', '#f8fdf9', '#2f7f73', '#93c7a8'],
    ],
    draw: (near, far) =>
      withOpacity(0.8, cloud(70, 70, 1.2), cloud(620, 50, 1.3)) +
      path('M0 330Q200 296 400 318T800 312V400H0Z', far) +
      path('M380 338Q390 250 372 190L396 210L404 170L414 212L442 184Q418 256 426 338Z', '#8a5f45') +
      dot(320, 158, 66, near) +
      dot(482, 154, 68, near) +
      dot(400, 106, 80, near) +
      dot(400, 172, 60, near) +
      withOpacity(0.22, dot(376, 84, 44, '#fff'), dot(302, 140, 32, '#fff'), dot(468, 136, 34, '#fff')) +
      [
        [346, 226],
        [470, 236],
        [520, 266],
        [288, 262],
      ]
        .map(([x, y], n) => at(x, y, n * 50, path('M0 0Q9 -11 18 0Q9 11 0 0Z', near)))
        .join('') +
      box(462, 306, 112, 11, '#a8734c', 4) +
      line('M478 318V340M558 318V340', '#a8734c', 7),
  },
  balloon: {
    colours: [
      ['#9fd3f2', '#f2faff', '#e0604c', '#ffd98a'],
      ['#f8c3a4', '#fff3e6', '#5a78b8', '#fff0d0'],
      ['#b9c7f0', '#f6f8ff', '#3f9080', '#ffe3a0'],
    ],
    draw: (near, far) =>
      withOpacity(0.9, cloud(90, 96, 1.6), cloud(606, 56, 1.3), cloud(630, 236, 1.7)) +
      path(
        'M400 30C490 30 522 96 514 150C506 204 452 232 436 262H364C348 232 294 204 286 150C278 96 310 30 400 30Z',
        near,
      ) +
      path(
        'M400 30C446 30 460 96 456 150C452 204 424 236 418 262H382C376 236 348 204 344 150C340 96 354 30 400 30Z',
        far,
      ) +
      line('M368 264L378 304M432 264L422 304', '#7a5a48', 4) +
      box(370, 302, 60, 42, '#b07a4c', 8) +
      box(366, 298, 68, 11, '#d9a978', 5) +
      withOpacity(0.95, cloud(200, 300, 1.5), cloud(476, 318, 1.4)) +
      line('M196 196q12 -12 24 0q12 -12 24 0M560 176q9 -9 18 0q9 -9 18 0', '#6b7d90', 4),
  },
} satisfies Record<string, Scene>;
