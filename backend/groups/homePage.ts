import type {ColumnTag, HomePageConfig, HomeTab, PostTag} from '@/packages/common/contract/application';
import type {Database, Row} from '../database';
import {bannersOf} from './banners';

type Plate = Row<'Group'>;

const STARS = ['还需努力', '有些想法', '写得不错', '非常精彩', '堪称典范'];

export function homePageConfig(db: Database): HomePageConfig {
  const plates = db.find('Group', {subType: 'plate'});
  const studentPlates = plates.filter(({isTeacherPlate}) => !isTeacherPlate);
  return {
    mainPage: {
      banners: bannersOf(db, 'home'),
      homeTabs: [
        {type: 'recommend', title: '推荐'},
        ...plates.map(plateTab),
        {type: 'campus', title: '校园'},
        {type: 'activitySquare', title: '活动'},
      ],
      column: {type: 'main', name: '推荐', groupId: '', abstUser: ''},
      recommend: [],
      tags: [],
    },
    postFeedTags: {teacher: plates.map(postTag), 'non-teacher': studentPlates.map(postTag)},
    createColumnTag: {teacher: plates.map(columnTag), 'non-teacher': studentPlates.map(columnTag)},
    starDesc: STARS.map((desc, index) => ({level: index + 1, desc})),
    autoContributePlateIds: plates.filter(({takesUnreviewed}) => takesUnreviewed).map(({objectId}) => objectId),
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

const plateTab = ({objectId, name, abstUser, isTeacherPlate}: Plate): HomeTab => ({
  type: 'plate',
  title: name,
  groupId: objectId,
  groupUserId: abstUser,
  isTeacherPlate: Boolean(isTeacherPlate),
});

const postTag = ({objectId, name, tags}: Plate): PostTag => ({
  isPlate: true,
  feedCategory: 'originalFeed',
  plateId: objectId,
  plateName: name,
  subTagTitle: '选择标签',
  datas: [{subTagTitle: name, optionalRange: [0, 3], datas: tags}],
});

const columnTag = ({objectId, name, tags}: Plate): ColumnTag => ({
  plateId: objectId,
  plateName: name,
  datas: [{datas: tags, optionalRange: [0, 3]}],
});
