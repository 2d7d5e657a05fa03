import type {EditorRole} from '@/packages/common/contract/shapes';
import type {Database} from '../database';
import {groupsManagedBy} from '../groups/members';
import {seedActivities, seedClassNotices} from './activities';
import {seedAreas} from './areas';
import {seedArticles} from './articles';
import {seedBanners} from './banners';
import {seedBigClass} from './bigClass';
import {markOldMessagesRead, seedChats} from './chats';
import {seedClassArticles, seedClasses} from './classes';
import {seedContests} from './contests';
import {seedContributions} from './contributions';
import {createMissingIssues} from './dailies';
import {seedDiscussions} from './discussions';
import {seedGifts} from './gifts';
import {seedGroups} from './groups';
import {seedHelpArticles} from './help';
import {seedHomework} from './homework';
import {seedHonours} from './honours';
import {seedLoginAccounts} from './loginMethods';
import {seedMasters} from './masters';
import {seedMoney} from './money';
import {seedMorningColumn} from './mornings';
import {seedNotifications} from './notifications';
import {createPerson, follow, type Person} from './people';
import {seedPrivateHomework} from './privateHomework';
import {seedPrivateTexts} from './privateTexts';
import {seedReactions} from './reactions';
import {seedReadersAtOtherSchools} from './readersAtOtherSchools';
import {seedSchooling} from './schooling';
import {renumberEntries, seedTimelines} from './timelines';
import {seedUncertifiedTeachers} from './uncertifiedTeachers';
import {seedArticleVersions} from './versions';
import {fillWeeklyColumn} from './weekly';

const CRANE = {school: '纸鹤中学', schoolCode: 'S001'};
const TIDE = {school: '潮声中学', schoolCode: 'S002'};

type School = typeof CRANE;
type Gender = 0 | 1;

const student = (
  nickname: string,
  gender: Gender,
  days: number,
  school: School,
  [grade, classNo]: ['初中' | '高中', string],
  personalSign?: string,
  editorRole?: EditorRole,
): Person => ({nickname, gender, days, ...school, grade, classNo, personalSign, editorRole});

const teacher = (
  nickname: string,
  gender: Gender,
  days: number,
  school: School,
  desc: string,
  editorRole?: EditorRole,
  teacherIdentifiedStatus: Person['teacherIdentifiedStatus'] = 'review_passed',
): Person => ({
  nickname,
  gender,
  days,
  ...school,
  desc,
  personalSign: `${desc}课余也写一点短文章，欢迎来我的主页坐坐，在“印象”里给我留言。改作文的时候，我只圈出写得好的句子。`,
  editorRole,
  type: 'teacher',
  teacherIdentifiedStatus,
  teacherInfoFilled: true,
});

const parent = (nickname: string, gender: Gender, days: number, personalSign?: string): Person => ({
  nickname,
  gender,
  days,
  type: 'parent',
  personalSign,
});

/** The mobile numbers of these users are 13800000001, 13800000002 and so on. */
const PEOPLE: Person[] = [
  student('林小满', 0, 210, CRANE, ['初中', '2'], '把日子写成小小的诗'),
  teacher('沈砚秋', 0, 400, CRANE, '教语文二十年，仍爱在课堂上读信。', 'Level3'),
  {nickname: '站长老周', gender: 1, days: 700, type: 'sysAdmin', editorRole: 'SuperAdmin', personalSign: '有事找我'},
  parent('江一苇', 1, 120, '陪孩子一起写'),
  student('陆听潮', 1, 300, TIDE, ['高中', '5'], '在海边长大', 'Level1'),
  student('许多多', 0, 180, CRANE, ['初中', '2'], '今天也要多写一行'),
  student('顾北辰', 1, 175, CRANE, ['初中', '3'], '看星星的人'),
  student('苏木槿', 0, 350, CRANE, ['高中', '1'], '读诗，也读菜谱', 'Level1'),
  student('程野', 1, 90, CRANE, ['高中', '1'], '跑步时想到的都写下来'),
  student('白鹭洲', 0, 66, TIDE, ['初中', '1']),
  teacher('温故', 1, 380, TIDE, '历史老师，喜欢让学生给古人写信。', 'Level2'),
  student('唐果', 0, 50, CRANE, ['初中', '2'], '甜的咸的都是生活'),
  teacher('裴远山', 1, 500, CRANE, '作文教研组长，专治开头困难。', 'Level4'),
  {nickname: '叶知微', gender: 0, days: 600, type: 'other', editorRole: 'Level5', personalSign: '编辑部的夜班同学'},
  student('何以舟', 1, 140, TIDE, ['高中', '5']),
  student('纪晴川', 0, 133, TIDE, ['高中', '3'], '晴天写字，雨天也写'),
  student('方小圆', 0, 40, CRANE, ['初中', '3']),
  student('祝余', 1, 77, CRANE, ['初中', '3'], '收集奇怪的草木名字'),
  teacher('孟夏', 0, 45, TIDE, '新来的语文老师。', undefined, 'in_review'),
  parent('柳如眉', 0, 58),
  student('秦岭雪', 1, 61, TIDE, ['初中', '1'], '没见过雪，先写着'),
  student('阮知夏', 0, 220, CRANE, ['高中', '2']),
  student('高小帆', 1, 47, CRANE, ['高中', '2'], '帆船模型爱好者'),
  student('乔木木', 1, 43, TIDE, ['初中', '4']),
  parent('陶然', 1, 88, '下班后的读者'),
  {nickname: '新来的同学', gender: 1, days: 0},
];

