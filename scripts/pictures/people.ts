import {
  BLUE,
  BROWN,
  GOLD,
  GREEN,
  GREY,
  INK,
  MIST,
  ORANGE,
  PALE,
  RED,
  ROSE,
  SILVER,
  SKY,
  SLATE,
  VIOLET,
  WHITE,
} from './palette';
import {
  boldIcon,
  box,
  type Drawing,
  dot,
  drawing,
  type Fill,
  filledIcon,
  icon,
  iconOnDisc,
  oval,
  pill,
  shape,
  stroke,
  thinIcon,
  twoToneIcon,
  words,
} from './shapes';

interface Look {
  ground: Fill;
  hair: string;
  shirt: string;
  /** SVG paths of the hair behind the head (`back`) and over the forehead (`front`). */
  back?: string;
  front: string;
  glasses?: boolean;
}

const SKIN = '#ffdcc2';

/** A pupil's head and shoulders, on a square that a round frame can crop. */
const face = ({ground, hair, shirt, back, front, glasses}: Look) =>
  drawing(
    80,
    80,
    box(0, 0, 80, 80, 0, ground),
    back ? shape(back, hair) : '',
    shape('M12 80C12 65 24 60 34 58L46 58C56 60 68 65 68 80Z', shirt),
    shape('M34 50H46V59Q40 66 34 59Z', '#f6c6a5'),
    shape('M32 58L40 67L48 58L52 61L41 74H39L28 61Z', 'rgba(255,255,255,0.75)'),
    oval(40, 38, 15, 17, SKIN),
    oval(25, 40, 3, 4, SKIN) + oval(55, 40, 3, 4, SKIN),
    shape(front, hair),
    dot(34, 40, 1.7, INK) + dot(46, 40, 1.7, INK),
    oval(30, 45, 2.6, 1.6, '#ffb9a3') + oval(50, 45, 2.6, 1.6, '#ffb9a3'),
    stroke('M37 47Q40 50 43 47', '#d9795f', 1.6),
    glasses
      ? stroke('M38 40A4.6 4.6 0 1 1 37.9 39.6M51 40A4.6 4.6 0 1 1 50.9 39.6M38 39.5Q40 38.5 41.8 39.5', SLATE, 1.3)
      : '',
  );

const nobody = (ground: Fill, colour: string) =>
  drawing(
    80,
    80,
    box(0, 0, 80, 80, 0, ground),
    dot(40, 32, 14, colour),
    shape('M12 80C12 58 26 51 40 51S68 58 68 80Z', colour),
  );

/** A small label for a user's type or role. */
const label = (text: string, ground: Fill, sign?: string) => pill(text, {height: 18, ground, icon: sign, radius: 4});
const stars = (text: string, ground: Fill) => pill(text, {height: 18, ground, icon: 'star', radius: 4});

const follow = {
  none: {ground: BLUE, icon: 'plus', text: '关注'},
  one: {ground: '#f0f0f0', colour: GREY, icon: 'check', text: '已关注'},
  both: {ground: '#f0f0f0', colour: GREY, icon: 'arrows-left-right', text: '相互关注'},
};
const followButton = (state: keyof typeof follow, height: number, width?: number) =>
  pill(follow[state].text, {...follow[state], height, width, radius: 4});

const place = (n: number, ground: Fill, ribbon: string) =>
  drawing(
    26,
    30,
    shape('M6 16L2 29L8 27L11 30L14 18ZM20 16L24 29L18 27L15 30L12 18Z', ribbon),
    dot(13, 12, 12, ground),
    dot(13, 12, 9, 'rgba(255,255,255,0.28)'),
    icon(['number-one', 'number-two', 'number-three'][n - 1], 'bold', WHITE, 13, 12, 15),
  );

