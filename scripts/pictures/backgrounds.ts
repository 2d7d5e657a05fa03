import {splashScreen} from './launch';
import {BLUE, GOLD, GREEN, MIST, ORANGE, RED, SKY, WHITE} from './palette';
import {
  box,
  cloud,
  type Drawing,
  dot,
  drawing,
  type Fill,
  icon,
  oval,
  rotated,
  shape,
  stroke,
  withOpacity,
  words,
} from './shapes';

const PAGE = 375;
const CARD = 345;

const star = (x: number, y: number, size: number) => icon('star-four', 'fill', WHITE, x, y, size);

const hills = (width: number, height: number, colour: string, tall = 0.34) => {
  const top = height * (1 - tall);
  const low = height * (1 - tall / 2);
  return (
    withOpacity(
      0.5,
      shape(`M0 ${low}Q${width * 0.2} ${top - 6} ${width * 0.48} ${low}T${width} ${top + 4}V${height}H0Z`, colour),
    ) +
    shape(`M0 ${low + 10}Q${width * 0.3} ${low - 14} ${width * 0.6} ${low + 10}T${width} ${low}V${height}H0Z`, colour)
  );
};

/** A coloured band as wide as the page, with waves at its lower edge and a large pale icon (`name`). */
const band = (height: number, colours: Fill, name?: string, width = PAGE) =>
  drawing(
    width,
    height,
    box(0, 0, width, height, 0, colours),
    withOpacity(
      0.1,
      dot(width * 0.88, height * 0.1, height * 0.62, WHITE),
      dot(width * 0.08, height * 1.02, height * 0.5, WHITE),
    ),
    withOpacity(
      0.14,
      shape(
        `M0 ${height * 0.8}Q${width * 0.25} ${height * 0.62} ${width * 0.5} ${height * 0.8}T${width} ${height * 0.74}V${height}H0Z`,
        WHITE,
      ),
    ),
    name ? withOpacity(0.3, icon(name, 'fill', WHITE, width * 0.84, height * 0.5, Math.min(height * 0.62, 120))) : '',
  );

interface Sky {
  colours: string[];
  ground: string;
  sun?: string;
  moon?: boolean;
}

const SKIES: Record<string, Sky> = {
  '': {colours: ['#4a9df0', '#9fd0ff'], ground: '#6bb0f5'},
  _morning: {colours: ['#3a8ae0', '#6fb2f0', '#ffd9a6'], ground: '#5aa8ee', sun: '#fff1b8'},
  _afternoon: {colours: ['#ee8a4a', '#f9b56a', '#ffdc9c'], ground: '#e78f50', sun: '#fff3c9'},
  _night: {colours: ['#27407f', '#4b68b4', '#8792d6'], ground: '#33508f', moon: true},
  _deepnight: {colours: ['#101a3c', '#22336b', '#3c4f92'], ground: '#182552', moon: true},
};

const sky = ({colours, ground}: Sky, height: number, width: number, tall: number, ...above: string[]): Drawing =>
  drawing(width, height, box(0, 0, width, height, 0, colours), ...above, hills(width, height, ground, tall));

const sunAt = (x: number, y: number, size: number, colour: string) =>
  withOpacity(0.25, dot(x, y, size * 1.7, colour)) + dot(x, y, size, colour);

/** The sky of a card. Sun, moon and clouds keep to the upper edge, because the card's text is in the middle. */
function cardSky(look: Sky, height: number): Drawing {
  const {sun, moon} = look;
  const stars = [star(34, 24, 8), star(92, 36, 5), star(156, 16, 6), star(222, 30, 7), star(272, 14, 5)];
  const clouds = [cloud(46, 30, 42, WHITE), cloud(122, 20, 26, WHITE), cloud(256, 28, 34, WHITE)];
  return sky(
    look,
    height,
    CARD,
    0.22,
    sun ? sunAt(CARD - 34, 27, 15, sun) : '',
    moon
      ? icon('moon', 'fill', '#fff3c9', CARD - 32, 28, 34) + withOpacity(0.8, ...stars)
      : withOpacity(0.5, ...clouds),
  );
}

const skies = Object.fromEntries(
  Object.entries(SKIES).flatMap(([time, look]) => [
    [`home_bg${time}`, cardSky(look, 189)],
    [`home_bg${time}_small`, cardSky(look, 110)],
    [`home_bg${time}_blur`, drawing(CARD, 189, box(0, 0, CARD, 189, 0, look.colours))],
    ...(time ? [[`home${time}`, cardSky(look, 90)]] : []),
  ]),
);

/** The progress through three steps: a bar for the current step, dots for the others. */
const steps = (now: number) =>
  [1, 2, 3]
    .map(n =>
      n === now ? box(150 + n * 20, 136, 16, 5, 2.5, WHITE) : withOpacity(0.5, dot(157 + n * 20, 138.5, 2.5, WHITE)),
    )
    .join('');
const step = (now: number, name: string) => {
  const ground = band(150, ['#5ca8f4', BLUE], name);
  return {...ground, content: ground.content + steps(now)};
};