const FOLLOWS: Record<string, string[]> = {
  林小满: ['沈砚秋', '许多多', '陆听潮', '苏木槿', '唐果', '站长老周'],
  许多多: ['林小满', '唐果', '沈砚秋'],
  唐果: ['林小满', '许多多', '沈砚秋'],
  顾北辰: ['祝余', '方小圆', '林小满', '裴远山'],
  陆听潮: ['何以舟', '纪晴川', '林小满', '温故'],
  苏木槿: ['程野', '阮知夏', '沈砚秋'],
  沈砚秋: [
    ...['林小满', '苏木槿', '裴远山', '温故', '站长老周', '唐果', '顾北辰', '程野', '白鹭洲', '叶知微'],
    ...['何以舟', '纪晴川', '方小圆', '孟夏', '秦岭雪', '阮知夏', '乔木木', '陆听潮', '江一苇'],
  ],
  站长老周: ['叶知微', '裴远山', '林小满'],
  叶知微: ['林小满', '裴远山', '站长老周'],
  江一苇: ['林小满', '沈砚秋'],
  秦岭雪: ['白鹭洲', '温故'],
  白鹭洲: ['林小满', '秦岭雪'],
  阮知夏: ['林小满', '苏木槿'],
  方小圆: ['林小满', '顾北辰'],
  纪晴川: ['林小满', '陆听潮'],
};

/** The usual sample data: two schools, their teachers, some parents, and the platform's staff. */
export function school(db: Database) {
  PEOPLE.forEach((one, index) => void createPerson(db, {...one, phone: `138${String(index + 1).padStart(8, '0')}`}));
  for (const [follower, followees] of Object.entries(FOLLOWS)) follow(db, follower, followees);
  seedGroups(db);
  seedArticles(db);
  seedArticleVersions(db);
  seedReactions(db);
  seedHelpArticles(db);
  seedHomework(db);
  seedDiscussions(db);
  seedBanners(db);
  seedSchooling(db);
  seedAreas(db);
  seedHonours(db);
  seedReadersAtOtherSchools(db);
  seedMasters(db);
  seedMoney(db);
  seedGifts(db);
  seedTimelines(db);
  seedContributions(db);
  fillWeeklyColumn(db);
  seedMorningColumn(db);
  seedClasses(db);
  seedPrivateHomework(db);
  seedActivities(db);
  seedContests(db);
  seedClassNotices(db);
  createMissingIssues(db);
  seedPrivateTexts(db);
  seedLoginAccounts(db);
  seedUncertifiedTeachers(db);
  seedBigClass(db);
  // reviews were created before most classes: update `runs`, the groups that the reviewer manages
  for (const {objectId, creator} of db.find('Review'))
    db.update('Review', objectId, {runs: groupsManagedBy(db, creator)});
  seedClassArticles(db);
  seedNotifications(db);
  seedChats(db);
  markOldMessagesRead(db, 1);
  renumberEntries(db);
}
