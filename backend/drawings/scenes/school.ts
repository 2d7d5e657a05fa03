import {book, box, cloud, dot, line, path, type Scene, withOpacity} from '../shapes';

export const school = {
  blackboard: {
    colours: [
      ['#fbe6c8', '#fffaf1', '#3f7a66', '#c98f5c'],
      ['#d5e5f5', '#f7fbff', '#35608a', '#b98a62'],
      ['#f6dad2', '#fff7f4', '#4b6a58', '#bb7f5a'],
    ],
    draw: (near, far) =>
      box(212, 56, 376, 214, far, 10) +
      box(226, 70, 348, 186, near, 4) +
      withOpacity(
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
      withOpacity(0.25, box(0, 340, 800, 8, '#fff')) +
      book(296, 300, 130, '#e8b04a') +
      line('M486 336L470 268M500 336L508 262M512 336L540 276', '#d9644a', 8) +
      path('M470 296H530L522 342H478Z', '#fff'),
  },
  gate: {
    colours: [
      ['#bfe0f7', '#f5fbff', '#c2674a', '#8fc08a'],
      ['#fbdcb8', '#fff8ec', '#4f7f9c', '#b9bf7e'],
      ['#d3e9dc', '#f7fcf8', '#a85c52', '#84b39a'],
    ],
    draw: (near, far) =>
      withOpacity(0.85, cloud(80, 60, 1.2), cloud(610, 84, 1.4)) +
      box(286, 158, 228, 150, '#fffaf0', 4) +
      [304, 352, 400, 448]
        .map(x => box(x + 2, 180, 34, 34, '#cfe6f5', 3) + box(x + 2, 232, 34, 34, '#cfe6f5', 3))
        .join('') +
      withOpacity(0.9, dot(170, 236, 62, far), dot(112, 262, 50, far), dot(638, 232, 66, far), dot(700, 264, 48, far)) +
      path('M0 306H800V400H0Z', far) +
      path('M336 306H464L548 400H252Z', '#fff6e3') +
      box(216, 128, 54, 190, near, 4) +
      box(530, 128, 54, 190, near, 4) +
      box(206, 112, 74, 20, '#fffaf0', 4) +
      box(520, 112, 74, 20, '#fffaf0', 4) +
      line('M243 108Q400 26 557 108', near, 18) +
      box(326, 44, 148, 48, '#fffaf0', 8) +
      line('M350 68H450', near, 7, 'stroke-dasharray="16 12"') +
      line('M288 316V210M310 316V200M490 316V200M512 316V210', '#5a6470', 6) +
      line('M278 240H318M482 240H522', '#5a6470', 6),
  },
  stairs: {
    colours: [
      ['#f5e2c6', '#fffaf1', '#4c7fa6', '#d9a978'],
      ['#d3e3f3', '#f8fbff', '#c56f52', '#a9bdd2'],
      ['#dcebd9', '#fafdf8', '#7a659c', '#a7c39d'],
    ],
    draw: (near, far) =>
      box(238, 44, 132, 150, '#fff', 66) +
      box(248, 54, 112, 130, '#bfe1f7', 56) +
      line('M304 54V184M248 124H360', '#fff', 7) +
      [0, 1, 2, 3, 4, 5, 6]
        .map(n => box(206 + n * 64, 350 - n * 38, 594 - n * 64, 60 + n * 38, n % 2 ? far : `${far}dd`))
        .join('') +
      [0, 1, 2, 3, 4, 5, 6].map(n => box(198 + n * 64, 344 - n * 38, 76, 11, '#fffaf0', 3)).join('') +
      line('M214 268L598 40', near, 13) +
      [0, 1, 2, 3, 4, 5].map(n => line(`M${230 + n * 64} ${258 - n * 38}V${342 - n * 38}`, near, 6)).join('') +
      box(0, 384, 800, 16, near),
  },
  bell: {
    colours: [
      ['#ffe0b5', '#fff8ea', '#8a5a44', '#eab04a'],
      ['#bcdcf3', '#f3faff', '#4a6b8a', '#e8b04a'],
      ['#d9d2ee', '#faf8ff', '#5e5389', '#eeb85c'],
    ],
    draw: (near, far) =>
      dot(400, 196, 146, 'rgba(255,255,255,.55)') +
      box(236, 54, 328, 24, near, 6) +
      box(252, 54, 20, 346, near) +
      box(528, 54, 20, 346, near) +
      line('M272 122L318 78M528 122L482 78', near, 12) +
      line('M400 78V112', '#5a6470', 9) +
      path('M400 106Q466 112 466 196Q468 246 492 268H308Q332 246 334 196Q334 112 400 106Z', far) +
      path(
        'M372 124Q348 146 350 200Q350 236 338 256',
        'none',
        'stroke="rgba(255,255,255,.65)" stroke-width="9" stroke-linecap="round"',
      ) +
      box(298, 262, 204, 18, '#fff3c9', 9) +
      dot(400, 292, 17, '#5a6470') +
      line('M400 306V358', '#d9644a', 6) +
      dot(400, 364, 9, '#d9644a') +
      line('M292 176Q280 200 292 224M508 176Q520 200 508 224', '#fff', 7),
  },
  desk: {
    colours: [
      ['#cfe6f5', '#f8fcff', '#d98a4c', '#5c93b8'],
      ['#fbe3cf', '#fffaf4', '#b9784c', '#6fa287'],
      ['#e4def2', '#fbfaff', '#c98a5c', '#8577b3'],
    ],
    draw: (near, far) =>
      box(222, 34, 356, 172, '#fff', 10) +
      box(234, 46, 160, 148, '#bfe1f7', 4) +
      box(406, 46, 160, 148, '#bfe1f7', 4) +
      withOpacity(0.9, cloud(254, 84, 0.9), cloud(452, 60, 0.8)) +
      path('M234 194V168Q280 146 326 166T394 160V194ZM406 194V164Q450 148 500 168T566 160V194Z', '#a9d3a0') +
      box(0, 372, 800, 28, `${far}55`) +
      box(212, 262, 376, 26, near, 6) +
      box(232, 288, 336, 34, `${near}b0`) +
      box(236, 288, 18, 96, '#5a6470') +
      box(546, 288, 18, 96, '#5a6470') +
      book(262, 222, 150, far) +
      box(274, 200, 128, 22, '#f0c35c', 5) +
      line('M486 226L474 164M500 226L504 158M512 226L534 172', '#d9644a', 8) +
      path('M470 196H530L523 262H477Z', '#fff'),
  },
} satisfies Record<string, Scene>;
