import {BLUE, GOLD, GREEN, GREY, MIST, ORANGE, PALE, RED, ROSE, SILVER, SKY, SLATE, VIOLET, WHITE} from './palette';
import {
  box,
  cloud,
  type Drawing,
  dot,
  drawing,
  icon,
  logo,
  oval,
  pill,
  rotated,
  shape,
  stroke,
  withOpacity,
  wordMark,
  words,
} from './shapes';

const star = (x: number, y: number, size: number, colour: string) => icon('star-four', 'fill', colour, x, y, size);

/** The picture of an empty list: a pale icon on a hill, with a small icon (`companion`) beside it. */
const empty = (name: string, companion: string, colour = '#7db8f5') =>
  drawing(
    160,
    120,
    shape('M14 96C10 58 34 62 48 38C62 14 104 12 116 38C126 58 152 62 147 96Z', ['#e6f2ff', '#f6fbff']),
    cloud(36, 34, 24, '#d5e9fd'),
    oval(80, 97, 62, 6, '#dcebfa'),
    icon(name, 'duotone', colour, 80, 62, 74),
    dot(122, 34, 13, WHITE),
    icon(companion, 'fill', '#a9d2fb', 122, 34, 15),
    star(28, 62, 9, '#bfdffd'),
    star(136, 72, 7, '#ffd98a'),
    dot(47, 20, 2.5, '#ffd98a'),
  );

const confetti = (width: number, height: number) =>
  [
    [0.1, 0.3, RED],
    [0.2, 0.1, GOLD],
    [0.86, 0.14, BLUE],
    [0.93, 0.42, GREEN],
    [0.05, 0.62, SKY],
    [0.76, 0.04, ROSE],
  ]
    .map(([x, y, colour], n) => {
      const [left, top] = [Number(x) * width, Number(y) * height];
      return n % 2
        ? dot(left, top, 3, String(colour))
        : rotated(30 + n * 25, left, top, box(left, top, 9, 4, 2, String(colour)));
    })
    .join('');

/**
 * The picture of a guide card: a sheet with an icon for its topic, and a small round icon (`companion`) for the action.
 */
const guide = (name: string, companion: string, colour = BLUE, ground = ['#d8ecff', '#f0f8ff']) =>
  drawing(
    200,
    140,
    dot(100, 72, 62, ground),
    box(50, 26, 100, 96, 10, 'rgba(58,123,185,0.14)'),
    box(48, 22, 104, 96, 10, WHITE),
    icon(name, 'duotone', colour, 100, 60, 58),
    box(70, 95, 60, 5, 2.5, '#e3ebf2'),
    box(80, 105, 40, 5, 2.5, '#eef3f7'),
    dot(154, 108, 18, WHITE),
    dot(154, 108, 15, colour),
    icon(companion, 'bold', WHITE, 154, 108, 17),
    confetti(200, 140),
  );

/** The picture for a success (`happy`) or a failure. */
const result = (name: string, colour: string, ground: string[], happy: boolean) =>
  drawing(
    180,
    120,
    oval(90, 108, 50, 5, '#e8eef3'),
    dot(90, 58, 46, ground),
    icon(name, 'duotone', colour, 90, 58, 62),
    happy ? confetti(180, 120) : cloud(40, 36, 30, '#e1e7ec') + cloud(146, 50, 24, '#e9eef2'),
  );

const plane = (x: number, y: number, size: number, colour: string) =>
  icon('paper-plane-tilt', 'fill', colour, x, y, size);

const photo = (width: number, height: number, radius = 0) =>
  drawing(
    width,
    height,
    box(0, 0, width, height, radius, ['#eef2f5', '#e4eaee']),
    icon('image', 'duotone', '#b9c4cc', width / 2, height / 2, Math.min(width, height) * 0.42),
  );

/** Rays of light that fade outwards. They rotate behind a gift. */
const rays = (radius: number, count: number, colour: string) =>
  `<radialGradient id="rays" gradientUnits="userSpaceOnUse" cx="${radius}" cy="${radius}" r="${radius}"><stop offset=".2" stop-color="${colour}" stop-opacity=".75"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>` +
  Array.from({length: count}, (_, n) =>
    rotated(
      (n * 360) / count,
      radius,
      radius,
      shape(`M${radius} ${radius}L${radius - radius * 0.13} 0H${radius + radius * 0.13}Z`, 'url(#rays)'),
    ),
  ).join('');

