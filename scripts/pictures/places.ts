import {BLUE, BROWN, GOLD, GREEN, GREY, INK, ORANGE, RED, ROSE, SLATE, VIOLET, WHITE} from './palette';
import {box, type Drawing, drawing, filledIcon, iconOnDisc, pill, shape, thinIcon, twoToneIcon, words} from './shapes';

/** Icons of the groups to which a text can be contributed. Each kind of group has the same icon everywhere. */
const column = (size = 24) => twoToneIcon('newspaper', BLUE, size);
const classroom = (size = 24) => twoToneIcon('chalkboard-teacher', GREEN, size);
const school = (size = 24) => twoToneIcon('graduation-cap', GREEN, size);
const forum = (size = 24) => twoToneIcon('stack', BROWN, size);
const activity = (size = 24) => twoToneIcon('flag-pennant', ORANGE, size);
const anthology = (size = 24) => twoToneIcon('books', VIOLET, size);

const swirl = (size: number) =>
  `<g transform="scale(${size / 60})">${[
    shape('M30 10C36 12 38 16 35 20H24C24 15 29 15 30 10Z', '#a9744a'),
    box(19, 18, 22, 12, 6, '#a9744a'),
    box(14, 27, 32, 12, 6, '#9c693f'),
    box(9, 36, 42, 13, 6.5, '#8f5e37'),
    box(22, 29, 5, 7, 2.5, WHITE),
    box(33, 29, 5, 7, 2.5, WHITE),
    box(24, 31, 2.4, 4, 1.2, INK),
    box(34, 31, 2.4, 4, 1.2, INK),
  ].join('')}</g>`;

/** The four gifts for a text. */
function gifts(prefix: string, size: number): Record<string, Drawing> {
  const gift = (name: string, ground: string[], colour: string) => iconOnDisc(name, ground, size, colour);
  return {
    [`${prefix}_heart`]: gift('heart', ['#ffe3e8', '#ffc8d2'], '#f5536f'),
    [`${prefix}_flower`]: gift('flower-tulip', ['#fff0d6', '#ffdca3'], '#ff7a59'),
    [`${prefix}_dog`]: gift('dog', ['#dceeff', '#b8dcff'], '#3a7bb9'),
    [`${prefix}_shit`]: drawing(
      size,
      size,
      iconOnDisc('circle', ['#f3e8da', '#e3cfb5'], size, 'none').content,
      `<g transform="translate(${size * 0.19} ${size * 0.19})">${swirl(size * 0.62)}</g>`,
    ),
  };
}

const state = (text: string, ground: string[]) =>
  drawing(58, 22, shape('M0 0H47A11 11 0 0 1 47 22H0Z', ground), words(text, WHITE, 26, 11, 12, 12));

const flag = (height: number, ground: string[]) =>
  drawing(26, height, shape(`M0 0H26V${height}L13 ${height - 7}L0 ${height}Z`, ground));