/** Avatars, labels, following, medals and the ways to log in and share. */
export const people: Record<string, Drawing> = {
  default_avatar: nobody(['#d8ecff', '#b9dcff'], WHITE),
  default_avatar_female1: face({
    ground: ['#ffe3ea', '#ffc9d6'],
    hair: '#5b4038',
    shirt: ROSE,
    back: 'M21 40C18 12 62 12 59 40L61 62Q40 68 19 62Z',
    front: 'M24 38C24 16 56 16 56 38C50 36 44 32 42 27C38 33 30 36 24 38Z',
  }),
  default_avatar_female2: face({
    ground: ['#fff1cf', '#ffe0a0'],
    hair: '#3c3a46',
    shirt: ORANGE,
    back: 'M24 36C10 26 6 46 14 56C20 54 24 48 25 42ZM56 36C70 26 74 46 66 56C60 54 56 48 55 42Z',
    front: 'M24 38C23 15 57 15 56 38C53 31 46 29 40 29S27 31 24 38Z',
  }),
  default_avatar_female3: face({
    ground: ['#e6e2ff', '#cfc8ff'],
    hair: '#6b4a2f',
    shirt: VIOLET,
    back: 'M22 46C16 12 64 12 58 46Q58 54 52 54H28Q22 54 22 46ZM40 6A8 8 0 1 1 39.9 6Z',
    front: 'M24 37C25 17 55 17 56 37C48 37 36 34 33 27C31 32 28 35 24 37Z',
    glasses: true,
  }),
  default_avatar_male1: face({
    ground: ['#d8ecff', '#aad5ff'],
    hair: '#3a3f4b',
    shirt: BLUE,
    front: 'M23 37C18 14 38 15 44 17C58 15 59 28 57 37C55 32 53 29 50 28C44 31 34 30 30 28C26 30 25 33 23 37Z',
  }),
  default_avatar_male2: face({
    ground: ['#dcf5dc', '#b5e6b4'],
    hair: '#4d382d',
    shirt: GREEN,
    front:
      'M23 38C20 24 24 17 31 18C35 12 45 14 47 17C57 16 59 28 57 38C56 33 54 30 51 30L47 26L43 30L38 26L34 30L30 28C26 31 24 34 23 38Z',
  }),
  default_avatar_male3: face({
    ground: ['#ffe9d4', '#ffd0a6'],
    hair: '#2f2f38',
    shirt: '#5b7fa6',
    front: 'M23 37C22 16 57 14 57 37C55 30 50 27 42 26C34 26 26 29 23 37Z',
    glasses: true,
  }),
  anonymous_avatar: drawing(
    80,
    80,
    box(0, 0, 80, 80, 0, ['#dfe5ea', '#c3ccd4']),
    icon('mask-happy', 'fill', WHITE, 40, 41, 54),
  ),
  anonymous: twoToneIcon('mask-happy', SLATE),
  avatar_mask: drawing(
    64,
    18,
    shape('M0 6Q32 14 64 6L58 17Q32 20 6 17Z', '#ffbc23'),
    box(4, 2, 56, 16, 8, ['#ffd04f', ORANGE]),
  ),
  home_avatar: drawing(
    84,
    84,
    dot(42, 42, 42, MIST),
    stroke('M42 2A40 40 0 0 1 82 42M42 82A40 40 0 0 1 2 42', SKY, 2),
    dot(70, 13, 4, GOLD),
    dot(13, 70, 3, BLUE),
  ),
  home_activity: iconOnDisc('flag-pennant', [ORANGE, '#ffbc23'], 32),
  more_user: iconOnDisc('dots-three', '#e8edf1', 26, GREY, 'bold'),
  user: iconOnDisc('user-plus', ORANGE, 44),
  accounts: iconOnDisc('identification-card', ORANGE, 44),
  other: twoToneIcon('user', BROWN),
  student: twoToneIcon('student', GREEN),
  teacher: twoToneIcon('chalkboard-teacher', GOLD),
  // Labels
  Identity_normal: label('学生', GREEN),
  Identity_teacher: label('老师', GOLD),
  Identity_parent: label('家长', BROWN),
  Identity_guest: label('嘉宾', BROWN),
  Identity_administrator: label('管理员', BLUE, 'shield-check'),
  Identity_onestar_edit: stars('一星编辑', '#8fc7ff'),
  Identity_twostar_edit: stars('二星编辑', '#5ca8f4'),
  Identity_threestar_edit: stars('三星编辑', VIOLET),
  Identity_fourstar_edit: stars('四星编辑', ORANGE),
  Identity_fivestar_edit: stars('五星编辑', RED),
  teacher_official: label('认证教师', ['#ffc21f', ORANGE], 'seal-check'),
  teacher_identy: label('老师', GOLD),
  // Following
  follow: boldIcon('plus', BLUE, 14),
  following: boldIcon('check', GREY, 14),
  follow_each_other: boldIcon('arrows-left-right', GREY, 14),
  follow_white: boldIcon('plus', WHITE, 14),
  class_detail_follow: boldIcon('plus', WHITE, 14),
  discovery_add_follow: iconOnDisc('plus', BLUE, 22, WHITE, 'bold'),
  story_follow: iconOnDisc('plus', ROSE, 22, WHITE, 'bold'),
  home_follow: followButton('none', 26, 72),
  home_following: followButton('one', 26, 72),
  home_follow_each_other: followButton('both', 26, 72),
  mine_attention: followButton('none', 28, 73),
  mine_following: followButton('one', 28, 73),
  mine_follow_each_other: followButton('both', 28, 73),
  mine_private_letter: pill('私信', {
    height: 28,
    width: 73,
    ground: WHITE,
    colour: BLUE,
    icon: 'chat-circle-dots',
    radius: 4,
  }),
  edit_information: pill('编辑资料', {
    height: 28,
    width: 126,
    ground: 'rgba(0,0,0,0.15)',
    icon: 'pencil-simple',
  }),
  small_follow: iconOnDisc('user-plus', MIST, 28, BLUE),
  small_following: iconOnDisc('user-check', '#f0f0f0', 28, PALE),
  small_follow_each_other: iconOnDisc('users', '#f0f0f0', 28, PALE),
  follow_people_white: thinIcon('user-plus', WHITE),
  following_people_white: thinIcon('user-check', WHITE),
  follow_people_each_other_white: thinIcon('users', WHITE),
  // Marks of honour
  crown: filledIcon('crown-simple', '#ffc21f'),
  star_crown: filledIcon('crown-simple', '#ffc21f', 22),
  class_star_crown: filledIcon('crown-simple', '#ffc21f'),
  mine_vip_crown: iconOnDisc('crown-simple', ['#ffdd52', ORANGE], 16),
  personal_vip_crown: iconOnDisc('crown-simple', ['#ffdd52', ORANGE], 22),
  no_1: place(1, ['#ffd84a', '#ffae00'], '#ff8f5a'),
  no_2: place(2, ['#cfdbe6', '#9fb3c6'], '#7fa7d0'),
  no_3: place(3, ['#e9b98c', '#c98b55'], '#b98c6a'),
  list_certification: filledIcon('seal-check', BLUE, 16),
  approve: filledIcon('seal-check', WHITE, 16),
  school_approve_small: filledIcon('seal-check', BLUE, 12),
  school_approve_medium: filledIcon('seal-check', BLUE, 14),
  wexal_certification: filledIcon('seal-check', GOLD, 18),
  school_service_large: iconOnDisc('seal-check', ['#5ca8f4', BLUE], 26),
  diamond: drawing(12, 12, shape('M6 0Q7 5 12 6Q7 7 6 12Q5 7 0 6Q5 5 6 0Z', '#ffce3c')),
  mine_female: iconOnDisc('gender-female', ROSE, 16, WHITE, 'bold'),
  mine_male: iconOnDisc('gender-male', BLUE, 16, WHITE, 'bold'),
  login_in_female: iconOnDisc('gender-female', [ROSE, '#ff9db0'], 60, WHITE, 'bold'),
  login_in_male: iconOnDisc('gender-male', ['#5ca8f4', BLUE], 60, WHITE, 'bold'),
  login_in_camera: thinIcon('camera', PALE, 34),
  // Accounts of other applications
  ...accounts(),
  count_email_sel: filledIcon('envelope-simple', BLUE),
  count_email_nor: thinIcon('envelope-simple', PALE),
  count_mobile_sel: filledIcon('device-mobile', BLUE),
  count_mobile_nor: thinIcon('device-mobile', PALE),
};

