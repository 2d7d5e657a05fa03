import {byName} from '@/app/components/lists/byName';
import {openList} from '@/app/components/lists/generalList';
import type {Handed, ListOf, PageConfig} from '@/app/components/lists/pageConfig';
import type {NavBarProps} from '@/app/components/NavBar';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnAdd, SearchBlack} from '@/app/img';
import {open} from '@/app/router';
import {GroupListContainer, type GroupListProps} from '@/packages/content/containers/GroupListContainer';
import {ClassList} from '../Mine/ClassList';
import type {ProfileProps} from './profileProps';

function pronounOf({userId, activeUserId, userInfo}: ProfileProps) {
  if (userId === activeUserId) return '我';
  return !userInfo?.id || Number(userInfo.gender) === 1 ? '他' : '她';
}

type Groups = ListOf<typeof GroupListContainer, 'from'>;

const openGroups = (
  title: string,
  {userId = ''}: ProfileProps,
  source: string,
  own: GroupListProps & {component?: typeof ClassList},
  pageConfig: PageConfig<Groups>,
  navConfig: NavBarProps = {},
) =>
  openList<typeof GroupListContainer, Handed<'from'>>({
    title,
    Container: GroupListContainer,
    listConfig: {
      ...own,
      userId,
      from: {source, subSource: '', objectId: userId},
      pageConfig: {listPropName: 'groups', hideSeperator: true, listCellProps: byName('from'), ...pageConfig},
      navConfig,
    },
  });

const rightButton = (rightImage: NavBarProps['rightImage'], rightLabel: string, rightClickEvent: () => void) => ({
  showRightImage: true,
  rightImage,
  rightLabel,
  rightClickEvent,
  clickWidth: 80,
});

/** The lists of groups that somebody belongs to, each with its title. */
export function groupLists(page: ProfileProps) {
  const who = pronounOf(page);
  const isOwn = who === '我';
  const ofGroups = {location: ListViewLocations.MY_CLASS_GROUP_LIST, hideFooter: true};

  const handleToMyColumn = (title: string) =>
    openGroups(
      title,
      page,
      'manageColumn',
      {dataType: 'typedUserGroups', groupType: 'interest'},
      {
        ...ofGroups,
        empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '还未创建专栏或成为专栏编辑', containerStyle: {paddingTop: 150}},
      },
      isOwn
        ? rightButton(ColumnAdd, '创建专栏', () =>
            open('CREATE_GROUP_VIEW', {navTitle: '创建新的专栏', siteType: 'interest'}),
          )
        : undefined,
    );

  const handleToMyClass = (title: string) =>
    openGroups(
      title,
      page,
      'userDetail',
      {dataType: 'typedUserGroups', groupType: 'classSite', component: ClassList},
      {
        ...ofGroups,
        empty: {emptyType: 'EMPTY_NO_CLASS', desc: '这个人看起来还没找到组织', containerStyle: {paddingTop: 150}},
      },
      isOwn ? rightButton(SearchBlack, '查找班级', () => open('SEARCH_CLASS', {userId: page.userId})) : undefined,
    );

  const handleToMyJoinActively = (title: string) =>
    openGroups(
      title,
      page,
      'userDetail',
      {dataType: 'userActivities'},
      {
        location: ListViewLocations.ACTIVITY_CELL,
        empty: {
          emptyType: 'DEFAULT_NO_CONTENT',
          containerStyle: {paddingTop: 80},
          desc: isOwn ? '还未参加任何活动练笔 \n去活动广场看看吧' : `${who}还未参加任何活动练笔`,
          ...(isOwn && {
            showEmptyBtn: true,
            emptyBtnText: '参与活动 赢取丰厚礼品',
            emptyBtnStyle: {width: PAGE_WIDTH - 70, minHeight: 44, backgroundColor: Colors.mainColor},
            emptyBtnTextStyle: {fontSize: Sizes.font15, color: Colors.white},
            emptyBtnClick: () =>
              open('ACTIVITY_SPECIAL_BANNER', {title: '活动广场', groupType: 'activity', dataType: 'activityList'}),
          }),
        },
      },
    );

  const row = (name: string, openList: (title: string) => void) => {
    const title = who + name;
    return {title, action: () => openList(title)};
  };
  return [
    row('管理的专栏', handleToMyColumn),
    row('所在的班级', handleToMyClass),
    row('参加的活动', handleToMyJoinActively),
  ];
}