const placeholderRow = (top: number) =>
  dot(31, top + 16, 16, '#f0f2f4') +
  box(58, top + 2, 90, 10, 3, '#f0f2f4') +
  box(58, top + 22, 300, 8, 3, '#f4f6f7') +
  box(58, top + 37, 210, 8, 3, '#f4f6f7');

const titleEnd = (turn: boolean) =>
  drawing(24, 24, shape(turn ? 'M0 4H20L14 12L20 20H0Z' : 'M24 4H4L10 12L4 20H24Z', '#cfe6fe'));

/** Background pictures. */
export const backgrounds: Record<string, Drawing> = {
  ...skies,
  // Logging in
  bg: band(100, ['#5ca8f4', BLUE]),
  login_bg: drawing(
    PAGE,
    812,
    box(0, 0, PAGE, 812, 0, ['#eaf4ff', WHITE, WHITE]),
    cloud(64, 138, 60, '#dcecfe') + cloud(322, 262, 48, '#e3f0fe'),
    dot(188, 486, 92, ['#e0f0ff', '#f6fbff']),
    icon('book-open-text', 'duotone', '#5eaefc', 184, 500, 132),
    stroke('M250 470C292 456 312 420 296 392', SKY, 2, 'stroke-dasharray="1 7"'),
    icon('paper-plane-tilt', 'fill', '#7dbdfc', 296, 366, 38),
    cloud(88, 424, 40, '#d5e9fd'),
    icon('star-four', 'fill', '#ffd98a', 282, 540, 12) + icon('star-four', 'fill', '#bfdffd', 92, 540, 10),
    shape('M0 690Q90 646 190 686T375 670V812H0Z', '#eaf4ff'),
    shape('M0 722Q110 686 220 718T375 708V812H0Z', '#d8ecff'),
  ),
  steo_1_bg: step(1, 'device-mobile'),
  step_2_bg: step(2, 'identification-card'),
  step_3_bg: step(3, 'student'),
  splash_logo_bg: splashScreen,
  icon_publish_bg: drawing(
    PAGE,
    300,
    box(0, 0, PAGE, 300, 0, [WHITE, MIST]),
    shape('M0 250Q100 214 200 246T375 236V300H0Z', '#d8ecff'),
  ),
  // The user's own page
  mine_center_scenery: drawing(
    PAGE,
    170,
    box(0, 0, PAGE, 170, 0, ['#cfe6fe', '#eaf4ff']),
    // the clouds leave room for the greeting, the name and the arrow that the 我的 tab shows over this picture
    withOpacity(0.6, cloud(34, 32, 46, WHITE), cloud(246, 30, 40, WHITE), cloud(326, 132, 52, WHITE)),
    hills(PAGE, 170, '#dcedff'),
  ),
  mine_default_bg: sky(
    {colours: ['#3f86cf', '#7fb9ef', '#cfe7fb'], ground: '#4d8fce'},
    PAGE,
    PAGE,
    0.34,
    sunAt(PAGE - 60, 135, 30, '#fff1b8'),
    withOpacity(0.5, cloud(251, 97.5, 45, WHITE), cloud(349, 225, 57, WHITE), cloud(38, 82.5, 39, WHITE)),
  ),
  user_homepage_background: drawing(
    PAGE,
    PAGE,
    box(0, 0, PAGE, PAGE, 0, ['#4f7f6b', '#7fb08f', '#d5e6c8']),
    withOpacity(0.16, icon('chalkboard-teacher', 'fill', WHITE, 262, 140, 190)),
    hills(PAGE, PAGE, '#5d9478', 0.3),
  ),
  integral_bg: band(180, ['#ffc14d', ORANGE], 'coins'),
  mine_wallet_illustration: drawing(
    PAGE,
    90,
    withOpacity(0.35, shape('M0 60Q90 24 190 56T375 44V90H0Z', WHITE)),
    icon('wallet', 'duotone', WHITE, 292, 42, 60),
    icon('coins', 'duotone', '#ffe08a', 92, 54, 40),
    shape('M0 78Q110 56 220 76T375 70V90H0Z', WHITE),
  ),
  mileage_illustration: drawing(
    PAGE,
    90,
    withOpacity(0.35, shape('M0 60Q90 24 190 56T375 44V90H0Z', WHITE)),
    stroke('M40 74Q120 30 190 56T330 30', WHITE, 2, 'stroke-dasharray="1 7"'),
    icon('map-pin', 'fill', '#ffe08a', 40, 58, 30),
    icon('flag-pennant', 'fill', WHITE, 338, 22, 30),
    shape('M0 80Q110 60 220 78T375 72V90H0Z', '#f2f6f9'),
  ),
  // Groups
  class_bg: band(200, ['#8fcf8b', '#6fb98a'], 'chalkboard-teacher'),
  column_top_bg: band(200, ['#5ca8f4', BLUE], 'newspaper'),
  column_header_bg: band(140, ['#5ca8f4', BLUE], 'newspaper'),
  column_bg: drawing(
    PAGE,
    144,
    box(0, 0, PAGE, 144, 0, ['#f0f8ff', '#e0f0ff']),
    shape('M0 118Q100 92 200 116T375 106V144H0Z', '#cfe6fe'),
    withOpacity(0.7, cloud(60, 36, 50, WHITE), cloud(330, 50, 60, WHITE)),
  ),
  school: band(136, ['#9bd477', '#85c668'], 'graduation-cap'),
  school_detail_bg: band(200, ['#9bd477', '#85c668'], 'buildings'),
  star_bg: band(160, ['#f07a45', '#e25a3c']),
  add_class_bg: drawing(
    308,
    120,
    shape('M0 120C12 72 52 88 76 52C104 12 204 12 232 52C256 88 296 72 308 120Z', ['#cfe9cd', '#eaf6e9']),
    icon('student', 'duotone', GREEN, 52, 52, 40),
    icon('book-open', 'duotone', ORANGE, 258, 52, 38),
    star(96, 20, 12) + star(214, 18, 10),
  ),
  wexastar_bg: drawing(
    PAGE,
    33,
    shape('M0 18Q94 0 188 14T375 8V33H0Z', ['#ffe9b0', '#fff8e5']),
    shape('M0 26Q110 12 220 24T375 20V33H0Z', '#fff3d4'),
  ),
  wexa_schoolstar_bg: drawing(
    256,
    116,
    shape('M0 116C20 78 44 82 60 52C82 10 174 10 196 52C212 82 236 78 256 116Z', ['#ffefc4', '#fffaf0']),
    laurel(-1),
    laurel(1),
    icon('star-four', 'fill', '#ffd35c', 36, 44, 14),
    icon('star-four', 'fill', '#ffd35c', 222, 34, 11),
  ),
  // Invitations
  invitation_bg: drawing(
    305,
    200,
    box(0, 0, 305, 200, 0, ['#5ca8f4', BLUE]),
    withOpacity(0.16, dot(270, 20, 90, WHITE), dot(24, 190, 70, WHITE)),
    withOpacity(0.6, star(40, 40, 12), star(264, 60, 14), star(230, 26, 8)),
  ),
  invitation_bottom: drawing(
    305,
    45,
    box(0, 0, 305, 45, 0, WHITE),
    shape('M0 22Q80 2 160 20T305 14V45H0Z', '#8fc7ff'),
    shape('M0 34Q90 16 180 32T305 26V45H0Z', BLUE),
  ),
  invitation_illustration: drawing(
    PAGE,
    150,
    band(150, ['#5ca8f4', BLUE]).content,
    icon('envelope-open', 'duotone', WHITE, 188, 76, 110),
    icon('heart', 'fill', '#ffb3a8', 188, 66, 26),
    icon('user-circle', 'duotone', '#d8ecff', 78, 84, 58),
    icon('user-circle', 'duotone', '#ffe9b0', 298, 84, 58),
  ),
  invitation_illustration_bg: band(150, ['#5ca8f4', BLUE]),
  letter: drawing(
    345,
    163,
    box(0, 0, 345, 163, 0, ['#fff6e3', '#ffe9c4']),
    shape('M0 0L172.5 92L345 0V10L172.5 104L0 10Z', '#ffd998'),
    dot(172.5, 98, 26, ['#ff8b7f', RED]),
    icon('pen-nib', 'fill', WHITE, 172.5, 98, 28),
    withOpacity(
      0.5,
      ...[0, 1, 2].map(n => box(28, 96 + n * 14, 84 - n * 18, 4, 2, '#e8c58a')),
      ...[0, 1, 2].map(n => box(233, 96 + n * 14, 84 - n * 18, 4, 2, '#e8c58a')),
    ),
    words('给你的一封信', '#a8702c', 172.5, 38, 22, 16),
  ),
  // Small backgrounds
  alert_bg: drawing(
    290,
    48,
    withOpacity(0.14, dot(262, 4, 44, WHITE), dot(20, 52, 34, WHITE)),
    withOpacity(0.35, star(44, 16, 9), star(236, 32, 8), star(70, 34, 6)),
  ),
  bg_color_search: drawing(PAGE, 64, box(0, 0, PAGE, 64, 0, ['#5ca8f4', BLUE])),
  title_bg_center: drawing(140, 24, box(0, 0, 140, 24, 0, MIST)),
  title_bg_left: titleEnd(false),
  title_bg_right: titleEnd(true),
  placeholder_comment: drawing(PAGE, 198, ...[16, 80, 144].map(placeholderRow)),
};

/** One side of a laurel wreath around a round picture. */
function laurel(side: 1 | -1): string {
  const leaf = (n: number, radius: number, lean: number, colour: string) => {
    const angle = 118 - n * 14.5;
    const [x, y] = [
      128 + side * Math.sin((angle * Math.PI) / 180) * radius,
      58 - Math.cos((angle * Math.PI) / 180) * radius,
    ];
    return rotated(side * (angle + lean), x, y, oval(x, y, 9, 3.6, colour));
  };
  return [0, 1, 2, 3, 4, 5].map(n => leaf(n, 64, 35, GOLD) + leaf(n, 54, -35, '#ffd35c')).join('');
}