function accounts(): Record<string, Drawing> {
  const letterQ = (colour: string, size: number) =>
    `<g transform="scale(${size / 24})">${stroke('M12 5.5A6 6 0 1 1 11.9 5.5M13.6 14.6L17.6 18.8', colour, 2.6)}</g>`;
  const round = (size: number, ground: Fill, ...content: string[]) =>
    drawing(size, size, dot(size / 2, size / 2, size / 2, ground), ...content);
  const qq = (size: number, ground: Fill = '#38a8f5') => round(size, ground, letterQ(WHITE, size));
  const wechat = (size: number) => iconOnDisc('wechat-logo', '#5ac35c', size);
  const moments = (size: number) => iconOnDisc('aperture', '#8cc63f', size);
  const space = (size: number) => iconOnDisc('star', '#ffc21f', size);
  const sina = (size: number) => iconOnDisc('broadcast', '#f0605a', size, WHITE, 'bold');
  return {
    QQ: qq(50),
    share_QQ: qq(50),
    qq_login: qq(44),
    count_qq_sel: qq(24),
    count_qq_nor: qq(24, SILVER),
    wechat: wechat(50),
    share_wechat: wechat(50),
    wechat_login: wechat(44),
    pay_wechat: wechat(28),
    count_wechat_sel: wechat(24),
    count_wechat_nor: iconOnDisc('wechat-logo', SILVER, 24),
    moments: moments(50),
    share_moments: moments(50),
    qzone: space(50),
    save: iconOnDisc('download-simple', '#2b95fe', 50),
    share_qzone: space(50),
    sina: sina(50),
    share_sina: sina(50),
    pay_alipay: round(28, '#2f8ff0', words('支', WHITE, 14, 14, 18, 20)),
    wallet_nor: iconOnDisc('wallet', ORANGE, 28),
    wallet_not: iconOnDisc('wallet', SILVER, 28),
  };
}