/** Groups, the user's own page, rankings, gifts, and other icons at the start of rows. */
export const groupAndRankingIcons: Record<string, Drawing> = {
  // Where a text can be contributed
  contribute_activity: activity(26),
  contribute_class: classroom(26),
  contribute_collection: anthology(26),
  contribute_column: column(26),
  contribute_forum: forum(26),
  contribute_school: school(26),
  contribute_notice: twoToneIcon('megaphone-simple', RED, 26),
  contributor_community: twoToneIcon('globe-hemisphere-east', BLUE, 26),
  hand_homework_class: twoToneIcon('notebook', GREEN, 26),
  management_forum: forum(26),
  forum: forum(),
  my_section: forum(),
  discovery_section: forum(25),
  // The user's own page
  mine_: twoToneIcon('user-circle', BLUE),
  mine_activity: activity(),
  mine_class: classroom(),
  mine_column: column(),
  mine_collection: twoToneIcon('bookmarks-simple', ORANGE),
  mine_draft: twoToneIcon('note-pencil', SLATE),
  mine_open_article: twoToneIcon('article', BLUE),
  mine_private: twoToneIcon('lock-simple', ORANGE),
  mine_set: thinIcon('gear-six', INK),
  mine_center_set: thinIcon('gear-six', INK),
  mine_center_activity: activity(28),
  mine_center_article: twoToneIcon('article', BLUE, 28),
  mine_center_class: classroom(28),
  mine_center_collect: twoToneIcon('bookmarks-simple', ORANGE, 28),
  mine_center_column: column(28),
  mine_center_draft: twoToneIcon('note-pencil', SLATE, 28),
  mine_center_dynamic: twoToneIcon('camera', ROSE, 28),
  mine_center_invitation_code: twoToneIcon('ticket', ORANGE, 28),
  mine_center_private: twoToneIcon('lock-simple', ORANGE, 28),
  mine_center_review_center: twoToneIcon('stamp', BLUE, 28),
  mine_center_school: school(28),
  mine_center_work: twoToneIcon('notebook', GREEN, 28),
  mine_integral: twoToneIcon('coins', GOLD, 28),
  mine_invitation_code: twoToneIcon('user-plus', BLUE),
  mine_invitation_gift: twoToneIcon('gift', ROSE),
  mine_wallet: twoToneIcon('wallet', ORANGE, 28),
  mileage: twoToneIcon('road-horizon', BLUE, 28),
  vip_wexa: twoToneIcon('crown-simple', GOLD, 28),
  apply_teacher: twoToneIcon('chalkboard-teacher', GOLD),
  homepage_apply_teacher: thinIcon('seal-check', INK, 22),
  homepage_homepage_share: thinIcon('share-network', INK, 22),
  // A class and its homework
  review_homework: iconOnDisc('stamp', ['#7fb6f7', BLUE], 40),
  layout_homework: iconOnDisc('clipboard-text', ['#ffc46b', ORANGE], 40),
  member_management_group: iconOnDisc('users', ['#93d68f', GREEN], 40),
  hand_in_homework: iconOnDisc('paper-plane-tilt', ['#7fb6f7', BLUE], 40),
  my_homework: iconOnDisc('notebook', ['#93d68f', GREEN], 40),
  review_center: iconOnDisc('stamp', ['#7fb6f7', BLUE], 40),
  all_works: iconOnDisc('books', ['#7fb6f7', BLUE], 40),
  my_works: iconOnDisc('note-pencil', ['#ffc46b', ORANGE], 40),
  class_announcement: twoToneIcon('megaphone-simple', ORANGE),
  class_created_rising: twoToneIcon('trend-up', GREEN),
  school_service: iconOnDisc('lifebuoy', ['#93d68f', GREEN], 40),
  my_class: classroom(20),
  class_site_icon: classroom(20),
  special_column_icon: column(20),
  article_list_icon: twoToneIcon('ranking', BLUE, 20),
  active_user_icon: twoToneIcon('fire', ORANGE, 20),
  active_author: twoToneIcon('user-circle-check', ORANGE),
  school_active: filledIcon('fire', ORANGE, 14),
  column_blue: iconOnDisc('seal-check', ['#5ca8f4', BLUE], 24),
  column_green: iconOnDisc('plant', ['#93d68f', GREEN], 24),
  column_picture: thinIcon('image', '#b4b4b4', 30),
  anthology_weekly: twoToneIcon('calendar-dots', BLUE, 28),
  proposition_anthology: anthology(28),
  // An activity
  activity: activity(),
  activity_square: twoToneIcon('squares-four', ORANGE),
  activity_articlele: thinIcon('article', WHITE, 15),
  activity_people: thinIcon('users', WHITE, 15),
  ongoing_: state('进行中', ['#ffb34d', ORANGE]),
  finished: state('已结束', ['#b6bdc3', '#969ea5']),
  // Discovering
  discovery_active: twoToneIcon('fire', ORANGE, 25),
  discovery_column: column(25),
  discovery_emotion: twoToneIcon('heart', ROSE, 25),
  discovery_examination: twoToneIcon('exam', RED, 25),
  discovery_hot_section: twoToneIcon('fire-simple', RED, 25),
  discovery_novel: twoToneIcon('book-open', VIOLET, 25),
  discovery_plane: twoToneIcon('paper-plane-tilt', BLUE, 25),
  discovery_poetry: twoToneIcon('feather', GREEN, 25),
  discovery_ranking: twoToneIcon('ranking', GOLD, 25),
  discovery_school: twoToneIcon('graduation-cap', BLUE, 25),
  discovery_sentence: twoToneIcon('quotes', SLATE, 25),
  discovery_student: twoToneIcon('student', GREEN, 25),
  discovery_teacher: twoToneIcon('chalkboard-teacher', GOLD, 25),
  discovery_world: twoToneIcon('globe-hemisphere-east', BLUE, 25),
  find_campus_detail: twoToneIcon('buildings', GREEN),
  find_column_icon: column(),
  find_plate_column: filledIcon('newspaper', BLUE, 12),
  find_plate_icon: twoToneIcon('stack', BLUE, 25),
  discuss: twoToneIcon('chats-circle', BLUE),
  document: twoToneIcon('file-text', BLUE),
  school_square: twoToneIcon('buildings', GREEN),
  // Rankings, and marks of popular articles
  ranking_article: thinIcon('article', GREY, 14),
  ranking_hot_comment_article: filledIcon('chat-circle-dots', ORANGE, 14),
  ranking_integral: filledIcon('coins', GOLD, 16),
  ranking_most_read: filledIcon('eye', BLUE, 14),
  ranking_popular: filledIcon('fire', RED, 14),
  ranking_star_article: filledIcon('star', GOLD, 14),
  user_ranking: twoToneIcon('ranking', GOLD),
  hot: filledIcon('fire', RED, 16),
  hot_article: twoToneIcon('fire', RED),
  most_read: twoToneIcon('eye', BLUE),
  star_article: twoToneIcon('star', GOLD),
  popular_comment: twoToneIcon('chat-circle-dots', ORANGE),
  popularity_author: twoToneIcon('user-circle-plus', ROSE),
  popular_review: twoToneIcon('chat-centered-text', BLUE),
  pro_article: twoToneIcon('medal', GOLD),
  recommend: twoToneIcon('thumbs-up', BLUE),
  recommend_section: twoToneIcon('stack-plus', BROWN),
  specialRecommend: twoToneIcon('seal-check', ORANGE),
  specialRecommendt: twoToneIcon('sparkle', ORANGE),
  original: pill('原创', {height: 18, ground: BLUE, radius: 4}),
  reprint: pill('转载', {height: 18, ground: '#8e9aa3', radius: 4}),
  new: pill('新', {height: 16, width: 22, ground: RED}),
  neww: iconOnDisc('sparkle', RED, 16),
  profit: iconOnDisc('coins', ['#ffd35c', GOLD], 40),
  detail_coin: twoToneIcon('coins', GOLD),
  detail_reward: iconOnDisc('hand-coins', ['#ff8b7f', RED], 40),
  coffee: filledIcon('coffee', WHITE, 18),
  score_line: drawing(44, 7, shape('M1 4.5Q14 .5 43 1.6Q20 2.8 10 6.4Q18 3.4 1 4.5Z', RED)),
  wexa_schoolstar_tag: flag(46, ['#ff8d6b', RED]),
  // Gifts
  ...gifts('detail', 40),
  ...gifts('gift', 60),
  ...gifts('record', 36),
  ...gifts('success', 90),
  record_packet_red: iconOnDisc('envelope-simple', ['#ff8b7f', RED], 36, '#ffe08a'),
};
