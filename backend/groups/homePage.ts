import type {
  ArticleOrigin,
  ColumnPlate,
  HomePageConfig,
  HomeTab,
  PostPlate,
  PostTag,
} from '@/packages/common/contract/app';
import type {Database, Row} from '../database';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {bannersOf} from './banners';

type Plate = Row<'Group'>;

const STARS = ['还需努力', '有些想法', '写得不错', '非常精彩', '堪称典范'];

export function homePageConfig(db: Database): HomePageConfig {
  const allPlates = db.find('Group', {subType: 'plate'});
  const plates = allPlates.filter(({isForReprints}) => !isForReprints);
  const reprintPlates = allPlates.filter(({isForReprints}) => isForReprints);
  const teacherPlates = plates.filter(({isTeacherPlate}) => isTeacherPlate);
  const studentPlates = plates.filter(({isTeacherPlate}) => !isTeacherPlate);
  const postTags = [
    postTag('原创', 'originalFeed', studentPlates),
    postTag('转载', 'reprintFeed', reprintPlates),
  ].filter(({datas}) => datas.length);
  return {
    mainPage: {
      banners: bannersOf(db, 'home'),
      homeTabs: [
        {type: 'recommend', title: '推荐'},
        ...plates.map(plate => plateTab(db, plate)),
        {type: 'campus', title: '校园'},
        {type: 'activitySquare', title: '活动'},
        {type: 'web', title: '锦囊', url: `${ORIGIN_PLACEHOLDER}/tips`},
      ],
      column: {type: 'main', name: '推荐', groupId: '', abstUser: ''},
      recommend: [],
      tags: [],
    },
    postFeedTags: {
      teacher: [...postTags, ...teacherPlates.map(platePostTag)],
      'non-teacher': postTags,
    },
    createColumnTag: {teacher: plates.map(columnTag), 'non-teacher': studentPlates.map(columnTag)},
    starDesc: STARS.map((desc, index) => ({level: index + 1, desc})),
    autoContributePlateIds: allPlates.filter(({takesUnreviewed}) => takesUnreviewed).map(({objectId}) => objectId),
    feedbackGroupId: db.first('Group', {isFeedbackColumn: true})?.objectId ?? '',
    shareViaWeapp: false,
    categoryTags: [],
    statusBar: [],
    ranking: [],
    group: {banners: [], tags: []},
    sysAdminId: db.first('_User', {type: 'sysAdmin'})?.objectId ?? '',
    sysBroadId: '',
  };
}

const plateTab = (db: Database, {objectId, name, abstUser, isTeacherPlate}: Plate): HomeTab => ({
  type: 'plate',
  title: name,
  groupId: objectId,
  groupUserId: abstUser,
  hasBanner: bannersOf(db, 'plate', objectId).length > 0,
  isTeacherPlate: Boolean(isTeacherPlate),
});

const OCCASIONS = ['课堂', '周末', '假期', '比赛'];

const postPlate = ({objectId, name, tags}: Plate): PostPlate => ({
  plateId: objectId,
  plateName: name,
  subTagTitle: '标签',
  datas: [
    {subTagTitle: '体裁与题材', optionalRange: [1, 2], datas: tags},
    {subTagTitle: '写于', optionalRange: [0, 1], datas: OCCASIONS},
  ],
});

/**
 * Each plate must have only one `feedCategory`: the client derives the category of an edited article from its plate.
 */
const postTag = (name: string, feedCategory: ArticleOrigin, plates: Plate[]) => ({
  name,
  feedCategory,
  subTagTitle: '版块',
  datas: plates.map(postPlate),
});

const platePostTag = (plate: Plate): PostTag => ({isPlate: true, feedCategory: 'originalFeed', ...postPlate(plate)});

const columnTag = ({objectId, name, tags}: Plate): ColumnPlate => ({
  plateId: objectId,
  plateName: name,
  datas: [{datas: tags, optionalRange: [0, 3]}],
});
