import type {Tables} from '../database';
import {pictureUrl} from '../pictures';
import {LONG_DESCRIPTIONS} from './texts/groups';

type Fields = Tables['Group'];

type Own = 'abstUser' | 'creator' | 'tags';

export interface GroupData extends Omit<Fields, Own> {
  tags?: string[];
  /** The owner's nickname. `admins`, `members` and `followers` contain nicknames, too. */
  owner: string;
  admins?: string[];
  members?: string[];
  followers?: string[];
}

const plate = (name: string, owner: string, iconName: string, tags: string[], desc: string, more = {}): GroupData => ({
  subType: 'plate',
  name,
  owner,
  iconName: `discovery_${iconName}.png`,
  tags,
  desc,
  takesUnreviewed: true,
  ...more,
});

const column = (
  name: string,
  owner: string,
  relativePlate: string,
  followers: string[],
  desc: string,
  more = {},
): GroupData => ({
  subType: 'interest',
  status: 'recognized',
  name,
  owner,
  relativePlate,
  tags: [relativePlate],
  followers,
  desc,
  ...more,
});

export const PLATES = [
  plate('成长习作', '沈砚秋', 'student', ['记叙文', '议论文', '随笔'], '把日子写下来，写得像自己。'),
  plate('故事工坊', '叶知微', 'novel', ['童话', '科幻', '小说', '校园'], '这里的事情都没有发生过，除了心情。'),
  plate('科学手记', '裴远山', 'plane', ['天文', '植物', '物理', '生活', '地理', '动物'], LONG_DESCRIPTIONS.科学手记),
  plate('诗与书信', '温故', 'poetry', ['诗歌', '书信'], '写给某个人，或者写给所有人。'),
  plate('书页之间', '叶知微', 'world', ['读书笔记', '转载'], '读过的书，会在这里继续说话。'),
  plate('教师随笔', '裴远山', 'teacher', ['教学随笔', '写作课', '课堂设计', '家校之间'], '讲台这一边的人，也想说说。', {
    isTeacherPlate: true,
  }),
  plate('好文转载', '叶知微', 'world', ['散文', '小说', '科普'], '从别处带回来的好文章，请写明出处。', {
    isForReprints: true,
  }),
];

/** Enough followers for several pages. */
const MANY_READERS = [
  '苏木槿 陶然 林小满 沈砚秋 江一苇 陆听潮 许多多 顾北辰 程野 白鹭洲 温故 唐果',
  '裴远山 叶知微 何以舟 纪晴川 方小圆 祝余 孟夏 柳如眉 秦岭雪 高小帆 乔木木',
].flatMap(names => names.split(' '));

/** A long description: the limit for a column is 100 characters. */
const WEEKLY = `每个星期天，编辑部从故事工坊里挑出三个故事，印在这里。
我们喜欢奇怪的开头，也喜欢老实的结尾。
字数不限，短一点更好。
没有被选上也别难过，下一个星期天很快就到。
祝你写得开心。`;

export const COLUMNS = [
  column('意见箱', '站长老周', '成长习作', [], '哪里不好用，请写在这里。大家常问的几件事，下面先答了。', {
    coverImage: pictureUrl('letter', '意见箱'),
    isFeedbackColumn: true,
    status: 'unrecognized',
  }),
  column('海边来信', '陆听潮', '诗与书信', ['林小满', '纪晴川', '何以舟', '秦岭雪', '温故'], '每封信里都有一点盐。', {
    bannerImg: pictureUrl('banner', '海边来信'),
  }),
  column('教室第三排', '许多多', '成长习作', ['林小满', '唐果', '程野', '沈砚秋'], '不前不后，刚好看得见所有人。', {
    bannerImg: pictureUrl('banner', '教室第三排'),
  }),
  column('星空观察站', '顾北辰', '科学手记', ['祝余', '方小圆', '高小帆', '林小满'], '晴天开放，阴天整理笔记。'),
  column('草木小传', '祝余', '科学手记', ['顾北辰', '苏木槿'], '给校园里的植物写传记。'),
  column('厨房里的语文', '苏木槿', '成长习作', ['阮知夏', '程野', '江一苇', '林小满'], '油盐酱醋，起承转合。'),
  column('慢慢读完一本书', '阮知夏', '书页之间', MANY_READERS, '不赶进度，只做记号。'),
  column('给古人写信', '温故', '诗与书信', ['陆听潮', '何以舟', '秦岭雪'], '他们只是还没有收到。', {
    admins: ['陆听潮'],
  }),
  column('写作急诊室', '裴远山', '教师随笔', ['沈砚秋', '孟夏', '江一苇'], '专治开头困难、结尾匆忙。', {
    status: 'unrecognized',
  }),
  column('故事工坊周刊', '叶知微', '故事工坊', ['秦岭雪', '阮知夏'], WEEKLY, {
    columnType: 'plateRelative',
    coverImage: pictureUrl('shelf', '故事工坊周刊'),
  }),
  column('给风起名字的人', '高小帆', '诗与书信', [], '刚刚开张，还在等第一阵风。', {status: 'unallow'}),
];

const campus = (name: string, schoolCode: string, owner: string, desc: string): GroupData => ({
  subType: 'campus',
  status: 'recognized',
  name,
  schoolCode,
  owner,
  desc,
});

export const CAMPUSES = [
  campus('纸鹤中学', 'S001', '裴远山', '红砖楼，香樟树，还有一只每天来上课的麻雀。'),
  campus('潮声中学', 'S002', '温故', '从三楼的窗子能看见海。'),
];

const classSite = (
  school: string,
  schoolCode: string,
  [grade, classNo]: [string, string],
  inviteCode: string,
  owner: string,
  members: string[],
  desc = `${school}${grade}${classNo}班的作文本`,
): GroupData => ({
  subType: 'classSite',
  status: 'recognized',
  name: `${grade}${classNo}班`,
  campus: school,
  schoolCode,
  grade,
  classNo,
  inviteCode,
  owner,
  members,
  desc,
});

export const CLASSES = [
  classSite(
    '纸鹤中学',
    'S001',
    ['初中', '2'],
    'CR2A',
    '沈砚秋',
    ['林小满', '许多多', '唐果'],
    LONG_DESCRIPTIONS.初中2班,
  ),
  classSite('纸鹤中学', 'S001', ['高中', '1'], 'CR1H', '裴远山', ['苏木槿', '程野']),
  classSite('潮声中学', 'S002', ['高中', '5'], 'TD5H', '温故', ['陆听潮', '何以舟']),
];

export const ACTIVITIES: (GroupData & {announcement: string})[] = [
  {
    subType: 'activity',
    name: '寄给春天的一封信',
    owner: '叶知微',
    desc: '写一封信，收件人是春天。',
    activityType: 'activity_contributions',
    announcement: `天气预报说，春天已经在路上了。我们想替它开一个信箱。
写什么都可以：一份冬天的清单，一句没说出口的话，或者只是告诉它，你家楼下的哪棵树还没有醒。
要求：四百字以上，请写清楚收件人。春天很忙，但是它识字。
编辑部会选出二十封，贴在两所学校的走廊里，一直贴到花开。`,
  },
];