/** Empty lists, guide cards, results and the logo. */
export const illustrations: Record<string, Drawing> = {
  // Empty lists
  default_add_collections: empty('books', 'plus-circle'),
  default_article: empty('article', 'pencil-simple'),
  default_collection: empty('folder-open', 'star'),
  defauly_collection: empty('bookmarks-simple', 'star'),
  default_comment: empty('chat-circle-dots', 'heart'),
  default_communicate: empty('chats-circle', 'hand-waving'),
  default_find: empty('binoculars', 'question'),
  default_find_no_follow: empty('users', 'plus-circle'),
  default_find_teacher: empty('chalkboard-teacher', 'magnifying-glass'),
  default_lazy_administrator: empty('hammer', 'moon', '#9db7cf'),
  default_list: empty('tray', 'leaf'),
  default_no_cannot_find: empty('file-magnifying-glass', 'question'),
  default_no_content: empty('notepad', 'leaf'),
  default_no_follow: empty('user-circle-plus', 'heart'),
  default_no_following: empty('newspaper', 'heart'),
  default_no_school: empty('graduation-cap', 'plus-circle'),
  mine_school_pic: empty('buildings', 'map-pin'),
  default_older_empty: empty('note-blank', 'pencil-simple'),
  default_radar: empty('broadcast', 'users'),
  default_review: empty('chat-centered-text', 'star'),
  default_school: empty('buildings', 'graduation-cap'),
  default_site: empty('chalkboard', 'users'),
  default_very_good: empty('hands-clapping', 'star', '#ffb95e'),
  mileage_empty: empty('road-horizon', 'map-pin'),
  default_comment_feed_detail: drawing(
    60,
    46,
    oval(30, 43, 22, 2.5, '#e8eef3'),
    icon('armchair', 'duotone', '#a9c6e0', 30, 22, 42),
  ),
  // While a picture loads
  default_photo: photo(120, 120),
  default_article_bg: photo(345, 180),
  default_article_small_bg: photo(110, 80),
  banner_photo: photo(345, 130),
  // Guide cards
  photo1: guide('article', 'check'),
  photo2: guide('hand-heart', 'heart', ROSE, ['#ffe3ea', '#fff5f7']),
  photo3: guide('trophy', 'star', ORANGE, ['#ffedcf', '#fff9ef']),
  guide_article: guide('article', 'pencil-simple'),
  guide_class: guide('chalkboard-teacher', 'users', GREEN, ['#dcf3db', '#f4fbf3']),
  guide_column: guide('newspaper', 'star'),
  guide_column_add: guide('newspaper', 'plus'),
  guide_column_editor: guide('pen-nib', 'newspaper'),
  guide_column_list: guide('list-star', 'newspaper'),
  guide_out_ediot: guide('pen-nib', 'sign-out', SLATE, ['#e6ebef', '#f6f8fa']),
  invite_students: guide('student', 'plus', GREEN, ['#dcf3db', '#f4fbf3']),
  finish_the_job: guide('notebook', 'check', GREEN, ['#dcf3db', '#f4fbf3']),
  submitted_successfully: guide('paper-plane-tilt', 'check', ORANGE, ['#ffedcf', '#fff9ef']),
  user_guide_class: guide('chalkboard-teacher', 'hand-pointing', GREEN, ['#dcf3db', '#f4fbf3']),
  user_guide_column_edit: guide('pencil-line', 'hand-pointing'),
  user_guide_column_list: guide('list-star', 'hand-pointing'),
  user_guide_forum_list: guide('stack', 'hand-pointing', '#b08a52', ['#f5e9d6', '#fdf9f3']),
  user_guide_my_column: guide('newspaper', 'user'),
  user_guide_proposition_anthology: guide('books', 'hand-pointing', VIOLET, ['#e6e2ff', '#f8f7ff']),
  user_guide_recommend_column: guide('newspaper', 'thumbs-up'),
  // Results
  official_teacher: drawing(
    167,
    116,
    dot(83, 58, 50, ['#fff0c9', '#fffaf0']),
    icon('certificate', 'duotone', ORANGE, 83, 56, 84),
    dot(120, 88, 16, WHITE),
    icon('seal-check', 'fill', GOLD, 120, 88, 30),
    confetti(167, 116),
  ),
  illustration_reward_success: result('hand-heart', ROSE, ['#ffe0e6', '#fff4f6'], true),
  illustration_reward_fail: result('wallet', GREY, ['#e9eef2', '#f7f9fa'], false),
  pay_phone: result('device-mobile', BLUE, ['#d8ecff', '#f3faff'], true),
  flower: result('flower-tulip', ROSE, ['#ffe0e6', '#fff4f6'], true),
  appreciate_pic: drawing(
    220,
    70,
    ...(['heart', 'flower-tulip', 'dog'] as const).flatMap((name, n) => [
      dot(
        40 + n * 70,
        35,
        28,
        [
          ['#ffe3e8', '#ffc8d2'],
          ['#fff0d6', '#ffdca3'],
          ['#dceeff', '#b8dcff'],
        ][n],
      ),
      icon(name, 'fill', ['#f5536f', '#ff7a59', '#3a7bb9'][n], 40 + n * 70, 35, 34),
    ]),
  ),
  details_window_illustration: drawing(
    280,
    120,
    dot(140, 74, 46, ['#ffb3a8', RED]),
    icon('hand-heart', 'fill', WHITE, 140, 72, 58),
    icon('heart', 'fill', ROSE, 70, 48, 26),
    icon('heart', 'fill', '#ffc8d2', 212, 36, 32),
    confetti(280, 120),
  ),
  reward_class: drawing(
    223,
    91,
    shape('M0 91C8 60 36 66 52 42C74 8 150 8 172 42C188 66 214 60 223 91Z', ['#cfe7ff', '#f0f8ff']),
    icon('confetti', 'duotone', ORANGE, 34, 36, 34),
    icon('balloon', 'duotone', ROSE, 192, 36, 36),
    confetti(223, 91),
  ),
  reward_success: drawing(
    46,
    46,
    dot(23, 23, 23, WHITE),
    dot(23, 23, 20, ['#93d68f', GREEN]),
    icon('check', 'bold', WHITE, 23, 23, 24),
  ),
  reward_failure: drawing(
    46,
    46,
    dot(23, 23, 23, WHITE),
    dot(23, 23, 20, ['#ff8b7f', RED]),
    icon('x', 'bold', WHITE, 23, 23, 22),
  ),
  giftbox_cover: drawing(
    136,
    52,
    shape('M68 28C54 -2 26 0 34 17C38 27 54 28 68 28C82 28 98 27 102 17C110 0 82 -2 68 28Z', ['#ffe08a', '#ffc94d']),
    shape('M68 28C60 14 44 8 44 16C45 23 56 26 68 28C80 26 91 23 92 16C92 8 76 14 68 28Z', '#eaa92c'),
    box(0, 27, 136, 25, 5, ['#ff9288', RED]),
    box(58, 27, 20, 25, 0, ['#ffe08a', '#ffc94d']),
  ),
  giftbox_inside: drawing(136, 31, shape('M18 0H118L128 31H8Z', ['#8f2f2f', '#c24141'])),
  giftbox_outside: drawing(
    136,
    94,
    shape('M8 0H128V86Q128 94 120 94H16Q8 94 8 86Z', ['#f96a63', '#e04a48']),
    box(58, 0, 20, 94, 0, ['#ffd35c', '#f5b93a']),
  ),
  adornment: drawing(257, 257, rays(128.5, 16, '#ffce3c')),
  light: drawing(240, 240, dot(120, 120, 62, 'rgba(255,206,60,0.16)'), rays(120, 12, '#ffce3c')),
  // Letters, invitations and the wallet
  home_letter_pop: drawing(
    288,
    318,
    shape('M20 120L144 30L268 120V290Q268 302 256 302H32Q20 302 20 290Z', '#3a7bb9'),
    box(46, 50, 196, 180, 8, WHITE),
    icon('feather', 'duotone', BLUE, 144, 108, 64),
    ...[0, 1, 2].map(n => box(78, 156 + n * 16, n === 2 ? 84 : 132, 5, 2.5, '#dfe9f2')),
    shape('M20 132L144 222L268 132V290Q268 302 256 302H32Q20 302 20 290Z', ['#8fc7ff', BLUE]),
    stroke('M24 298L118 206M264 298L170 206', 'rgba(255,255,255,0.35)', 2),
    confetti(288, 60),
  ),
  home_letter_open: pill('打开来信', {width: 93, height: 40, ground: ['#ffc94d', ORANGE]}),
  invitation_pic_title: drawing(
    210,
    54,
    words('邀请函', WHITE, 105, 27, 40, 24),
    stroke('M4 27H32M178 27H206', WHITE, 1.5),
    star(40, 27, 8, '#ffe08a') + star(170, 27, 8, '#ffe08a'),
  ),
  mileage_button: pill('了解里程', {width: 140, height: 40, ground: BLUE}),
  // The logo
  logo: drawing(182, 74, logo(2, 14, 46), wordMark(63, 25, 23.5, BLUE)),
  about_us_logo: drawing(90, 90, logo(5, 5, 80)),
  wexa_logo_slogan: drawing(
    200,
    96,
    logo(10, 6, 48),
    wordMark(74, 18.5, 23, BLUE),
    words('开启你的写作之旅', SLATE, 100, 80, 20),
  ),
  splash_logo: drawing(172, 48, wordMark(28, 12, 24, WHITE)),
  splash_logo_slogan: drawing(
    240,
    90,
    logo(30, 2, 44, WHITE, BLUE),
    wordMark(90, 13, 22, WHITE),
    words('开启你的写作之旅', WHITE, 120, 72, 20),
  ),
  text: drawing(
    260,
    76,
    words('开启你的', WHITE, 92, 19, 30, 6),
    words('写作之旅', WHITE, 168, 58, 30, 6),
    stroke('M8 58H96M168 19H252', 'rgba(255,255,255,0.45)', 1.2),
  ),
  // flies over the logo in the middle of the splash screen
  airplane: drawing(
    260,
    130,
    stroke('M14 112C28 44 92 8 150 18C176 22 194 32 206 44', 'rgba(255,255,255,0.7)', 2, 'stroke-dasharray="1 7"'),
    plane(226, 40, 44, WHITE),
  ),
  icon_document_library_logo: drawing(
    190,
    56,
    icon('books', 'duotone', WHITE, 30, 28, 50),
    words('作文素材库', WHITE, 124, 28, 24, 12),
  ),
  wexa_schoolstar: drawing(
    132,
    25,
    shape('M0 7H24V25H0L7 16ZM132 7H108V25H132L125 16Z', '#d9842a'),
    box(14, 0, 104, 21, 3, ['#ffc94d', ORANGE]),
    words('校园之星', WHITE, 66, 10.5, 13, 16),
    star(30, 10.5, 8, WHITE) + star(102, 10.5, 8, WHITE),
  ),
  wexa_star_medal: drawing(
    305,
    286,
    shape('M96 0H136L168 74H128ZM209 0H169L137 74H177Z', '#f0605a'),
    shape('M108 0H120L150 70H140ZM197 0H185L155 70H165Z', '#ffb3a8'),
    withOpacity(0.25, dot(152.5, 169, 116, '#ffe08a')),
    ...Array.from({length: 24}, (_, n) => rotated(n * 15, 152.5, 169, box(148.5, 64, 8, 24, 4, '#ffd35c'))),
    dot(152.5, 169, 95, ['#ffe08a', '#ffae00']),
    dot(152.5, 169, 86, '#fff6dd'),
    icon('crown-simple', 'fill', '#ffc21f', 152.5, 58, 40),
  ),
  pic_dashed: drawing(
    104,
    104,
    stroke('M6 1H98Q103 1 103 6V98Q103 103 98 103H6Q1 103 1 98V6Q1 1 6 1Z', '#d2d2d2', 1.2, 'stroke-dasharray="4 4"'),
  ),
  have_a_look_bg: drawing(
    220,
    90,
    shape('M0 90C10 58 40 66 56 40C76 8 146 8 164 40C180 66 210 58 220 90Z', ['#dcf3db', '#f4fbf3']),
    icon('confetti', 'duotone', ORANGE, 34, 32, 30),
    icon('student', 'duotone', GREEN, 190, 34, 32),
  ),
  splash_photo: drawing(
    280,
    200,
    dot(140, 104, 86, ['#d8ecff', MIST]),
    icon('book-open-text', 'duotone', BLUE, 136, 118, 130),
    plane(214, 46, 44, SKY),
    cloud(52, 60, 44, '#d5e9fd'),
    star(236, 120, 14, GOLD) + star(38, 128, 10, PALE) + star(92, 28, 9, SILVER),
  ),
};
